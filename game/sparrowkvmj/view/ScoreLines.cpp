/*
 * Turns the result of one player into text and picture names for the sheet. The amounts come as
 * finished text; the numbers only decide which lines appear, in which order, and whether as gain
 * or loss. A line with closes set ends a group, and the sheet draws a separator there. No state is
 * kept between calls.
 */
#include "game/sparrowkvmj/view/ScoreLines.h"

#include <algorithm>

// Capture 2 adds "ex_2" to the name; 0 leaves the name plain.
static std::string captured(const char* name, int capture) {
  return capture ? std::string(name) + "ex_" + std::to_string(capture) : name;
}

// 3 gives ".3". 0 gives no text, and the sheet then leaves out the units.
static std::string stakes(int64_t count) { return count ? "." + std::to_string(count) : ""; }

// A self-drawn win: the bonus in stakes, then what each payer, or each winner, adds by the fan.
static void selfDrawn(std::vector<ScoreLine>& all, const char* reason, int64_t cells, const std::string& bonus,
                      const std::vector<EndInfo::FanLine>& fans, bool won) {
  // The bonus decides for the whole block: without it the fan lines are dropped too.
  if (bonus.empty()) return;
  all.push_back({reason, 0, stakes(cells), bonus, won, false});
  for (auto& f : fans) all.push_back({"", f.level, "", f.score, won, false});
  // Only the last line closes: two fans make three lines and one separator below them. Without
  // fans the bonus line closes itself.
  all.back().closes = true;
}

std::vector<ScoreLine> scoreLines(const EndInfo::Row& row) {
  std::vector<ScoreLine> all;
  // The loop must go by reference, since the last entry is known by its address; a copy would
  // never match and the group would stay open.
  for (auto& fed : row.dianPao)
    all.push_back({captured("gameend_text_dianpao", fed.capture), fed.level, "", fed.score, false, &fed == &row.dianPao.back()});
  if (row.paoHu) all.push_back({captured("gameend_text_paohu", row.paoHu->capture), row.paoHu->level, "", row.paoHu->score});
  selfDrawn(all, row.bQingHu ? "gameend_text_qinghu" : "gameend_text_zimo", row.ziMoCells, row.szZiMoScore, row.ziMoFan, true);
  selfDrawn(all, "gameend_text_beizimo", row.ziMoCells, row.szBeiZiMoScore, row.beiZiMoFan, false);

  auto gang = [&all](const char* reason, const EndInfo::Share& share, bool won) {
    // Takes the defaults of ScoreLine, so each of these lines is a group of its own.
    if (share.fan > 0) all.push_back({reason, 0, stakes(share.fan), share.score, won});
  };
  gang("gameend_text_guafeng", row.windGained, true);
  gang("gameend_text_xiayu_win", row.rainGained, true);
  gang("gameend_text_beiguafeng", row.windPaid, false);
  gang("gameend_text_beixiayu", row.rainPaid, false);

  if (row.lTransferScore) {
    // The sign picks both the picture and the side; zero has written no line at all.
    bool won = row.lTransferScore > 0;
    all.push_back({won ? "gameend_text_transfer_win" : "gameend_text_transfer_lose", 0, "", row.szTransferScore, won});
  }
  // Type 1 is written as a loss and type 2 as a gain. Any other type, or no score, writes nothing.
  if (row.scoreTing && row.tingType == 1) all.push_back({"gameend_text_wuting_lose", 0, "", *row.scoreTing, false});
  if (row.scoreTing && row.tingType == 2) all.push_back({"gameend_text_ting_win", 0, "", *row.scoreTing, true});
  return all;
}

std::vector<std::string> scoreBadges(const EndInfo::Row& row) {
  static constexpr const char* Patterns[] = {"text_PING_HU",     "type_duiduihu",     "type_qingduidui",   "type_jiangduidui",
                                             "type_qingyise",    "text_WU_DUI",       "text_QING_WU_DUI",  "text_JIANG_WU_DUI",
                                             "text_LONG_WU_DUI", "text_QLONG_WU_DUI", "text_JLONG_WU_DUI", "text_QJLONG_WU_DUI",
                                             "type_daiyaojiu",   "type_qingyaojiu",   "type_tianhu",       "type_dihu",
                                             "type_duanyaojiu",  "type_gangshanghua", "type_gangshangpao", "type_qiangganghu",
                                             "type_haidilaoyue", "type_haidipao",     "type_baohu"};
  std::vector<std::string> all;
  auto add = [&all](const std::string& name) { all.push_back("fantype/gameend_" + name); };
  for (std::size_t i = 0; i < std::size(Patterns); ++i)
    if (row.nType[i + 1]) add(Patterns[i]);
  // From here on the entries are numbers and not flags. Pictures end at 3, so 5 shows type_ka3.
  if (int qia = row.nType[24]; qia > 0) add("type_ka" + std::to_string(std::min(qia, 3)));
  if (int geng = row.nType[25]; geng > 0) add("type_gou" + std::to_string(std::min(geng, 3)));
  if (int ting = row.nType[26]; ting > 0) add(ting == 1 ? "type_ting0" : "type_ting1");
  return all;
}

std::string fanPicture(int level, bool won) {
  // Levels below 1 count as 1. Level 6 gives "6fan", level 7 and above "6fanfd"; level 3 won is
  // "gameend_text_3fan_win".
  std::string name = level > 6 ? "6fanfd" : std::to_string(std::max(level, 1)) + "fan";
  return "gameend_text_" + name + (won ? "_win" : "_lose");
}
