#pragma once

inline constexpr char NotOpen[] = "功能尚未开放，敬请期待！";  // for what this edition or this platform does not offer
