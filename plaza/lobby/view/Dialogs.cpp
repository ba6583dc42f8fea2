#include "plaza/lobby/Dialogs.h"

#include <map>

static std::map<std::string, Dialogs::Make>& table() {
  static std::map<std::string, Dialogs::Make> all;
  return all;
}

bool Dialogs::announce(const std::string& name, Make make) {
  table()[name] = std::move(make);
  return true;
}

Node& Dialogs::open(Node& parent, const std::string& name, const std::any& args, Place place) {
  return parent.adopt(&place, table().at(name)(args));
}

bool Dialogs::close(Node& parent, int tag) {
  auto* dialog = parent.child(tag);
  if (dialog) dialog->remove();
  return dialog;
}
