// The phone that the client runs on in tests, with its calls and answers open to them.
#pragma once
#include "phone/SimPhone.h"

inline SimPhone& device() { return static_cast<SimPhone&>(phone()); }
