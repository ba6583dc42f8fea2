// A page's number with the type of its arguments, so pages open each other without including each other.
#pragma once

struct Nothing {};
template <class Args = Nothing>
struct SceneTag {
  int id;
};
