/*
 * Shows how a hand ended, one player at a time. setEndInfo keeps a copy of the result, sets the
 * buttons for the kind of room and opens the own tab; each tab then redraws result, cards and
 * lines from that copy. For a shared picture onPreShare strips the sheet down, and onShareResult
 * has to follow to bring the controls back.
 */
#include "game/sparrowkvmj/view/ScoreView.h"

#include <algorithm>

#include "client/df.h"
#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Scroller.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/ClockView.h"
#include "game/sparrowkvmj/view/ScoreLines.h"

static constexpr Strip TotalWon{"game/chess/sparrowkvmj/res/end/gameend_num_win", {47, 64}, '.'};
static constexpr Strip TotalLost{"game/chess/sparrowkvmj/res/end/gameend_num_lose", {47, 64}, '.'};
static constexpr Strip Won{"game/chess/sparrowkvmj/res/end/gameend_num_small_win", {32, 39}, '.'};
static constexpr Strip Lost{"game/chess/sparrowkvmj/res/end/gameend_num_small_lose", {32, 39}, '.'};
static constexpr double LineHeight = 48, Columns[] = {138, 415, 690};
static std::string sheet(const std::string& name) { return res("end/" + name); }

ScoreView::ScoreView(TableScene& scene) : Modal(0), scene_(scene) {
  add<Sprite>(Middle, Picture(sheet("gameend_back_black")), Screen);
  figure_ = &add<Sprite>(at(115, 330));
  result_ = &add<Sprite>(at(472, 680));
  total_ = &add<Digits>(at(677, 680, Left), TotalWon);
  cards_ = &add<Node>();
  area_ = &add<Scroller>(at(667, 305), Size{830, 290});
  auto& more = add<Sprite>(at(667, 146).tagged(MORE_BELOW), Picture("ui/round_down_0"), Size{48, 48});
  // The arrow shows while more than one unit of the paper is left below.
  area_->moved = [this, &more] { more.visible = area_->offset() < area_->furthest() - 1; };

  tabs_ = &add<Choice>(at(0, 0, BottomLeft), [this](int tab) { changeCurrentUser(tab); });
  // The order of the options is the tab number, own, left, right, and must match Views in
  // changeCurrentUser. The picture numbers run 0, 2, 1.
  tabs_->option(at(1278, 466), sheet("gameend_0_tag_0"), sheet("gameend_0_tag_1"));
  tabs_->option(at(1278, 358), sheet("gameend_2_tag_0"), sheet("gameend_2_tag_1"));
  tabs_->option(at(1278, 250), sheet("gameend_1_tag_0"), sheet("gameend_1_tag_1"));  // clear of the chat button

  change_ = &add<Button>(at(410, 74).tagged(BT_CHANGE_DESK), sheet("gameend_exTable_bt"), [this] { scene_.changeDesk(); });
  continue_ = &add<Button>(at(667, 74).tagged(BT_GAME_CONTINUE), sheet("gameend_continue_bt"),
                           [this] { scene_.onStartGame(NextHand::Ready); });
  share_ = &add<Button>(at(924, 74).tagged(BT_GAME_SHARE), sheet("gameend_bt_share"), [this] { scene_.onShareScore(*this); });
  exit_ = &add<Button>(at(45, 705).tagged(BT_GAME_EXIT), sheet("bt_back"), [this] { scene_.onExitGame(); });
  clock_ = &add<Digits>(at(1060, 74, Left), PlainDigits, "00");

  mark_ = &add<Node>();
  logo_ = &mark_->add<Sprite>(at(df::SHARE_KVMJ_LOGO.empty() ? 667 : 548, 75));
  mark_->add<Sprite>(at(Screen.w, 0, BottomRight), "share_code");
  mark_->visible = false;
}

void ScoreView::setEndInfo(const EndInfo& info) {
  m_Info = info;
  clock_->text = "00";
  placeButtons();
  // The tab and its content are set separately; both are needed to start from the own seat.
  tabs_->chosen = 0;
  changeCurrentUser(0);
}

// Always a centred row with the seconds behind it, however many buttons this room has.
void ScoreView::placeButtons() {
  bool publicRoom = !m_Info.bBattle && !m_Info.bMatch;
  bool replay = scene_.isVideoMode();
  change_->visible = publicRoom && !replay;
  exit_->visible = publicRoom || replay;
  continue_->visible = !m_Info.bMatch && !replay;
  share_->visible = !m_Info.bMatch && scene_.canShareScore();
  std::vector<Button*> row;
  for (Button* b : {change_, continue_, share_})
    if (b->visible) row.push_back(b);
  // Three buttons stand at 410, 667 and 924, two at 531 and 803, one at 667.
  double pitch = row.size() == 3 ? 257 : 272, x = 667 - pitch * (double(row.size()) - 1) / 2;
  for (Button* b : row) {
    b->pos.x = x;
    x += pitch;
  }
  // The seconds stand 136 behind the last button, at 939 for two. In a match there is no button
  // and they take the middle; the text hangs on its left edge, hence half its width.
  clock_->pos.x = row.empty() ? 667 - clock_->width() / 2 : row.back()->pos.x + 136;
  clock_->visible = !replay;
  // Must come after the row has been laid, which would put the button back in the middle.
  if (replay) share_->pos.x = 180;  // the replay bar has the middle
}

