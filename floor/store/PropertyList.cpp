#include <pugixml.hpp>
#include <sstream>

#include "floor/store/Value.h"

static constexpr int Deepest = 64;  // deeper nesting is taken for an attack

static Value from(const pugi::xml_node& node, int depth) {
  std::string_view kind = node.name();
  Value text(std::string(node.text().get()));
  if (kind == "string") return text;
  if (kind == "integer") return text.number();
  if (kind == "real") return text.real();
  if (kind == "true" || kind == "false") return kind == "true";
  if (depth == Deepest) return {};
  if (kind == "array") {
    Value::List list;
    for (auto item : node.children()) list.push_back(from(item, depth + 1));
    return list;
  }
  if (kind != "dict") return {};
  Value::Map map;
  for (auto key : node.children("key")) map[key.text().get()] = from(key.next_sibling(), depth + 1);
  return map;
}

static void to(pugi::xml_node parent, const Value& value) {
  auto write = [&](const char* kind, const std::string& text) { parent.append_child(kind).text().set(text.c_str()); };
  value.visit([&]<class T>(const T& held) {
    if constexpr (std::is_same_v<T, Value::List>) {
      auto list = parent.append_child("array");
      for (auto& item : held) to(list, item);
    } else if constexpr (std::is_same_v<T, Value::Map>) {
      auto map = parent.append_child("dict");
      for (auto& [key, item] : held) {
        if (!item) continue;
        map.append_child("key").text().set(key.c_str());
        to(map, item);
      }
    } else if constexpr (std::is_same_v<T, bool>) {
      parent.append_child(held ? "true" : "false");
    } else {
      write(std::is_same_v<T, int64_t> ? "integer" : std::is_same_v<T, double> ? "real" : "string", value.text());
    }
  });
}

Value Value::fromPropertyList(std::string_view text) {
  pugi::xml_document document;
  document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  return from(document.child("plist").first_child(), 0);
}

std::string Value::toPropertyList() const {
  pugi::xml_document document;
  auto list = document.append_child("plist");
  list.append_attribute("version") = "1.0";
  to(list, *this);
  std::ostringstream out;
  document.save(out, " ");
  return out.str();
}
