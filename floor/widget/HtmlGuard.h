// Sanitises HTML from outside. A malicious page could hang or crash the parser or the layout library, so the page is rewritten
// from known tags, attributes and style properties, and the rest is dropped.
#pragma once
#include <optional>
#include <string>
#include <string_view>

std::optional<std::string> harmlessPage(std::string_view html);  // nothing: broken, or over the limits
