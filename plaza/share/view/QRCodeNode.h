// Draws the QR code of a text: on white, with the client's icon in its middle.
#pragma once
#include <string>

#include "floor/stage/Node.h"
#include "floor/store/QrCode.h"

class QRCodeNode : public Node {
 public:
  explicit QRCodeNode(const std::string& url = {});
  QRCodeNode& setUrl(const std::string&);  // a text that is too long draws nothing
  void fit(double wide);                   // scales it

 private:
  void draw(Painter&) const override;
  Size natural() const override;
  QrCode code_;
};
