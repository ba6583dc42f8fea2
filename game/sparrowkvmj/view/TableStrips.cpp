/*
 * Builds the rows that state a table's rules, and keeps the count of cards left in the wall. The
 * setters for stake, table number, private room and match each clear their own row and lay it out
 * again, while the wall count only has its text changed. The private row also keeps pointers to
 * its progress pair, so that a one-second timer can count down without a rebuild. Private and
 * match rows add up their width first and are then shrunk and centred by it.
 */
#include "game/sparrowkvmj/view/TableStrips.h"

#include <algorithm>
#include <cstdio>

#include "client/Text.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/TableLayout.h"

static constexpr double Line = table::END_Y - 110, NumberLine = Line + 2;
static constexpr Strip ScoreFont{"game/chess/sparrowkvmj/res/yz_num_cell", {28, 35}, '/'};
// Has to draw both the '.' of timeLeft and the '/' of a game count, because the progress of a
// private room uses it for either.
static constexpr Strip CountFont{"game/chess/sparrowkvmj/res/yz_num_count", {28, 35}, '.'};
static constexpr Strip MatchFont{"game/chess/sparrowkvmj/res/mt_info_num", {28, 36}, '/'};

static void centre(Node& line, double width) {  // small enough to stay clear of the left player's second row of discards
  static constexpr double Scale = .85;
  line.scale = {Scale, Scale};
  // Children stand at y = Line inside the row and scaling alone would pull them down to .85 *
  // Line; this offset brings them to Line + 6. Across, a row 600 wide shrinks to 510 and starts at
  // 667 - 255 = 412, which puts its middle at 667.
  line.pos = {667 - Scale * width / 2, Line + 6 - Scale * Line};
}

TableStrips::TableStrips()
    : desk_(add<Node>()),
      cell_(add<Node>()),
      battle_(add<Node>()),
      match_(add<Node>()),
      wall_(add<Digits>(at(table::START_X + 52, table::END_Y - 30, Left), PlainDigits, "0")) {
  add<Sprite>(at(table::START_X + 26, table::END_Y - 30), res("game_last_card"));
}

void TableStrips::setCellScore(int64_t score) {
  cell_.clear();
  cell_.visible = score > 0;
  cell_.add<Sprite>(at(667, Line, Left), res("game_flag_cellscore"));
  cell_.add<Digits>(at(747, Line, Left), ScoreFont, stripNumber(score));
}

void TableStrips::setDeskNum(int table) {
  desk_.clear();
  desk_.visible = table >= 0 && table != df::INVALID_TABLE;
  desk_.add<Sprite>(at(497, Line, Left), res("word_yz_desk"));
  desk_.add<Digits>(at(577, Line, Left), CountFont, std::to_string(table + 1));
}

// ---- Private rooms

std::string TableStrips::timeLeft(const TableParam& p) {
  // Both times are unsigned, so without the test an overrun would wrap to a huge number instead of
  // 0. With 1200 seconds to play and 90 gone, 1110 are left and the text is "18.30".
  uint32_t left = p.dwPlayTime > p.dwElapsedTime ? p.dwPlayTime - p.dwElapsedTime : 0;
  char text[24];
  std::snprintf(text, sizeof text, "%u.%02u", left / 60, left % 60);
  return text;
}

