#include "plaza/notice/view/CRichNotify.h"

#include "floor/widget/Label.h"

static constexpr double Icon = 48, Round = 22;  // the strip's horn, and its round end

static Node& windowOf(Node& strip) {
  auto& window = strip.add<Node>(at(Icon, 0, BottomLeft));
  window.size = {strip.width() - Icon - Round, strip.height()};
  window.clips = true;
  return window;
}

CRichNotify::CRichNotify() : Sprite("ui/marquee"), window_(windowOf(*this)) { onUpdateNotify(); }

// Pushed words bring their own colours, black among them; on the dark strip those need a light edge.
static Label& piece(Node& line, double x, const NoticePiece& part) {
  auto colour = part.dwColor.value_or(0);
  Colour ink{uint8_t(colour >> 16), uint8_t(colour >> 8), uint8_t(colour)};
  auto& label = line.add<Label>(at(x, 0, Left), part.szMessage, 24, ink);
  if (ink.r * 3 + ink.g * 6 + ink.b < 900) label.outlined(2).outlineColour = LightText;
  return label;
}

void CRichNotify::onUpdateNotify() {
  window_.clear();
  auto& line = window_.add<Node>(at(width(), height() / 2));
  double length = 0;
  for (auto& part : roll_.next()) length += piece(line, length, part).width();
  auto nextLine = [this] {
    roll_.finished();
    onUpdateNotify();
  };
  line.run(ornament(moveTo({-length, line.pos.y}, Pass), call(nextLine)));
}

void CRichNotify::onChangeNotify(std::vector<std::string> msgList) {
  if (roll_.onChangeNotify(std::move(msgList))) onUpdateNotify();
}
