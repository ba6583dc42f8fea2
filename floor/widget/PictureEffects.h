// Two more ways to draw a picture: with rounded corners, and tiled under a spot light. No page of this edition uses them.
#pragma once
#include "floor/widget/Sprite.h"

struct RoundPic : Sprite {  // a dark rim fades out round the picture
  using Sprite::Sprite;
  double edge = .12, offset = .03;  // the corners' radius and the rim's width, as parts of the picture

 protected:
  void draw(Painter&) const override;
};

struct SpotLight : Sprite {  // repeats the picture over its size
  SpotLight(Picture tile, Size s, Point light, double reach) : Sprite(tile, s), light(light), reach(reach) { clips = true; }
  Point light;
  double reach;

 protected:
  void draw(Painter&) const override;
};
