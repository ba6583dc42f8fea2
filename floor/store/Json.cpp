#include <nlohmann/json.hpp>

#include "floor/store/Value.h"

using Json = nlohmann::json;
static constexpr int Deepest = 64;  // deeper nesting is taken for an attack

static Value from(const Json& json, int depth) {
  if (json.is_boolean()) return json.get<bool>();
  if (json.is_number_float()) return json.get<double>();
  if (json.is_number()) return json.get<int64_t>();
  if (json.is_string()) return json.get<std::string>();
  if (depth == Deepest || json.is_null()) return {};
  if (json.is_array()) {
    Value::List list;
    for (auto& item : json) list.push_back(from(item, depth + 1));
    return list;
  }
  Value::Map map;
  for (auto& [key, item] : json.items()) map[key] = from(item, depth + 1);
  return map;
}

static Json to(const Value& value) {
  return value.visit([]<class T>(const T& held) -> Json {
    if constexpr (std::is_same_v<T, std::monostate>) {
      return nullptr;
    } else if constexpr (std::is_same_v<T, Value::List>) {
      Json list = Json::array();
      for (auto& item : held) list.push_back(to(item));
      return list;
    } else if constexpr (std::is_same_v<T, Value::Map>) {
      Json map = Json::object();
      for (auto& [key, item] : held) map[key] = to(item);
      return map;
    } else {
      return held;
    }
  });
}

Value Value::fromJson(std::string_view text) {
  Json json = Json::parse(text, nullptr, false);
  return json.is_discarded() ? Value() : from(json, 0);
}

std::string Value::toJson() const { return to(*this).dump(-1, ' ', false, Json::error_handler_t::replace); }