void ScoreView::changeCurrentUser(int tab) {
  static constexpr int Views[] = {table::OwnSeat, table::LeftSeat, table::RightSeat};
  auto& row = m_Info.rows[Views[std::clamp(tab, 0, 2)]];
  showResult(row);
  showCards(row);
  showLines(row);
}

void ScoreView::showResult(const EndInfo::Row& row) {
  std::string mood = row.lGameScore > 0 ? "1" : row.lGameScore == 0 ? "0" : "2";
  result_->picture = sheet("gameend_result_" + mood);
  figure_->picture = sheet("gameend_girl_" + mood);
  // A draw is written in the winning digits.
  total_->strip = row.lGameScore < 0 ? TotalLost : TotalWon;
  total_->text = row.szGameScore;
}

void ScoreView::showCards(const EndInfo::Row& row) {
  cards_->clear();
  auto put = [this](double x, double y, CardData card) { cards_->add<CardFace>(at(x, y), CardStrip::Lying, card); };
  double x = 267;
  for (auto& meld : row.cbWeaveData) {
    // Three cards lie side by side, the fourth 24 higher over the middle one. Any further ones are
    // not drawn.
    for (std::size_t i = 0; i < meld.size() && i < 4; ++i) put(i == 3 ? x + 74 : x + 74 * double(i), i == 3 ? 544 : 520, meld[i]);
    x += 232;
  }
  // The loose cards follow the melds: from 297 without any, from 741 after two, whose last card
  // lies at 647.
  double slot = 297 + 222 * double(row.cbWeaveData.size());
  bool apart = false;  // one copy of the winning card
  for (CardData card : row.cbCardData) {
    // Only the first copy is set apart; equal cards after it stay in the row. It takes no place
    // there, so no gap is left. With winning card 0 none is set apart.
    if (!apart && row.cbChiHuCard && card == row.cbChiHuCard) {
      put(1074, 520, card);
      apart = true;
      continue;
    }
    put(slot, 520, card);
    slot += 74;
  }
}

static void put(Node& paper, double x, double y, const std::string& picture) {
  paper.add<Sprite>(at(x, y), sheet(picture)).scale = {.7, .7};
}
static void separate(Node& paper, double y) { paper.add<Sprite>(at(415, y), Picture(sheet("gameend_line")), Size{830, 2}); }

static void write(Node& paper, double y, const ScoreLine& line) {
  auto number = [&](double x, const std::string& text) {
    paper.add<Digits>(at(x, y), line.won ? Won : Lost, text).scale = {.7, .7};
  };
  if (!line.reason.empty()) put(paper, Columns[0], y, line.reason);
  if (line.level) put(paper, Columns[1], y, fanPicture(line.level, line.won));
  // Units and level share the middle column, so a line should have only one of them; scoreLines
  // gives level 0 wherever it gives units.
  if (!line.units.empty()) {
    number(Columns[1] - 32, line.units);
    put(paper, Columns[1] + 24, y, line.won ? "game_end_di_win" : "game_end_di_lose");
  }
  number(Columns[2], line.amount);
}

void ScoreView::showLines(const EndInfo::Row& row) {
  Node& paper = area_->content;
  paper.clear();
  // At least the visible height: 5 lines still give 290, 8 give 384. lineCount comes with the row
  // and must cover the rows of badges too, as they go on below the lines.
  area_->setLength(std::max(290., LineHeight * row.lineCount));
  separate(paper, area_->length() - 1);
  // The paper is written from its top down, y falling: at length 290 the first line is centred at
  // 266.
  double y = area_->length() - LineHeight / 2;
  for (auto& line : scoreLines(row)) {
    write(paper, y, line);
    y -= LineHeight;
    // y is already that of the next line, so the separator falls between the two: after the first
    // line at 242.
    if (line.closes) separate(paper, y + LineHeight / 2);
  }
  int column = 0;
  for (auto& badge : scoreBadges(row)) {
    put(paper, Columns[column], y, "fantype/gameend_type_back");
    put(paper, Columns[column], y, badge);
    // Three badges to a row; seven need three rows.
    if (++column == 3) column = 0, y -= LineHeight;
  }
  // Back to the top, since the last player's paper may have been scrolled and longer.
  area_->scrollTo(0);
}

void ScoreView::setClockNum(int seconds) { clock_->text = twoDigits(seconds); }

void ScoreView::onPreShare() {
  // The shared picture shows the own result, whichever tab was open.
  tabs_->chosen = 0;
  changeCurrentUser(0);
  for (Node* n : std::initializer_list<Node*>{change_, continue_, share_, exit_, clock_, tabs_}) n->visible = false;
  logo_->picture = sheet(df::anyOf(df::SHARE_KVMJ_LOGO, "share_logo.png"));
  mark_->visible = true;
}
void ScoreView::onShareResult() {
  mark_->visible = false;
  tabs_->visible = true;
  // Brings back the buttons and the clock as this room has them, not simply all of them. The tabs
  // are not its business and are shown just before.
  placeButtons();
}
