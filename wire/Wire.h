// A record names its fields once, in their order on the wire; reader, writer, size and log line come from that.
//
//   struct tagAccessItem {
//     uint16_t wAccessID = 0, wServicePort = 0;
//     Text<df::LEN_SERVER> szServiceAddr;
//     constexpr void wire(auto& io) { io(wAccessID, wServicePort, szServiceAddr); }
//   };
//   static_assert(wireSize<tagAccessItem> == 68);
//
// Little-endian and packed. A record may state its own check, `bool sound() const`: the reader refuses what fails it.
#pragma once
#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "wire/Utf16.h"

static_assert(std::endian::native == std::endian::little);

// Field types other than numbers, arrays and records. In the client each is a plain string or list.
template <std::size_t Units>
struct Text : std::string {  // a fixed width on the wire
  using std::string::string;
  using std::string::operator=;
  constexpr Text() = default;
  constexpr Text(const std::string& s) : std::string(s) {}
};
template <std::size_t Units>
struct Hidden : Text<Units> {  // passwords and digests: no log line shows them
  using Text<Units>::Text;
  using std::string::operator=;
};
struct RestText : std::string {  // text up to the end of the message
  using std::string::string;
  using std::string::operator=;
  constexpr RestText() = default;
  constexpr RestText(const std::string& s) : std::string(s) {}
};
struct RestBytes : std::string {  // whatever follows, untouched
  using std::string::string;
  using std::string::operator=;
};
// A word for the length, then the text; the length counts bytes (Each = 1) or UTF-16 units (Each = 2).
template <std::size_t Each>
struct SizedText : std::string {
  using std::string::string;
  using std::string::operator=;
  constexpr SizedText() = default;
  constexpr SizedText(const std::string& s) : std::string(s) {}
};
// A count, then that many records. A truncated list keeps its complete records; so does a plain std::vector, which reads to the
// end.
template <class Count, class T>
struct Counted : std::vector<T> {
  using std::vector<T>::vector;
  bool whole = true;  // false: fewer were read than the count says
};
// Records up to the end of the message, all of them whole.
template <class T>
struct RestList : std::vector<T> {
  using std::vector<T>::vector;
};
// Optional fields behind a record: {word size, word type, data} each, up to type 0 or the end.
struct Blocks {
  struct Block {
    uint16_t type;
    std::string data;
  };
  std::vector<Block> list;
  uint16_t cut = 0;  // the type of a last block that the message ended in; it is not in the list
  void add(uint16_t type, std::string_view text, std::size_t units = 0) {  // units: padded to that width
    auto data = toUtf16(text);
    if (units) data.resize(units * 2);
    list.push_back({type, std::move(data)});
  }
  std::optional<std::string> text(uint16_t type) const {
    for (auto& block : list)
      if (block.type == type) return fromUtf16(block.data);
    return std::nullopt;
  }
};

namespace wiring {
struct Sizer;
template <class T>
concept Number = std::is_arithmetic_v<T> || std::is_enum_v<T>;
template <class T>
concept Record = requires(T& r, Sizer& io) { r.wire(io); };
template <class T>
concept Checked = requires(const T& r) {
  { r.sound() } -> std::same_as<bool>;
};

struct Sizer {  // the fixed part; whatever has a length of its own counts nothing
  std::size_t bytes = 0;
  constexpr void operator()(auto&&... fields) { (add(fields), ...); }
  constexpr void add(Number auto& field) { bytes += sizeof field; }
  constexpr void add(Record auto& record) { record.wire(*this); }
  template <std::size_t N>
  constexpr void add(Text<N>&) {
    bytes += N * 2;
  }
  template <class T, std::size_t N>
  constexpr void add(std::array<T, N>& all) {
    (*this)(all[0]), bytes += (N - 1) * one(all[0]);
  }
  template <class T>
  constexpr void add(std::vector<T>&) {}
  template <class C, class T>
  constexpr void add(Counted<C, T>&) {
    bytes += sizeof(C);
  }
  template <std::size_t E>
  constexpr void add(SizedText<E>&) {
    bytes += 2;
  }
  constexpr void add(RestText&) {}
  constexpr void add(RestBytes&) {}
  constexpr void add(Blocks&) {}
  static constexpr std::size_t one(auto& field) {
    Sizer single;
    single(field);
    return single.bytes;
  }
};

class Writer {
 public:
  std::string out;
  void operator()(auto&&... fields) { (add(fields), ...); }

 private:
  void add(Number auto& field) { out.append(reinterpret_cast<const char*>(&field), sizeof field); }
  void add(Record auto& record) { record.wire(*this); }
  template <std::size_t N>
  void add(Text<N>& text) {
    auto units = toUtf16(text, N);
    units.resize(N * 2);
    out += units;
  }
  template <class T, std::size_t N>
  void add(std::array<T, N>& all) {
    each(all);
  }
  template <class T>
  void add(std::vector<T>& all) {
    each(all);
  }
  template <class C, class T>
  void add(Counted<C, T>& all) {
    auto count = static_cast<C>(all.size());
    add(count);
    each(all);
  }
  template <std::size_t E>
  void add(SizedText<E>& text) {
    auto units = toUtf16(text, 65535 / 2);
    auto length = uint16_t(units.size() / E);
    add(length);
    out += units;
  }
  void add(RestText& text) { out += toUtf16(text); }
  void add(RestBytes& bytes) { out += bytes; }
  void add(Blocks& blocks) {
    for (auto& block : blocks.list) {
      auto size = uint16_t(block.data.size());
      (*this)(size, block.type);
      out += block.data;
    }
  }
  void each(auto& all) {
    for (auto& one : all) add(one);
  }
};

class Reader {
 public:
  explicit Reader(std::string_view body) : body_(body) {}
  bool good() const { return good_; }
  std::size_t left() const { return body_.size(); }
  void operator()(auto&&... fields) { (take(fields), ...); }

