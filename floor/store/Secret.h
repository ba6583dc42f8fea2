// Texts that only this user on this device may read, such as saved accounts. The key is made at first use.
#pragma once
#include <string>

bool saveByEncrypt(const std::string& file, const std::string& key, const std::string& text);  // a file in the writable folder
std::string readByDecrypt(const std::string& file, const std::string& key);                    // empty: missing, or tampered with
