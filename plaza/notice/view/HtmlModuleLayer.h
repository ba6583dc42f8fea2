// One web page or document, centred on this node. Phones show it; on the desktop it stays empty.
#pragma once
#include <string>

#include "floor/stage/Node.h"

class HtmlModuleLayer : public Node {
 public:
  enum { WEB_RECHARGE = 1 };
  HtmlModuleLayer(const std::string& szUrl, Size view);  // an address, or one of the client's files

 private:
  void load(const std::string& address);
  void show(const std::string& html, const std::string& address = {});
  Size view_;
};
