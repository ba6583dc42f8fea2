// Puts a simulated phone into the client's hands.
#pragma once
#include <algorithm>

#include "phone/SimPhone.h"

inline SimPhone& simulated(Platform platform) {
  auto made = std::make_unique<SimPhone>(platform);
  auto& phone = *made;
  usePhone(std::move(made));
  return phone;
}

inline SimPhone& device() { return static_cast<SimPhone&>(phone()); }  // the phone in use, with its calls and answers
inline auto callsOf(const std::string& method) { return std::ranges::count(device().calls, method, &SimPhone::Call::method); }
