// Puts a simulated phone into the client's hands.
#pragma once
#include "phone/SimPhone.h"

inline SimPhone& simulated(Platform platform) {
  auto made = std::make_unique<SimPhone>(platform);
  auto& phone = *made;
  usePhone(std::move(made));
  return phone;
}
