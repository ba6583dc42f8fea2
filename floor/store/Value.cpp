#include "floor/store/Value.h"

#include <cmath>
#include <limits>

#include "floor/base/Log.h"
#include "floor/base/Number.h"
#include "floor/store/Files.h"

static int64_t whole(double real, int64_t otherwise) {
  constexpr double Limit = 9.2e18;  // beyond it the conversion is undefined
  return std::abs(real) < Limit ? int64_t(real) : otherwise;
}

int64_t Value::number(int64_t otherwise) const {
  if (auto* exact = std::get_if<int64_t>(&held_)) return *exact;
  if (auto* text = std::get_if<std::string>(&held_))
    if (auto n = asNumber<int64_t>(*text)) return *n;
  return whole(real(std::numeric_limits<double>::infinity()), otherwise);
}

double Value::real(double otherwise) const {
  if (auto* n = std::get_if<int64_t>(&held_)) return double(*n);
  if (auto* r = std::get_if<double>(&held_)) return *r;
  if (auto* b = std::get_if<bool>(&held_)) return *b;
  if (auto* text = std::get_if<std::string>(&held_)) return asReal(*text).value_or(otherwise);
  return otherwise;
}

std::string Value::text(std::string_view otherwise) const {
  if (auto* text = std::get_if<std::string>(&held_)) return *text;
  if (auto* n = std::get_if<int64_t>(&held_)) return std::to_string(*n);
  if (auto* b = std::get_if<bool>(&held_)) return *b ? "true" : "false";
  if (auto* r = std::get_if<double>(&held_)) {
    char digits[32];
    return {digits, std::to_chars(digits, digits + sizeof digits, *r).ptr};
  }
  return std::string(otherwise);
}

bool Value::yes() const {
  if (auto* text = std::get_if<std::string>(&held_); text && (*text == "true" || *text == "True")) return true;
  return real() != 0;
}

static const Value Missing;

const Value& Value::operator[](std::string_view key) const {
  auto& all = entries();
  auto found = all.find(key);
  return found == all.end() ? Missing : found->second;
}

const Value::List& Value::list() const {
  static const List none;
  auto* items = std::get_if<List>(&held_);
  return items ? *items : none;
}

const Value::Map& Value::entries() const {
  static const Map none;
  auto* map = std::get_if<Map>(&held_);
  return map ? *map : none;
}

Value& Value::at(std::string_view key) {
  if (!std::holds_alternative<Map>(held_)) held_ = Map();
  return std::get<Map>(held_)[std::string(key)];
}

void Value::add(Value item) {
  if (!std::holds_alternative<List>(held_)) held_ = List();
  std::get<List>(held_).push_back(std::move(item));
}

Value Value::load(const std::string& propertyList) {
  auto text = readFile(propertyList);
  if (!text) return {};
  auto value = fromPropertyList(*text);
  if (!value) sayOnce("Value", "no property list:", propertyList);
  return value;
}

bool Value::save(const std::string& propertyList) const { return writeFile(propertyList, toPropertyList()); }
