// The system page: sound settings, another account and, where stations are chosen, who runs this and how to reach them.
#pragma once
#include "plaza/kit/TabbedPage.h"
#include "plaza/settings/view/CertificationLayer.h"

class SystemLayer : public TabbedPage {
 public:
  enum { BT_OPTION = 1, BT_CERTIFICATION, BT_EXCHANGE, BT_SERVICE, BT_ABOUT, BT_EXIT = 9, BT_BACK };
  explicit SystemLayer(ClientScene&);

 private:
  void open(int tab, Node& content) override;
  void addExchange(Node& content);
  void onExchange();
  CertificationLayer& certification_ = add<CertificationLayer>(*this);  // keeps what is typed while other tabs are open
};
