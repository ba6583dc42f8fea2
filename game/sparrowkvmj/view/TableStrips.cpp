#include "game/sparrowkvmj/view/TableStrips.h"

#include <algorithm>
#include <cstdio>

#include "client/Text.h"
#include "game/sparrowkvmj/view/CardStrip.h"
#include "game/sparrowkvmj/view/TableLayout.h"

static constexpr double Line = table::END_Y - 110, NumberLine = Line + 2;
static constexpr Strip ScoreFont{"game/chess/sparrowkvmj/res/yz_num_cell", {28, 35}, '/'};
static constexpr Strip CountFont{"game/chess/sparrowkvmj/res/yz_num_count", {28, 35}, '.'};
static constexpr Strip MatchFont{"game/chess/sparrowkvmj/res/mt_info_num", {28, 36}, '/'};

static void centre(Node& line, double width) {  // small enough to stay clear of the left player's second row of discards
  static constexpr double Scale = .85;
  line.scale = {Scale, Scale};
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
    progressWord_ = &battle_.add<Sprite>(at(x, Line, Left), res(i.word));
    progress_ = &battle_.add<Digits>(at(x + 74, Line, Left), i.font, i.number);
    x += 74 + progress_->width() + 10;
  }
  centre(battle_, x);
  if (byTime && param.wFinishCount && !second_.running())
    second_.every(1, [this] {
      if (param_.cbSettleKind != df::SETTLE_KIND_TIME) return;
      ++param_.dwElapsedTime;
      progress_->text = timeLeft(param_);
    });
}

// ---- Matches

void TableStrips::hideForMatch() {
  desk_.visible = cell_.visible = false;
  if (progress_) progress_->visible = progressWord_->visible = false;
}

// What the line says of a round, in pieces: a picture's name or a number; an empty one ends a group.
static std::vector<std::string> matchLine(const MatchRoundInfo& round) {
  bool byTable = round.cbPromoteMode == MatchRoundInfo::FixedTable, byGame = round.cbPromoteMode == MatchRoundInfo::FixedGame;
  std::string game = std::to_string(round.game), ofGames = byTable || byGame ? "/" + std::to_string(round.games) : "";
  const char* reward = round.last ? "mt_word_promote4" : "mt_word_promote3";
  std::vector<std::string> line = {
      "mt_word_count_1", game + ofGames, "mt_word_count_2", "", "mt_word_cell", std::to_string(round.lBaseScore), ""};
  auto more = [&line](std::initializer_list<std::string> pieces) { line.insert(line.end(), pieces); };
  if (round.cbPromoteMode == MatchRoundInfo::OutGame)
    more({"mt_word_score1", std::to_string(round.lEliminateScore), "mt_word_score2", ""});
  if (byTable)
    more({"mt_word_promote6", "mt_word_count_1", "1", "mt_word_promote2", reward, "", "mt_word_count_1", "2", "mt_word_promote2",
          "mt_word_promote5"});
  else
    more({"mt_word_promote1", std::to_string(round.wPromoteCount), "mt_word_promote2", reward});
  return line;
}

void TableStrips::setMatchInfo(const MatchRoundInfo* round) {
  desk_.visible = false;
  match_.clear();
  if (!round) return;
  double x = 0;
  for (auto& piece : matchLine(*round)) {
    if (piece.empty())
      x += 15;
    else if (piece[0] == 'm')
      x += match_.add<Sprite>(at(x, Line, Left), res(piece)).width();
    else
      x += match_.add<Digits>(at(x, NumberLine, Left), MatchFont, piece).width();
  }
  centre(match_, x);
}
