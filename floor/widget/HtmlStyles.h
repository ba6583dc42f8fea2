// The styles of a page from outside, written anew: known properties with bounded numbers, under simple selectors.
#pragma once
#include <string>
#include <string_view>
#include <vector>

std::string lowered(std::string_view);
bool isAmong(std::string_view word, std::string_view words);  // the words stand between spaces

struct HtmlStyles {
  std::string declarations(std::string_view);  // of a style attribute
  std::string sheet(std::string_view);
  bool bounded(std::string_view value);  // false: it is to be left out

  bool good = true;                // false: something was beyond the bounds
  std::vector<int> selectorSteps;  // of each selector: how many ancestors it has to search for

 private:
  std::string selectors(std::string_view);
};
