#include "plaza/lobby/Dialogs.h"

#include <map>

#include "widget/Modal.h"

static std::map<std::string, Dialogs::Make>& table() {
  static std::map<std::string, Dialogs::Make> all;
  return all;
}

bool Dialogs::announce(const std::string& name, Make make) {
  table()[name] = std::move(make);
  return true;
}

Node* Dialogs::open(Node& parent, const std::string& name, const std::any& args, Place place) {
  auto known = table().find(name);
  if (known != table().end()) return &parent.adopt(&place, known->second(args));
  showToast(nullptr, "功能尚未开放，敬请期待！");
  return nullptr;
}
