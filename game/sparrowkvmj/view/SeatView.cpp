/*
 * Builds a seat from child nodes and moves it between two sets of spots, UserStartPos round the
 * free table and UserPlayPos at the edges. setUserInfo fills the parts, stand places them, and
 * both use fit to limit the labels by playing_. The bubbles are a separate node with timers of
 * their own and share just the helpers go and walk with the seat. A change of layout therefore
 * needs stand on both objects, or the bubbles no longer lie beside the face.
 */
#include "game/sparrowkvmj/view/SeatView.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/draw/Painter.h"
#include "floor/widget/Button.h"
#include "game/sparrowkvmj/view/CardStrip.h"

using namespace table;

static constexpr Size FaceSize{100, 100}, FrameSize{116, 116};

// Running actions stop first, so an unfinished walk cannot pull the node away from its new target.
// Without a duration it jumps there.
static void go(Node& n, Point to, double seconds) {
  n.stopActions();
  if (seconds > 0)
    n.run(moveTo(to, seconds));
  else
    n.pos = to;
}
static double walk(int view, bool animated) { return !animated ? 0 : view == OwnSeat ? .5 : .3; }

// ---- The seat

SeatView::SeatView(int view, std::function<void()> touched)
    : view_(view),
      empty_(add<Sprite>(at(UserStartPos[view].head),
                         view == OwnSeat ? "" : res(view == RightSeat ? "flag_downuser" : "flag_upuser"))),
      head_(add<Node>(at(UserStartPos[view].head))),
      name_(add<Label>(at(UserStartPos[view].name), "", 24, LightText)),
      score_(add<Label>(at(UserStartPos[view].score), "", 24, GoldText)),
      id_(add<Label>(at(UserStartPos[view].id), "", 20, LightText)),
      badge_(add<Sprite>(at(WinBadges[view]))),
      trustee_(add<Sprite>(at(TrusteeSpots[view]), res(view == OwnSeat ? "game_trustee_flag" : "game_trustee_flagex"))) {
  face_ = &head_.add<Sprite>(at(0, 0), Picture("Head/face_x_00"), FaceSize);
  head_.add<Sprite>(at(0, 0), Picture(res("flag_face_normal")), FrameSize);
  if (touched) head_.add<Button>(at(0, 0), FrameSize, std::move(touched));
  owner_ = &head_.add<Sprite>(at(-38, 38), "Battle/flag_room_order");
  owner_->rotation = -45;
  owner_->scale = {.65, .65};
  member_ = &head_.add<Sprite>(at(50, -50, BottomRight), Picture(), Size{40, 40});
  ready_ = &head_.add<Sprite>(at(view == RightSeat ? -100 : 100, 0), res("ready"));
  ready_->scale = {1.25, 1.25};
  for (Label* l : {&name_, &score_, &id_}) l->outlined(4).outlineColour = {16, 44, 48, 255};  // reads by day and at dusk
  badge_.scale = {.25, .25};
  badge_.visible = trustee_.visible = false;
  // Both calls write through ready_, a plain pointer that has no value until the lines above set
  // it. The seat starts empty and away from the edge.
  stand(false, false);
  setUserInfo(nullptr, false);
}

// A null user empties the seat and returns early; the hidden labels keep their old texts until the
// next user overwrites them.
void SeatView::setUserInfo(const SeatUser* user, bool isOwner) {
  for (Node* n : std::initializer_list<Node*>{&head_, &name_, &score_, &id_}) n->visible = user;
  empty_.visible = !user;
  if (!user) {
    ready_->visible = false;
    return;
  }
  Picture face(user->head);
  // A picture that cannot be had tests false, and the stock face from the constructor takes its
  // place.
  face_->picture = face ? face : Picture("Head/face_x_00");
  face_->tint = user->offline ? Colour{100, 100, 100, 255} : White;
  // While he is offline the ready sign keeps the state it had; the next call with him online sets
  // it again.
  if (!user->offline) ready_->visible = user->ready;
  owner_->visible = isOwner;
  member_->visible = !user->member.empty();
  if (member_->visible) member_->picture = user->member;

  // The widths are fetched once for all seats, for 24, the size name_ is made with; the two
  // numbers belong together.
  static const funex::TextWidthTable widths = funex::getConfigSys(24);
  name_.text = funex::EllipsisByConfig(user->szNickName, view_ == OwnSeat ? 200 : 140, widths);
  score_.text = funex::formatNumberThousands(user->lScore);
  id_.text = "ID:" + std::to_string(user->dwGameID);
  fit();
}

// Between the edge and the cards of a side seat there is less room than round the free table.
void SeatView::fit() {
  // A side seat in play gets 116, the width of the face frame; otherwise the limit is the whole
  // screen.
  for (Label* l : {&name_, &score_}) fitWidth(*l, playing_ && view_ != OwnSeat ? 116 : Screen.w);
}

