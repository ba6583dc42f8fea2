// The keys that client and servers both know, by their names in the edition's profile.
#pragma once
#include <string>

std::string sharedSecret(const char* name);
