// What every client needs before its first scene, with a window or in a test.
#pragma once
#include <string>

#include "client/Profile.h"
#include "floor/store/Files.h"

bool prepareClient(const StartOptions&, const std::string& media = shipped("media"));  // false: the profile cannot be read
