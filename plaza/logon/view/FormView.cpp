#include "plaza/logon/view/FormView.h"

#include "client/Dialog.h"
#include "plaza/logon/view/LogonLayer.h"

static Node& addPanel(Node& view, bool alone) {
  return alone ? view.add<Sprite>(at(667, 350), "ui/panel_form_tall") : view.add<Sprite>(at(870, 300), "ui/panel_form");
}

FormView::FormView(LogonLayer& page, const char* title, Panel panel)
    : FormRows(addPanel(*this, panel == Alone)),
      _scene(page),
      back_(add<Button>(at(52, 704).tagged(BT_EXIT), "General/bt_return", [this] { _scene.onKeyBack(); })) {
  addDialogTitle(panel_, title);
}
