// Customer service: contacts, notices and questions. Also a view of the log-on page.
#pragma once
#include "plaza/kit/TabbedPage.h"

class ServiceLayer : public TabbedPage {
 public:
  enum { CBT_QUESTION = 1, CBT_NOTICE, CBT_SERVICE, CBT_ABOUTUS, BT_ONLINE, BT_CALL, BT_COPY, BT_EXIT = 10 };
  explicit ServiceLayer(ClientScene&);
  static std::vector<int> boxes(int station, bool market);  // a market does its customer service itself

 private:
  void open(int tab, Node& content) override;
  void addContacts(Node& content);
};
