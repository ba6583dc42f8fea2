// The layout library follows nested elements and long selectors by recursion: a page made to hurt would end the client.
#pragma once
#include <string>

bool bearable(const std::string& html);
