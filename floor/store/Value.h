// A JSON or property-list value. A missing entry, or one of another type, reads as empty or as the given default.
#pragma once
#include <concepts>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class Value {
 public:
  using List = std::vector<Value>;
  using Map = std::map<std::string, Value, std::less<>>;

  Value() = default;
  Value(bool yes) : held_(yes) {}
  Value(std::integral auto number) : held_(int64_t(number)) {}
  Value(double number) : held_(number) {}
  Value(std::string text) : held_(std::move(text)) {}
  Value(const char* text) : held_(std::string(text)) {}
  Value(List items) : held_(std::move(items)) {}
  Value(Map entries) : held_(std::move(entries)) {}

  explicit operator bool() const { return held_.index() != 0; }  // false for the empty value
  bool isList() const { return std::holds_alternative<List>(held_); }
  bool isMap() const { return std::holds_alternative<Map>(held_); }
  int64_t number(int64_t otherwise = 0) const;  // 12, 12.7 or "12"
  double real(double otherwise = 0) const;
  std::string text(std::string_view otherwise = {}) const;  // "12" or 12
  bool yes() const;                                         // true, "true" or a number that is not 0
  template <std::integral T>
  void into(T& field) const {  // as a number of the field's own width
    field = T(number());
  }
  const Value& operator[](std::string_view key) const;
  const List& list() const;
  const Map& entries() const;

  Value& at(std::string_view key);  // creates the entry, and the map, when missing
  void add(Value item);             // appends to the list, creating it when missing

  static Value fromJson(std::string_view);
  std::string toJson() const;
  static Value fromPropertyList(std::string_view);
  std::string toPropertyList() const;
  static Value load(const std::string& propertyList);  // empty for a missing or broken file
  bool save(const std::string& propertyList) const;    // atomic, like writeFile

  bool operator==(const Value&) const = default;
  template <class F>
  decltype(auto) visit(F&& f) const {
    return std::visit(std::forward<F>(f), held_);
  }

 private:
  std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> held_;
};

template <class Read>
auto readEach(const Value& list, Read read) {  // one result for each item of the list
  std::vector<decltype(read(list))> all;
  for (auto& item : list.list()) all.push_back(read(item));
  return all;
}
