// What the log-on forms have in common: a paper panel under its title, rows of a caption and a field, and the way back.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/TextField.h"
#include "plaza/kit/Tick.h"
#include "plaza/lobby/Page.h"

class LogonLayer;

class FormView : public Page {
 public:
  enum { BT_EXIT = 100 };

 protected:
  enum Panel { BesideEgret, Alone };
  FormView(LogonLayer& page, const char* title, Panel = BesideEgret);

  struct Row {
    double y;
    const char *caption, *hint;
    std::size_t limit = 32;
    TextField::Keys keys = TextField::Any;
    double beside = 0;  // room for a button after the field
  };
  TextField& field(const Row&);
  TextField& password(const Row&);
  void sendButton(double x, int tag, const char* picture, std::function<void()> send);  // the keyboard's Return leads there, too
  Place underField(double y) const;
  Place besideField(double y, double width) const;
  double middle() const { return panel_.width() / 2; }

  LogonLayer& _scene;
  Node &panel_, &back_;

 private:
  std::vector<TextField*> fields_;
};
