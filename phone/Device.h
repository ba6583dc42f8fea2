// Device information and small device services.
#pragma once
#include <string>

#include "floor/base/Life.h"

namespace dc {
inline double longitude = 0, latitude = 0;  // the last position that startGPS found

void initPermissions(Reply<> done);  // the player has answered the phone's questions
// For other editions: this one asks for all permissions at once.
bool checkSinglePermission(const std::string& name);
void querySinlePermission(const std::string& name);  // asks for it again

int getBattery();                             // percent; 0: unknown
bool accountFilter(const std::string& name);  // true: the name is allowed
std::string GetMachineID();                   // stable across starts, if the phone provides one

// These answer whether the phone could be asked; only some phones can.
bool startGPS(Reply<bool> found);
bool openGpsSetting();
bool callTel(const std::string& number);
bool copyString(const std::string& text);
// Nothing in this edition calls these.
int getNetworkState();  // 0 none or unknown, 1 Wi-Fi, 2 to 4 the mobile network's generation
bool startShake();
bool openWebUrl(const std::string& url);
bool callQQ(const std::string& number);
}  // namespace dc
