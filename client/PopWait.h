// "Please wait": a turning ring over everything until its owner removes it. This edition shows PopWaitEx, which adds other
// messages and a close button.
#pragma once
#include "floor/widget/Label.h"
#include "floor/widget/Modal.h"
#include "floor/widget/Sprite.h"

class PopWait : public Modal {
 public:
  explicit PopWait(bool dimmed = true);

 protected:
  Sprite& frame_;
  Label& _txtMessage;

 private:
  bool keyBack() override { return true; }
};
