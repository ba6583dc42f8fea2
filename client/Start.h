// Set-up before the first scene, for the program and for tests.
#pragma once
#include <string>

#include "client/Profile.h"
#include "floor/store/Files.h"

bool prepareClient(const StartOptions&, const std::string& media = shipped("media"));  // false: the profile cannot be read
