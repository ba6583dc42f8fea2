#include "floor/store/Json.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "floor/store/Value.h"

using Json = nlohmann::json;
namespace {
// Makes the values while the parser reads: its own tree would take as much memory again.
class Builder {
 public:
  Value whole;
  std::size_t read = 0;  // bytes, up to the first mistake

  bool null() { return put({}); }
  bool boolean(bool yes) { return put(yes); }
  bool number_integer(int64_t number) { return put(number); }
  bool number_unsigned(uint64_t number) { return put(number); }
  bool number_float(double number, const std::string&) { return put(number); }
  bool string(std::string& text) { return put(std::move(text)); }
  bool binary(Json::binary_t&) { return false; }
  bool key(std::string& name) {
    open_.back().key = std::move(name);
    return true;
  }
  bool start_object(std::size_t) { return start(Value::Map()); }
  bool start_array(std::size_t) { return start(Value::List()); }
  bool end_object() { return end(); }
  bool end_array() { return end(); }
  bool parse_error(std::size_t position, const std::string&, const std::exception&) {
    read = position;
    return false;
  }

 private:
  static constexpr std::size_t Deepest = 64;  // deeper nesting is taken for an attack
  int left_ = 500'000;                        // values; a list of ten thousand files has a tenth of them

  bool put(Value value) {
    if (open_.empty())
      whole = std::move(value);
    else if (auto& [in, key] = open_.back(); in.isMap())
      in.at(key) = std::move(value);
    else
      in.add(std::move(value));
    return --left_ >= 0;
  }
  bool start(Value empty) {
    open_.push_back({std::move(empty), {}});
    return open_.size() <= Deepest;
  }
  bool end() {
    auto value = std::move(open_.back().value);
    open_.pop_back();
    return put(std::move(value));
  }

  struct Open {
    Value value;
    std::string key;  // of its next entry
  };
  std::vector<Open> open_;
};
}  // namespace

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
  Builder builder;
  return Json::sax_parse(text, &builder) ? std::move(builder.whole) : Value();
}

int jsonFault(std::string_view text) {
  Builder builder;
  return Json::sax_parse(text, &builder) ? 0 : 1 + int(std::ranges::count(text.substr(0, builder.read), '\n'));
}

std::string Value::toJson() const { return to(*this).dump(-1, ' ', false, Json::error_handler_t::replace); }
