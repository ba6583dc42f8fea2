// Installs a new version of the program itself, in the platform's own way. The running version then ends.
#pragma once
#include <functional>
#include <string>

#include "client/QueryDialog.h"
#include "floor/store/Value.h"

class PackageUpdate : public Node {
 public:
  using Show = std::function<void(const std::string& tip, int percent)>;
  PackageUpdate(Show, std::function<void()> returned);  // `returned`: the player came back without the new version

 private:
  void upDateBaseApp();
  void onBaseDownNotify(const Value& event);
  void install(const std::string& package);
  void upDateBaseAppByWeb();
  void ask(std::string question, std::function<void(bool)> then, QueryDialog::Mode = QueryDialog::Both);
  Show show_;
  int percent_ = 0;
  std::function<void()> returned_;
};
