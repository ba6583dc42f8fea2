// Empty pages in place of the lobby's own, for as long as this lives.
#pragma once
#include "plaza/lobby/view/ClientScene.h"

class EmptyPages {
 public:
  explicit EmptyPages(std::initializer_list<SceneTag<>> tags) {
    for (auto tag : tags) ClientScene::registerPage<Empty>(tag);
  }
  ~EmptyPages() {
    for (auto& [tag, make] : before_) ClientScene::registerPage(tag, make);
  }

 private:
  struct Empty : Page {
    explicit Empty(ClientScene&) {}
  };
  std::map<int, ClientScene::Factory> before_ = ClientScene::pages();
};
