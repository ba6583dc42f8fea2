#include "floor/store/Serialized.h"

#include <algorithm>
#include <cstdio>

// ---- Writing

static std::string written(std::monostate) { return {}; }
static std::string written(bool yes) { return yes ? "true" : "false"; }
static std::string written(int64_t number) { return std::to_string(number); }

static std::string written(double number) {
  char digits[32];
  std::snprintf(digits, sizeof digits, "%.14g", number);
  return digits;
}

static std::string written(const std::string& text) {
  std::string out = "\"";
  for (char c : text) {
    if (c == '"' || c == '\\' || c == '\n') out += '\\';
    out += c == '\r' ? "\\r" : c == '\0' ? "\\000" : std::string(1, c);
  }
  return out + '"';
}

static std::string entry(const Value& key, const Value& value) {
  return value ? "[" + serialize(key) + "]=" + serialize(value) + ",\n" : "";
}

static std::string written(const Value::List& items) {
  std::string out = "{\n";
  for (std::size_t i = 0; i < items.size(); ++i) out += entry(i + 1, items[i]);
  return out + '}';
}

static std::string written(const Value::Map& entries) {
  std::string out = "{\n";
  for (auto& [key, value] : entries) out += entry(key, value);
  return out + '}';
}

std::string serialize(const Value& value) {
  return value.visit([](auto& held) { return written(held); });
}

// ---- Reading

namespace {

constexpr char Blanks[] = " \t\r\n";
constexpr int Deepest = 32;  // tables within tables

Value listIfNumbered(Value::Map entries) {
  Value::List items;
  for (auto next = entries.find("1"); next != entries.end(); next = entries.find(std::to_string(items.size() + 1)))
    items.push_back(next->second);
  return items.size() == entries.size() ? Value(std::move(items)) : Value(std::move(entries));
}

class Parser {
 public:
  explicit Parser(std::string_view text) : rest_(text) {}

  Value whole() {
    Value one = value(0);
    return rest_.find_first_not_of(Blanks) == rest_.npos ? one : Value();
  }

 private:
  std::string_view takeAny(const char* signs, std::size_t most = std::string_view::npos) {
    auto taken = rest_.substr(0, std::min(rest_.find_first_not_of(signs), most));
    rest_.remove_prefix(taken.size());
    return taken;
  }

  bool take(std::string_view word) {
    takeAny(Blanks);
    if (!rest_.starts_with(word)) return false;
    rest_.remove_prefix(word.size());
    return true;
  }

  char next() {
    char c = rest_.front();
    rest_.remove_prefix(1);
    return c;
  }

  Value value(int depth) {
    if (take("true")) return true;
    if (take("false")) return false;
    if (take("\"")) return text();
    if (take("{")) return depth < Deepest ? table(depth + 1) : Value();
    return Value::fromJson(takeAny("0123456789+-.eE"));
  }

  Value text() {
    std::string out;
    while (!rest_.empty()) {
      char c = next();
      if (c == '"') return out;
      out += c == '\\' && !rest_.empty() ? escaped() : c;
    }
    return {};
  }

  char escaped() {
    if (auto code = takeAny("0123456789", 3); !code.empty()) return char(std::stoi(std::string(code)));
    char c = next();
    return c == 'r' ? '\r' : c;
  }

  Value table(int depth) {
    Value::Map entries;
    while (take("[")) {
      Value key = value(depth);
      Value held = key && take("]") && take("=") ? value(depth) : Value();
      if (!held || !take(",")) return {};
      entries[key.text()] = std::move(held);
    }
    return take("}") ? listIfNumbered(std::move(entries)) : Value();
  }

  std::string_view rest_;
};

}  // namespace

Value unserialize(std::string_view text) { return Parser(text).whole(); }
