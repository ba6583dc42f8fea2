// Pages come from outside, and one that is made to hurt would hold or end the parser and the layout library. So neither sees a
// page as it came: it is written anew from known tags, attributes and style properties, and the rest is left out.
#pragma once
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> harmlessPage(std::string_view html);  // nothing: it is broken, or beyond the bounds
