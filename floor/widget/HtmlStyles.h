// Sanitises CSS from outside: keeps known properties with bounded numbers, under simple selectors.
#pragma once
#include <string>
#include <string_view>

std::string lowered(std::string_view);
bool isAmong(std::string_view word, std::string_view words);  // `words` has a space on both sides of each word

struct HtmlStyles {
  std::string declarations(std::string_view);  // of a style attribute
  std::string sheet(std::string_view);
  bool bounded(std::string_view value);  // false: the value must be dropped

  bool good = true;  // false: something was over the limits

 private:
  int rules_ = 0;  // of all sheets together
  std::size_t length_ = 0;
};
