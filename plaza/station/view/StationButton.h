// The button that opens the station picker over its page. It carries the current station's name.
#pragma once
#include "floor/widget/Button.h"
#include "floor/widget/Sprite.h"

class StationButton : public Button {
 public:
  StationButton(std::string_view picture, Node& page, std::function<void()> chosen = {});
  void onUpdateStaionImage();

 private:
  Sprite& name_ = add<Sprite>(at(width() / 2, 4));
};
