// A player's head. It draws itself in its frame, and anew when the player's own picture arrives.
#pragma once
#include <optional>

#include "floor/draw/Picture.h"
#include "floor/stage/Node.h"
#include "plaza/media/HeadControl.h"
#include "wire/AccountRecords.h"

class HeadImage : public Node {
 public:
  enum Frame { Bare, Square, Round };
  explicit HeadImage(const HeadOwner& = {}, double side = 102, Frame = Square);  // side: of the face, without its frame
  void show(const HeadOwner&);

 private:
  void draw(Painter&) const override;
  HeadOwner owner_;
  Frame frame_;
  Picture face_;
};

std::optional<FacePixels> facePixels(const std::string& file);  // for ModifyFrame::onModifyCutstomFace
