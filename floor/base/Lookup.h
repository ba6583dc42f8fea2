#pragma once

// What a map holds under this key, or null.
auto* lookUp(auto& map, const auto& key) {
  auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}
