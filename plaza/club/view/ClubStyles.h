// The frames that several club dialogs share.
#pragma once
#include "client/Dialog.h"

inline DialogStyle clubDialog(Picture title, Picture frame = "ui/panel_notice") {
  return {.frame = frame, .title = title, .at = {667, 360}, .entrance = Entrance::Slide};
}

inline DialogStyle largeClubDialog(Picture title, Entrance entrance) {
  bool overAnother = entrance != Entrance::Slide;  // of the same size, which has dimmed the page already
  return {.frame = "club/panel_records", .title = title, .entrance = entrance, .dim = overAnother ? 0 : 125};
}