void SeatView::stand(bool playing, bool animated) {
  playing_ = playing;
  ready_->opacity = playing ? 0 : 255;  // beside a hand that lies on the table there is no room for it
  fit();
  auto& to = (playing ? UserPlayPos : UserStartPos)[view_];
  double seconds = walk(view_, animated);
  // At an edge the number grows inwards from a fixed margin: on the right its spot is END_X - 65 +
  // 55, ten from the edge, so it must hang by its right end.
  id_.anchor = !playing ? Bottom : view_ == RightSeat ? BottomRight : BottomLeft;
  // In play the own name and score stand beside the face: the frame ends at 65 + 58 = 123, and the
  // texts start at 127.
  name_.anchor = score_.anchor = playing && view_ == OwnSeat ? Left : Centre;
  go(empty_, to.head, animated ? .3 : 0);
  go(head_, to.head, seconds);
  go(name_, to.name, seconds);
  go(score_, to.score, seconds);
  go(id_, to.id, seconds);
}

void SeatView::setBadge(Picture picture) {
  badge_.picture = picture;
  badge_.visible = bool(picture);
}
void SeatView::setTrustee(bool on) { trustee_.visible = on; }

// ---- What he says

static Place bubblePlace(int view, Point p) { return at(p, view == RightSeat ? BottomRight : BottomLeft); }

SeatBubbles::SeatBubbles(int view)
    : view_(view),
      chat_(add<Sprite>(bubblePlace(view, {}), Picture(res(view == RightSeat ? "chat_right_bg" : "chat_left_bg")), Size{},
                        Caps{24, 24, 10, 10})),
      voice_(add<Sprite>(at(0, 0, BottomLeft), "General/bg_speakflag")),
      wave_(voice_.add<Sprite>(at(15, 37, Left), "General/ani_speakflag_1")),
      seconds_(voice_.add<Label>(at(110, 35), "", 24)) {
  if (view == RightSeat) voice_.scale.x = seconds_.scale.x = -1;  // it opens towards the table; its number stays readable
  chat_.visible = voice_.visible = false;
  stand(false, false);
}

void SeatBubbles::stand(bool playing, bool animated) {
  auto& to = (playing ? UserPlayPos : UserStartPos)[view_];
  // The face that draw paints jumps to its new spot at once, while the bubbles walk there.
  head_ = to.head;
  go(chat_, to.chat, walk(view_, animated));
  go(voice_, to.voice, walk(view_, animated));
}

void SeatBubbles::draw(Painter& p) const {
  if (!speaker || !(chat_.visible || voice_.visible)) return;
  auto square = [this](double side) { return Rect{head_.x - side / 2, head_.y - side / 2, side, side}; };
  p.picture(speaker, square(FaceSize.w));
  p.picture(res("flag_face_normal"), square(FrameSize.w));
}

void SeatBubbles::open(Size size) {
  chat_.size = size;
  chat_.visible = true;
  chatEnds_.after(3, [this] { hush(); });
}

void SeatBubbles::say(const std::string& phrase) {
  chat_.clear();
  auto& text = chat_.add<Label>(at(0, 35), phrase, 24, Ink);
  text.pos.x = text.width() / 2 + 24;
  // The other say may have left the bubble shrunk, and a single phrase is shown at full size.
  chat_.scale = {1, 1};
  open({text.width() + 48, 64});
}

void SeatBubbles::say(const std::vector<std::string>& lines) {
  chat_.clear();
  if (lines.empty()) return hush();
  // Lines lie 28 apart, centred a little above the middle. Three lines make a bubble 108 high,
  // with y at 85, 57 and 29.
  double wide = 0, high = 24 + 28. * double(lines.size()), y = high / 2 + 3 + 14. * double(lines.size() - 1);
  for (auto& line : lines) {
    wide = std::max(wide, chat_.add<Label>(at(24, y, Left), line, 24, Ink).width() + 48);
    y -= 28;
  }
  // Text and bubble shrink together once the bubble is wider than 350: at 500 the scale is 0.7.
  // Narrow ones are not enlarged.
  double scale = std::min(1., 350 / wide);
  chat_.scale = {scale, scale};
  open({wide, high});
}

void SeatBubbles::speak(int seconds) {
  stopSpeakAni();
  // A length of 1 or less counts as unknown: no number is shown, and the bubble stays for 3 + 1
  // seconds. A message of 5 seconds keeps it for 6, unless stopSpeakAni ends it sooner.
  bool known = seconds > 1;
  seconds_.text = known ? std::to_string(seconds) : "";
  voice_.visible = true;
  std::vector<Picture> waves;
  for (int i = 1; i <= 4; ++i) waves.push_back("General/ani_speakflag_" + std::to_string(i));
  wave_.run(forever(frames(waves, .15)));
  voiceEnds_.after((known ? seconds : 3) + 1, [this] { stopSpeakAni(); });
}

void SeatBubbles::stopSpeakAni() {
  voice_.visible = false;
  wave_.stopActions();
  voiceEnds_.stop();
}
