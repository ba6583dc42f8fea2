/*
 * Draws the answers to an offer as buttons and, for an answer with several possible cards, a panel
 * to pick one. Both only report to the scene: a button its code, the panel the chosen entry. Each
 * call clears what the last one drew, so an empty offer closes them.
 */
#include "game/sparrowkvmj/view/OperateView.h"

#include "floor/widget/Button.h"
#include "game/sparrowkvmj/view/CardStrip.h"

// ---- Buttons

void OperateView::button(double x, const char* picture, const char* word, uint8_t code) {
  // The button is only a picture, and reads gives its word. The word is kept as a view, so callers
  // must pass text that lasts, such as a literal.
  struct Answer : Button {
    std::string_view word;
    Answer(const std::string& picture, const char* w, std::function<void()> t) : Button(picture, std::move(t)), word(w) {}
    std::string_view reads() const override { return word; }
  };
  add<Answer>(at(x, 255).tagged(code), res(picture), word, [this, code] { scene_.onUserAction(code); });
}

void OperateView::setOperateNotify(uint8_t mask) {
  using namespace cmd;
  clear();
  if (mask & WIK_BAO_HU) {  // a report is decided alone
    button(969, "operate/bt_baohu", "报", WIK_BAO_HU);
  } else {
    struct Action {
      uint8_t bits;
      const char *picture, *word;
    };
    double x = 1019;
    for (auto& a : {Action{WIK_CHI_HU, "operate/bt_hu", "胡"}, Action{WIK_QING_HU, "operate/bt_qing", "请"},
                    Action{WIK_PENG, "operate/bt_peng", "碰"}, Action{WIK_GANG | WIK_JIA_GANG, "operate/bt_gang", "杠"}})
      if (mask & a.bits) {
        // Buttons go leftwards without gaps: win and peng stand at 1019 and 869. The code holds
        // only the bits offered, so the gang button answers with the kind of gang that was in the
        // mask.
        button(x, a.picture, a.word, mask & a.bits);
        x -= 150;
      }
  }
  // Passing makes sense only beside another answer; mask 0 leaves no button.
  if (!children().empty()) button(1169, "operate/bt_pass", "过", WIK_NULL);
}

// ---- Choice picker

static constexpr double Pitch = 144, Row = 210;

OpSelectView::OpSelectView(TableScene& scene) : scene_(scene) { visible = false; }

static const char* flagOf(uint8_t action) {
  if (action & (cmd::WIK_GANG | cmd::WIK_JIA_GANG)) return "operate/opflag_gang";
  if (action == cmd::WIK_QING_HU) return "operate/opflag_qing";
  return action == cmd::WIK_BAO_HU ? "operate/opflag_bao" : "";
}

void OpSelectView::onEventUserAction(std::vector<SelectCardInfo> list) {
  clear();
  pressed_ = -1;
  choices_ = list.size() > 1 ? std::move(list) : std::vector<SelectCardInfo>();
  visible = !choices_.empty();
  if (!visible) return;
  // Two choices give a width of 336 and x 515, so the cards lie at 622 and 766.
  double width = Pitch * double(choices_.size()) + 48, x = 667 - width / 2 + 16;
  add<Sprite>(at(667, Row), res("operate/op_bg"), Size{width, 142}, PlateCaps);
  for (auto& choice : choices_) {
    if (const char* flag = flagOf(choice.cbActionMask); *flag) add<Sprite>(at(x + 35, Row), res(flag));
    add<CardFace>(at(x + 107, Row), CardStrip::Lying, choice.cbActionCard);
    x += Pitch;
  }
}

int OpSelectView::choiceAt(Point onStage) const {
  Point p = toLocal(onStage);
  // Must follow the layout in onEventUserAction: for two choices the first field runs from 585 to
  // 659, around the card at 622.
  double x = 667 - (Pitch * double(choices_.size()) + 48) / 2 + 86;
  for (int i = 0; i < int(choices_.size()); ++i, x += Pitch)
    if (Rect{x, 150, 74, 118}.holds(p)) return i;
  return -1;
}

// Only the cards take touches; the rest of the panel leaves touches to what lies below.
bool OpSelectView::touched(const Touch& t) {
  int on = choiceAt(t.at);
  if (t.phase == Touch::Began) {
    pressed_ = on;
    return on >= 0;
  }
  if (t.phase == Touch::Moved) return true;
  // Forgotten at every end of a touch, a cancelled one too. Only a release on the card first
  // pressed chooses it.
  int pressed = std::exchange(pressed_, -1);
  if (t.phase == Touch::Ended && on >= 0 && on == pressed) scene_.onOperateSelected(choices_[std::size_t(on)]);
  return true;
}
