// A form on a panel: rows of a caption and a field, and the button that sends them.
#pragma once
#include <functional>
#include <vector>

#include "floor/widget/TextField.h"

struct FormRow {
  double y;
  const char *caption, *hint;  // the caption is a picture
  std::size_t limit = 32;
  TextField::Keys keys = TextField::Any;
  double beside = 0;  // room for a button after the field
  int tag = -1;
};

class FormRows {
 public:
  explicit FormRows(Node& panel, double fieldsBegin = 222, double fieldWidth = 520)
      : panel_(panel), fieldsBegin_(fieldsBegin), fieldWidth_(fieldWidth) {}

  void caption(double y, const char* picture);
  TextField& field(const FormRow&);
  TextField& password(const FormRow&);
  // The keyboard's Return leads from field to field and then to this button.
  void sendButton(double x, int tag, const char* picture, std::function<void()> send, double y = 92);
  Place underField(double y) const { return at(fieldsBegin_, y, Left); }
  Place besideField(double y, double width) const { return at(fieldsBegin_ + fieldWidth_ - width / 2, y); }
  double panelMiddle() const { return panel_.width() / 2; }

 protected:
  Node& panel_;

 private:
  double fieldsBegin_, fieldWidth_;
  std::vector<TextField*> fields_;
};
