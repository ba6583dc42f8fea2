// Asks whether to install a new version of the program. The question is a picture, and must be answered.
#pragma once
#include "client/QueryDialog.h"
#include "floor/widget/Sprite.h"

struct UpdateDialog : FirmQuery {
  UpdateDialog(const char* question, Reply<bool> answer) : FirmQuery("", std::move(answer)) {
    frame.add<Sprite>(at(frame.width() / 2, frame.height() - 190), question);
  }
  static constexpr const char *NewVersion = "update_query", *Failed = "update_fail", *Ready = "update_succeed";
};
