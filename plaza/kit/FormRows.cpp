#include "plaza/kit/FormRows.h"

#include <algorithm>

#include "floor/widget/Button.h"
#include "plaza/kit/Fields.h"

static constexpr double CaptionGap = 8, ButtonGap = 12;

void FormRows::caption(double y, const char* picture) { panel_.add<Sprite>(at(fieldsBegin_ - CaptionGap, y, Right), picture); }

TextField& FormRows::field(const FormRow& row) {
  caption(row.y, row.caption);
  double width = row.beside > 0 ? fieldWidth_ - row.beside - ButtonGap : fieldWidth_;
  fields_.push_back(&addInput(panel_, underField(row.y).tagged(row.tag), {{width, 68}, row.hint, row.limit, row.keys, 28}));
  return *fields_.back();
}

TextField& FormRows::password(const FormRow& row) {
  auto& made = field(row);
  made.masked = true;
  return made;
}

void FormRows::sendButton(double x, int tag, const char* picture, std::function<void()> send, double y) {
  for (std::size_t i = 1; i < fields_.size(); ++i) fields_[i - 1]->returned = [next = fields_[i]] { next->focus(); };
  auto pressed = [fields = fields_, send = std::move(send)] {
    auto empty = std::ranges::find_if(fields, [](auto* field) { return field->text.empty(); });
    if (empty != fields.end()) (*empty)->focus();  // shows what is missing; a wait layer takes the keyboard away again
    send();
  };
  fields_.back()->returned = pressed;
  panel_.add<Button>(at(x, y).tagged(tag), picture, pressed);
}
