#include "client/PopWait.h"

PopWait::PopWait(bool dimmed)
    : Modal(dimmed ? 125 : 0),
      frame_(add<Sprite>(at(667, 385), "wait_ani_frame")),
      _txtMessage(add<Label>(at(667, 290).above(1), "正在加载中", 24)) {
  z = Layers::Wait;
  add<Sprite>(at(667, 385), "wait_ani_round").run(spin(1));
  _txtMessage.outlined();
}
