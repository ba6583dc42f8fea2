// A player at the table: face, name, score and badges, and beside them the bubbles in which he speaks. Seats stand round the
// table until three sit there, and move to its edges for the play.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/stage/Timer.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "game/sparrowkvmj/view/SeatUser.h"
#include "game/sparrowkvmj/view/TableLayout.h"

struct SeatView : Node {
  SeatView(int view, std::function<void()> touched);
  void setUserInfo(const SeatUser*, bool isOwner);
  void stand(bool playing, bool animated);
  void setBadge(Picture);    // how he won, or that he reported
  void setTrustee(bool on);  // a robot plays for him
  Picture face() const { return face_->picture; }

 private:
  void fit();
  int view_;
  bool playing_ = false;
  Sprite& empty_;  // the far seats show that somebody is missing
  Node& head_;
  Sprite *face_, *owner_, *ready_, *member_;
  Label &name_, &score_, &id_;
  Sprite &badge_, &trustee_;
};

struct SeatBubbles : Node {  // above everything on the table, the score sheet too
  explicit SeatBubbles(int view);
  Picture speaker;  // set while the seats are hidden: this face appears with a bubble
  void stand(bool playing, bool animated);
  void say(const std::string& phrase);
  void say(const std::vector<std::string>& lines);  // no lines: nothing is said
  void speak(int seconds);                          // a voice message plays
  void hush() { chat_.visible = false; }
  void stopSpeakAni();

 private:
  void draw(Painter&) const override;
  void open(Size);
  int view_;
  Point head_;
  Sprite &chat_, &voice_, &wave_;
  Label& seconds_;
  Timer chatEnds_, voiceEnds_;
};

// Phrases that need no keyboard; only their number travels.
inline constexpr const char* QuickPhrases[] = {
    "不要吵了不要吵了,专心玩游戏吧。", "不要走,决战到天亮！",     "大家好,很高兴见到各位",   "各位真是不好意思,我要离开一会儿。",
    "和你合作真是太愉快了！",          "快点啊,等到花儿都谢了！", "再见了,我会想念大家的。", "怎么又断线 网络怎么这么差啊！",
};
