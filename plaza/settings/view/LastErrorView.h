// The text of the last crash over the settings, for developers. No button of this edition opens it.
#pragma once
#include "client/Dialog.h"
#include "floor/widget/Scroller.h"

class LastErrorView : public Dialog {
 public:
  LastErrorView();
  void show(const std::string& text);

 private:
  Scroller& area_;
};
