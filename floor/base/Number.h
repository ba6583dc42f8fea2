#pragma once
#include <charconv>
#include <optional>
#include <string_view>

template <class T>
std::optional<T> asNumber(std::string_view text, auto... base) {  // nothing unless the whole text is a number
  T number{};
  auto end = text.data() + text.size();
  auto read = std::from_chars(text.data(), end, number, base...);
  return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

std::optional<double> asReal(std::string_view text);  // like asNumber, for "1.5"; libc++'s from_chars reads no double
