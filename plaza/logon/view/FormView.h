// What the log-on forms have in common: a paper panel under its title, rows of a caption and a field, and the way back.
#pragma once
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/TextField.h"
#include "plaza/kit/FormRows.h"
#include "plaza/kit/Tick.h"
#include "plaza/lobby/Page.h"

class LogonLayer;

class FormView : public Page, protected FormRows {
 public:
  enum { BT_EXIT = 100 };

 protected:
  enum Panel { BesideEgret, Alone };
  FormView(LogonLayer& page, const char* title, Panel = BesideEgret);

  LogonLayer& _scene;
  Node& back_;
};
