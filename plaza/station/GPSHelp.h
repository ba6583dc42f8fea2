// The phone's position. The last fix is stored in appdf.latitude and appdf.longitude; both are 0 while there is none.
#pragma once
#include <string>

#include "floor/base/Life.h"

struct GpsResult {
  bool found = false;
  std::string message = {};
};

namespace GPSHelp {
void startGPS(Reply<GpsResult>);  // where the phone cannot be asked, the answer is that nothing was found
void getItudeValue();             // in the background, if the edition shows distances and there is no fix yet
bool isValidTudeValue();
void OpenGpsSetting();  // the phone's own page
}  // namespace GPSHelp
