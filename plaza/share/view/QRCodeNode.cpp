/*
 * Turns a text into a QR code and paints its dark modules one by one, with the icon as a child on
 * top. An empty code has no size, gets no icon and is not scaled.
 */
#include "plaza/share/view/QRCodeNode.h"

#include "floor/draw/Painter.h"
#include "floor/widget/Sprite.h"

static constexpr double Module = 4, Margin = 2 * Module;
static constexpr Colour Dark{18, 48, 43, 255};

QRCodeNode::QRCodeNode(const std::string& url) {
  if (!url.empty()) setUrl(url);
}

QRCodeNode& QRCodeNode::setUrl(const std::string& url) {
  clear();
  code_ = qrCode(url);
  double icon = code_.side * Module / 5;  // it hides few enough modules for the error correction to restore them
  if (code_.side) add<Sprite>(at(middle()), Picture("share_icon"), Size{icon, icon});
  return *this;
}

void QRCodeNode::fit(double wide) {
  if (code_.side) scale = {wide / width(), wide / width()};
}

Size QRCodeNode::natural() const {
  double side = code_.side ? code_.side * Module + 2 * Margin : 0;
  return {side, side};
}

void QRCodeNode::draw(Painter& p) const {
  p.fill({0, 0, width(), height()}, White);
  // Rows count from the top while y grows upwards: with 25 modules the side is 116, and row 0
  // starts at 116 - 8 - 4 = 104.
  for (int row = 0; row < code_.side; ++row)
    for (int column = 0; column < code_.side; ++column)
      if (code_.dark(column, row))
        p.fill({Margin + column * Module, height() - Margin - (row + 1) * Module, Module, Module}, Dark);
}
