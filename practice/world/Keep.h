// What the world keeps, it keeps by name, so that a new field loses nothing that was saved before:
//
//   struct Order {
//     std::string number;
//     int64_t price = 0;
//     void keep(auto& io) { io("number", number, "price", price); }
//   };
//
// A field may be a number, a text, a Value, such a record, a record of the wire, or a list or map of these.
#pragma once
#include <ranges>

#include "floor/store/Digest.h"
#include "floor/store/Value.h"
#include "wire/Wire.h"

namespace keeping {

struct Saver;
template <class T>
concept Kept = requires(T& record, Saver& io) { record.keep(io); };
template <class T>
concept Map = requires { typename T::mapped_type; };
template <class T>
concept Plain = std::is_arithmetic_v<T> || std::derived_from<T, std::string> || std::same_as<T, Value>;

struct Saver {
  Value out = Value::Map();

  void operator()(std::string_view name, auto& field, auto&&... more) {
    out.at(name) = saved(field);
    if constexpr (sizeof...(more) > 0) (*this)(more...);
  }

  template <class T>
  static Value saved(T& field) {
    Saver io;
    if constexpr (Plain<T>) {
      io.out = Value(field);
    } else if constexpr (std::is_enum_v<T>) {
      io.out = int64_t(field);
    } else if constexpr (Kept<T>) {
      field.keep(io);
    } else if constexpr (wiring::Record<T>) {
      io.out = toBase64(bytesOf(field));  // the protocol fixes its layout
    } else if constexpr (Map<T>) {
      for (auto& [key, one] : field) io(Value(key).text(), one);
    } else {
      io.out = Value::List();
      for (auto& one : field) io.out.add(saved(one));
    }
    return std::move(io.out);
  }
};

struct Loader {
  const Value& in;

  void operator()(std::string_view name, auto& field, auto&&... more) {
    if (in[name]) load(in[name], field);
    if constexpr (sizeof...(more) > 0) (*this)(more...);
  }

  template <class T>
  static void load(const Value& from, T& field) {
    if constexpr (std::same_as<T, Value>) {
      field = from;
    } else if constexpr (std::derived_from<T, std::string>) {
      field = from.text();
    } else if constexpr (std::floating_point<T>) {
      field = T(from.real());
    } else if constexpr (wiring::Number<T>) {
      field = T(from.number());
    } else if constexpr (Kept<T>) {
      Loader io{from};
      field.keep(io);
    } else if constexpr (wiring::Record<T>) {
      field = readRecord<T>(fromBase64(from.text())).value_or(field);
    } else {
      loadAll(from, field);
    }
  }

  template <Map T>
  static void loadAll(const Value& from, T& all) {
    all.clear();
    for (auto& [name, one] : from.entries()) {
      typename T::key_type key{};
      load(name, key);
      load(one, all[key]);
    }
  }
  template <class T>
  static void loadAll(const Value& from, T& all) {
    if constexpr (requires { all.resize(0); }) all.resize(from.list().size());
    auto into = all.begin();
    for (auto& one : from.list())
      if (into != all.end()) load(one, *into++);
  }
};

}  // namespace keeping
