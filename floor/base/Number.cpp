#include "floor/base/Number.h"

#include <sstream>

std::optional<double> asReal(std::string_view text) {
  std::istringstream in{std::string(text)};
  in.imbue(std::locale::classic());
  double number = 0;
  return in >> std::noskipws >> number && in.eof() ? std::optional(number) : std::nullopt;
}
