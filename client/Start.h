// Set-up before the first scene, for the program and for tests.
#pragma once
#include <string>

#include "client/Profile.h"
#include "floor/store/Files.h"
#include "floor/store/Value.h"

Value ownVersions();  // of the files that the package brought; version.plist holds those that were last laid out
bool prepareClient(const StartOptions&, const std::string& media = shipped("media"));  // false: the profile cannot be read
