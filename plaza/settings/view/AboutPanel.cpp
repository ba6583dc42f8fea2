#include "plaza/settings/view/AboutPanel.h"

#include "client/Profile.h"
#include "client/df.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

AboutPanel::AboutPanel() {
  add<Sprite>(at(0, 130), "general_logo").scale = {.7, .7};
  std::vector<std::string> lines{df::platformTitle() + "是一片给牌友的湖：三五知己，随时开一桌。",
                                 "平台只供休闲娱乐，游戏里的金币、钻石和房卡不能换成现金。"};
  if (appdf.STATION_ID != 2009) {
    lines.push_back("请合理安排时间。这里只为年满 18 岁的朋友开放。");
    lines.push_back("有话想对我们说，客服电话 " + df::ServicePhoneShow + "。");
  }
  double y = -10;
  for (auto& line : lines) add<Label>(at(0, std::exchange(y, y - 42)), line, 24, Ink);
  add<Sprite>(at(0, -215), "ui/about_foot");
}
