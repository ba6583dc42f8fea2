// All that the practice servers know, in registers: accounts, private tables, results. A register holds data and rules and knows
// no socket. It is a class of its own that no list names:
//
//   class Orders {
//    public:
//     static constexpr char Name[] = "orders";  // its key in the world's file; without name and keep() it is not saved
//     explicit Orders(World&);                  // or no constructor at all
//     void keep(auto& io) { io("all", all_); }
//   };
//   world.get<Orders>()
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <random>
#include <typeindex>

#include "practice/world/Keep.h"

class World {
 public:
  explicit World(std::string file = {}, unsigned seed = 1);  // without a file nothing is kept
  World(const World&) = delete;

  template <class Register>
  Register& get() {  // made and loaded on first use
    auto& held = registers_[typeid(Register)];
    if (!held) held = make<Register>();
    return *static_cast<Register*>(held.get());
  }
  void save();            // every register; whoever changes one calls this
  static uint32_t now();  // seconds since 1970

  std::mt19937 chance;

 private:
  template <class Register>
  std::shared_ptr<Register> make() {
    std::shared_ptr<Register> made;
    if constexpr (requires { new Register{*this}; } && !std::is_aggregate_v<Register>)
      made = std::make_shared<Register>(*this);
    else
      made = std::make_shared<Register>();
    if constexpr (keeping::Kept<Register>) {
      keeping::Loader{saved_}(Register::Name, *made);
      savers_[Register::Name] = [kept = made.get()] { return keeping::Saver::saved(*kept); };
    }
    return made;
  }

  std::string file_;
  Value saved_;  // also holds the registers that nobody has asked for in this run
  std::map<std::type_index, std::shared_ptr<void>> registers_;
  std::map<std::string, std::function<Value()>> savers_;
};
