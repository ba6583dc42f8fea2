#include "plaza/station/view/StationButton.h"

#include "client/df.h"
#include "plaza/lobby/Dialogs.h"

StationButton::StationButton(std::string_view picture, Node& page, std::function<void()> chosen) : Button(picture, nullptr) {
  Reply<bool> onStationResult = bind([this, chosen](bool) {
    onUpdateStaionImage();
    if (chosen) chosen();
  });
  tapped = [&page, onStationResult] { Dialogs::open(page, STATION, {onStationResult}); };
  onUpdateStaionImage();
}

void StationButton::onUpdateStaionImage() {
  auto name = "gps/gps_txt_" + std::to_string(df::STATION_ID.value_or(0));
  name_.picture = Picture::exists(name) ? Picture(name) : Picture();
}
