// A page of paper under a row of tabs. Each tab's content is made when it is chosen and goes with the next choice.
#pragma once
#include "plaza/kit/TopTabs.h"
#include "plaza/lobby/view/ClientScene.h"

class TabbedPage : public Page {
 protected:
  TabbedPage(ClientScene&, const char* title, int backTag);
  void addTabs(const std::string& pictures, const std::vector<int>& tags, int first);
  virtual void open(int tab, Node& content) = 0;  // `content` uses stage coordinates
  ClientScene& scene_;

 private:
  void choose(int tab);
  Node& content_;
};