void TableStrips::setBattleInfo(int64_t cellScore, const TableParam& param) {
  param_ = param;
  bool byTime = param.cbSettleKind == df::SETTLE_KIND_TIME;
  auto progress = byTime ? timeLeft(param) : std::to_string(param.wFinishCount) + "/" + std::to_string(param.wPlayCount);
  struct Item {
    const char* word;
    Strip font;
    std::string number;
  } items[] = {{"yz_word_cell", ScoreFont, std::to_string(cellScore)},
               {"yz_word_tablenum", CountFont, std::to_string(param.dwMappedNum)},
               {byTime ? "yz_word_time" : "yz_word_count", CountFont, progress}};
  battle_.clear();
  double x = 0;
  for (auto& i : items) {
    // Each turn overwrites both pointers, so after the loop they stand on the last item. The
    // progress must stay last, or the timer and hideForMatch would change another pair.
    progressWord_ = &battle_.add<Sprite>(at(x, Line, Left), res(i.word));
    progress_ = &battle_.add<Digits>(at(x + 74, Line, Left), i.font, i.number);
    x += 74 + progress_->width() + 10;
  }
  centre(battle_, x);
  // The clock only runs once a game is finished. A repeated call starts no second timer: the
  // running one reads param_ and progress_, which were just replaced, and so goes on from the new
  // elapsed time.
  if (byTime && param.wFinishCount && !second_.running())
    second_.every(1, [this] {
      // The timer keeps running when a later call switches to counting games; progress_ then shows
      // "3/8" or the like and must not be overwritten with a time.
      if (param_.cbSettleKind != df::SETTLE_KIND_TIME) return;
      ++param_.dwElapsedTime;
      progress_->text = timeLeft(param_);
    });
}

// ---- Matches

void TableStrips::hideForMatch() {
  desk_.visible = cell_.visible = false;
  // Both pointers are null until setBattleInfo has run, and are set together, so one test covers
  // them.
  if (progress_) progress_->visible = progressWord_->visible = false;
}

namespace {
struct MatchLine {  // pictures of words, and numbers between them
  Node& row;
  // The width so far and also the x of the next piece, so the order of the calls is the order on
  // screen.
  double length = 0;
  void word(const char* picture) { length += row.add<Sprite>(at(length, Line, Left), res(picture)).width(); }
  void number(const std::string& text) { length += row.add<Digits>(at(length, NumberLine, Left), MatchFont, text).width(); }
  void number(int64_t value) { number(std::to_string(value)); }
  void gap() { length += 15; }
};
}  // namespace

static void tellPromotion(MatchLine& line, const MatchRoundInfo& round) {
  const char* reward = round.last ? "mt_word_promote4" : "mt_word_promote3";
  // In every mode but FixedTable one phrase with the number of promoted players is enough.
  // FixedTable instead lists places 1 and 2, each with its own outcome, and ignores wPromoteCount.
  if (round.cbPromoteMode != MatchRoundInfo::FixedTable) {
    line.word("mt_word_promote1"), line.number(round.wPromoteCount), line.word("mt_word_promote2"), line.word(reward);
    return;
  }
  line.word("mt_word_promote6");
  line.word("mt_word_count_1"), line.number(1), line.word("mt_word_promote2"), line.word(reward);
  line.gap();
  line.word("mt_word_count_1"), line.number(2), line.word("mt_word_promote2"), line.word("mt_word_promote5");
}

void TableStrips::setMatchInfo(const MatchRoundInfo* round) {
  desk_.visible = false;
  match_.clear();
  // A null round leaves the row empty, but the table number is hidden by then and stays so.
  if (!round) return;
  MatchLine line{match_};
  // Only these two modes show a total: round 2 of 5 reads "2/5". OutGame reads just "2" and gets
  // the elimination score further on.
  bool counted = round->cbPromoteMode == MatchRoundInfo::FixedTable || round->cbPromoteMode == MatchRoundInfo::FixedGame;
  line.word("mt_word_count_1");
  line.number(std::to_string(round->game) + (counted ? "/" + std::to_string(round->games) : ""));
  line.word("mt_word_count_2");
  line.gap();
  line.word("mt_word_cell"), line.number(round->lBaseScore);
  line.gap();
  if (round->cbPromoteMode == MatchRoundInfo::OutGame) {
    line.word("mt_word_score1"), line.number(round->lEliminateScore), line.word("mt_word_score2");
    line.gap();
  }
  tellPromotion(line, *round);
  centre(match_, line.length);
}
