#include "plaza/logon/view/FormView.h"

#include <algorithm>

#include "client/Dialog.h"
#include "plaza/kit/Fields.h"
#include "plaza/logon/view/LogonLayer.h"

static constexpr double CaptionsEnd = 214, FieldsBegin = 222, FieldWidth = 520, Gap = 12;

FormView::FormView(LogonLayer& page, const char* title, Panel panel)
    : _scene(page),
      panel_(panel == Alone ? add<Sprite>(at(667, 350), "ui/panel_form_tall") : add<Sprite>(at(870, 300), "ui/panel_form")),
      back_(add<Button>(at(52, 704).tagged(BT_EXIT), "General/bt_return", [this] { _scene.onKeyBack(); })) {
  addDialogTitle(panel_, title);
}

TextField& FormView::field(const Row& row) {
  panel_.add<Sprite>(at(CaptionsEnd, row.y, Right), row.caption);
  double width = row.beside > 0 ? FieldWidth - row.beside - Gap : FieldWidth;
  fields_.push_back(&addInput(panel_, at(FieldsBegin, row.y, Left), {{width, 68}, row.hint, row.limit, row.keys, 28}));
  return *fields_.back();
}

TextField& FormView::password(const Row& row) {
  auto& made = field(row);
  made.masked = true;
  return made;
}

void FormView::sendButton(double x, int tag, const char* picture, std::function<void()> send) {
  for (std::size_t i = 1; i < fields_.size(); ++i) fields_[i - 1]->returned = [next = fields_[i]] { next->focus(); };
  auto pressed = [this, send = std::move(send)] {
    send();
    auto empty = std::ranges::find_if(fields_, [](auto* field) { return field->text.empty(); });
    if (empty != fields_.end()) (*empty)->focus();  // shows what is missing
  };
  fields_.back()->returned = pressed;
  panel_.add<Button>(at(x, 92).tagged(tag), picture, pressed);
}

Place FormView::underField(double y) const { return at(FieldsBegin, y, Left); }
Place FormView::besideField(double y, double width) const { return at(FieldsBegin + FieldWidth - width / 2, y); }
