// The client's own pictures for tests, and what is written on them.
#pragma once
#include <string>

void useMedia(const std::string& project);