 private:
  std::string_view bytes(std::size_t count) {
    good_ = good_ && count <= body_.size();
    if (!good_) return {};
    auto taken = body_.substr(0, count);
    body_.remove_prefix(count);
    return taken;
  }
  template <Number T>
  void take(T& field) {
    auto from = bytes(sizeof field);
    if (from.empty()) return;
    if constexpr (std::is_same_v<T, bool>)
      field = from[0] != 0;
    else
      std::memcpy(&field, from.data(), sizeof field);
  }
  template <Record T>
  void take(T& record) {
    record.wire(*this);
    if constexpr (Checked<T>) good_ = good_ && record.sound();
  }
  template <std::size_t N>
  void take(Text<N>& text) {
    text = fromUtf16(bytes(N * 2));
  }
  template <class T, std::size_t N>
  void take(std::array<T, N>& all) {
    for (auto& one : all) take(one);
  }
  template <class T>
  void take(std::vector<T>& all) {
    records(all, left());
  }
  template <class T>
  void take(RestList<T>& all) {
    records(all, left());
    good_ = good_ && !left();
  }
  template <class C, class T>
  void take(Counted<C, T>& all) {
    C count{};
    take(count);
    records(all, std::size_t(count));
    all.whole = all.size() == std::size_t(count);
    if (!all.whole) body_ = {};  // the rest is a piece of the record that was cut, not the next field
  }
  template <class T>
  void records(std::vector<T>& all, std::size_t most) {
    all.clear();
    while (good_ && all.size() < most && left()) {
      auto rest = *this;
      T one{};
      rest.take(one);
      if (!rest.good_ || rest.left() == left()) break;
      all.push_back(std::move(one));
      body_ = rest.body_;
    }
  }
  template <std::size_t E>
  void take(SizedText<E>& text) {
    uint16_t length = 0;
    take(length);
    text = fromUtf16(bytes(length * E));
  }
  void take(RestText& text) { text = fromUtf16(bytes(left())); }
  void take(RestBytes& text) { text = bytes(left()); }
  void take(Blocks& blocks) {
    for (uint16_t size = 0, type = 0; good_ && left() >= 4;) {
      (*this)(size, type);
      if (size > left()) blocks.cut = type;
      if (!type || blocks.cut) return;
      blocks.list.push_back({type, std::string(bytes(size))});
    }
  }
  std::string_view body_;
  bool good_ = true;
};

class Printer {
 public:
  std::string out;
  void operator()(auto&&... fields) { (add(fields), ...); }

 private:
  template <Number T>
  void add(T& field) {
    say(std::to_string(+static_cast<std::conditional_t<std::is_enum_v<T>, int, T>>(field)));
  }
  void add(Record auto& record) { say("{"), record.wire(*this), out += " }"; }
  template <std::size_t N>
  void add(Text<N>& text) {
    say('"' + text + '"');
  }
  template <std::size_t N>
  void add(Hidden<N>&) {
    say("***");
  }
  template <class T, std::size_t N>
  void add(std::array<T, N>& all) {
    say(std::to_string(all.size()) + " of"), add(all[0]);
  }
  template <class T>
  void add(std::vector<T>& all) {
    say("["), each(all), out += " ]";
  }
  template <std::size_t E>
  void add(SizedText<E>& text) {
    say('"' + text + '"');
  }
  void add(RestText& text) { say('"' + text + '"'); }
  void add(RestBytes& bytes) { say(std::to_string(bytes.size()) + " bytes"); }
  void add(Blocks& blocks) { say(std::to_string(blocks.list.size()) + " blocks"); }
  void each(auto& all) {
    for (auto& one : all) add(one);
  }
  void say(const std::string& word) { out += (out.empty() ? "" : " ") + word; }
};

template <class T>
constexpr std::size_t size() {
  T record{};
  return Sizer::one(record);
}
}  // namespace wiring

template <class T>
inline constexpr std::size_t wireSize = wiring::size<T>();

// A record or nothing, never zeros for missing bytes. More bytes than the record has are left alone: newer servers add fields.
template <class T>
std::optional<T> readRecord(std::string_view body) {
  wiring::Reader io(body);
  std::optional<T> record(std::in_place);
  io(*record);
  if (!io.good()) record.reset();
  return record;
}
// Records of one size back to back; nothing when the length is no multiple or one of them is unsound.
template <class T>
std::optional<std::vector<T>> readList(std::string_view body) {
  if (body.size() % wireSize<T>) return std::nullopt;
  std::vector<T> list(body.size() / wireSize<T>);
  wiring::Reader io(body);
  for (auto& record : list) io(record);
  if (!io.good()) return std::nullopt;
  return list;
}
template <class T>
std::string bytesOf(T record) {
  wiring::Writer io;
  io(record);
  return std::move(io.out);
}
template <class T>
std::string describe(T record) {
  wiring::Printer io;
  io(record);
  return std::move(io.out);
}
