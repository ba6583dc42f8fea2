#include "floor/widget/ImageText.h"

#include <algorithm>

#include "floor/draw/Painter.h"

CImageText::CImageText(const ImageFont& font, std::string t, Colour colour) : text(std::move(t)) {
  tint = colour;
  for (char sign : std::string_view(font.signs))
    pictures_[sign] = font.prefix + (sign == ':' ? font.colon : sign == '/' ? "slash" : std::string(1, sign));
}

Size CImageText::layOut(Painter* painter) const {
  Size all;
  for (char sign : text) {
    auto found = pictures_.find(sign);
    if (found == pictures_.end() || !found->second) continue;
    Size one = found->second.size();
    if (all.w > 0) all.w += spaceX;
    if (painter) painter->picture(found->second, {all.w, 0, one.w, one.h});
    all = {all.w + one.w, std::max(all.h, one.h)};
  }
  return all;
}

void CImageText::draw(Painter& p) const { layOut(&p); }
Size CImageText::natural() const { return layOut(nullptr); }
