// A simulated phone: it records every call and gives the configured answers.
#pragma once
#include <functional>
#include <set>

#include "phone/Phone.h"

class SimPhone : public Phone {
 public:
  explicit SimPhone(Platform);
  Bridged android(const std::string& type, const std::string& method, Arguments) override;
  Bridged ios(const std::string& method, NamedArguments) override;
  bool copy(const std::string& text) override;

  struct Call {
    std::string type, method;
    Value arguments;  // a list on Android, a map on iOS
  };
  std::vector<Call> calls;
  const Call* last(const std::string& method) const;

  std::map<std::string, Value> answers;   // what a method returns
  std::map<std::string, Value> outcomes;  // what its callback gets afterwards; none: the callback is never called
  std::map<std::string, Value> events;    // what the market's receiver gets after a call
  std::set<std::string> missing;          // methods that this phone does not have
  std::string clipboard;
  std::function<bool(const std::string&)> copied, opened;  // for a window that can do it for real

  void tell(const std::string& method, const Value& outcome);  // calls the method's last callback again
  void battery(int percent);
  void position(double latitude, double longitude);
  void marketSays(const char* record, const char* field, const Value&);  // of its player: "ExtraInfo", "IsAdult", false

 private:
  Bridged handle(const std::string& type, const std::string& method, Value arguments, const Reply<Value>& callback);
  void fill();
  void fillMarket();
  Value spoken(const Value& record) const;
  void act(const std::string& method, const Value& arguments);
  void open(const std::string& address);
  void keepShared(const std::string& picture);
  void noteShared(const std::string& method, const Value& arguments);
  std::string record();
  bool pay(const std::string& method, const Value& arguments, const Value& outcome);
  void sell(const std::string& product);
  void remindOfPurchases();
  void consume(const std::string& purchaseToken);
  void offer(const std::string& wanted);

  static constexpr const char* MarketReceiver = "setCallBack";
  std::map<std::string, Reply<Value>> callbacks_;
  Life life_;
  double recordingSince_ = 0;
};
