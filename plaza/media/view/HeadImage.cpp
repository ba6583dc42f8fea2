#include "plaza/media/view/HeadImage.h"

#include <algorithm>

#include "floor/draw/Image.h"
#include "floor/draw/Painter.h"

HeadImage::HeadImage(const HeadOwner& owner, double side, Frame frame) : frame_(frame) {
  size = {side, side};
  show(owner);
  HeadControl.listen(bind([this](uint32_t user, uint32_t) {
    if (user == owner_.dwUserID) show(HeadOwner(owner_));
  }));
}

void HeadImage::show(const HeadOwner& owner) {
  owner_ = owner;
  face_ = HeadControl.getHeadPath(owner).path;
  if (!face_) face_ = HeadService::getFaceRes(owner.cbGender, owner.wFaceID);  // his own is broken
  if (frame_ == Round) face_ = face_.round(int(size.w));
}

void HeadImage::draw(Painter& p) const {
  static const Picture square("ui/avatar_frame"), ring("ui/head_ring");
  p.picture(face_, {0, 0, size.w, size.h});
  if (frame_ == Bare) return;
  double wide = size.w * (frame_ == Square ? 232. / 204 : 101. / 85), over = (wide - size.w) / 2;
  p.picture(frame_ == Square ? square : ring, {-over, -over, wide, wide});
}

std::optional<FacePixels> facePixels(const std::string& file) {
  auto whole = loadImage(file);
  int side = std::min(whole.w, whole.h);
  auto small = scaled(part(whole, (whole.w - side) / 2, (whole.h - side) / 2, side, side), 48, 48);
  if (!small) return std::nullopt;
  FacePixels pixels;
  std::ranges::copy(small.pixels, pixels.begin());
  return pixels;
}
