/*
 * Computes one player's settlement row out of the server's GameEnd and the engine's TableModel.
 * endRow makes a RowWriter for a single use; its steps fill the row and keep running sums, among
 * them the number of lines and the score these lines explain. The last step compares that score
 * with the total to find a payment that is not stated directly.
 */
#include "game/sparrowkvmj/engine/EndRows.h"

#include <bit>

#include "client/Text.h"

using namespace cmd;

namespace {

// "." stands for the sign: the font's colour tells won from lost.
std::string scoreText(int64_t amount) { return "." + stripNumber(std::abs(amount)); }

// 1 for both bits, 2 for the report alone, 3 for the request alone, 0 for neither.
int captureOf(uint16_t kind) {
  bool report = kind & WIK_EX_CHI_BAO_HU, request = kind & WIK_EX_CHI_QING_HU;
  return report && request ? 1 : report ? 2 : request ? 3 : 0;
}

class RowWriter {
 public:
  RowWriter(const GameEnd& end, const TableModel& table, int64_t cell, std::size_t chair)
      : end_(end), table_(table), cell_(cell), s_(chair), own_(end.SettlementInfo[chair]) {}

  // The order matters: cards sets the total that ready needs, and ready comes last, after the
  // other lines have added to explained_. It may add a line or a badge itself, so lineCount is
  // worked out after it.
  EndInfo::Row write() {
    cards();
    fedWins();
    wonOnDiscard();
    selfDrawn();
    windAndRain();
    escape();
    transfer();
    badges();
    ready();
    // Badges take a line for every three, rounded up: 4 badges take 2 lines.
    row_.lineCount = lines_ + (badges_ + 2) / 3;
    return std::move(row_);
  }

 private:
  bool won(std::size_t c) const { return table_.m_cbChiHuCard[c] != 0; }
  std::string line(int64_t amount) {  // won or, below 0, lost
    ++lines_;
    explained_ += amount;
    return scoreText(amount);
  }
  // A fan of -4 at a cell of 100 gives level 3 and a line of -400.
  EndInfo::FanLine fanLine(int64_t fan, int capture = 0) { return {fanLevel(std::abs(fan)), capture, line(fan * cell_)}; }
  static void eachOther(std::size_t s, auto what) {
    for (std::size_t c = 0; c < PLAYER_COUNT; ++c)
      if (c != s) what(c);
  }

  void cards() {
    row_.lGameScore = end_.lGameScore[s_];
    row_.szGameScore = scoreText(row_.lGameScore);
    for (auto& meld : table_.m_WeaveItemArray[s_]) row_.cbWeaveData.push_back(meldFaces(meld));
    row_.cbCardData.assign(end_.cbCardData[s_].begin(), end_.cbCardData[s_].begin() + end_.cbCardCount[s_]);
    row_.cbChiHuCard = table_.m_cbChiHuCard[s_];
    row_.bQingHu = won(s_) && end_.dwChiHuKind[s_] & WIK_EX_QING_HU;
  }
  void fedWins() {
    eachOther(s_, [this](std::size_t w) {
      int fan = end_.SettlementInfo[w].nChiHuFanShu[s_];
      // A negative entry for s_ in the winner's record is what s_ pays; the provider tells that s_
      // let the card go.
      if (end_.wProvideUser[w] == s_ && fan < 0) row_.dianPao.push_back(fanLine(fan, captureOf(table_.m_dwUserHuKind[w])));
    });
  }
  void wonOnDiscard() {
    int fan = own_.nChiHuFanShu[s_];
    if (fan > 0 && end_.wProvideUser[s_] != s_) row_.paoHu = fanLine(fan, captureOf(table_.m_dwUserHuKind[s_]));
  }
  void selfDrawn() {
    int64_t gained = 0, paid = 0, each = 0;  // each: from one payer to one winner, by the table's rules
    // lZiMoAddScore[w][c] is what the self-drawn win of w gives or costs c. each takes the largest
    // single payment of the whole table, so with -200 and a cell of 100 ziMoCells is 2, for payers
    // and winner alike.
    for (std::size_t w = 0; w < PLAYER_COUNT; ++w) {
      (end_.lZiMoAddScore[w][s_] > 0 ? gained : paid) += end_.lZiMoAddScore[w][s_];
      for (std::size_t c = 0; c < PLAYER_COUNT; ++c) each = std::max(each, -end_.lZiMoAddScore[w][c]);
    }
    if (cell_ > 0) row_.ziMoCells = each / cell_;
    if (gained > 0) {
      row_.szZiMoScore = line(gained);
      for (std::size_t c = 0; c < PLAYER_COUNT; ++c)
        if (int fan = own_.nChiHuFanShu[c]; fan < 0) row_.ziMoFan.push_back(fanLine(-fan));
    }
    if (paid < 0) {
      row_.szBeiZiMoScore = line(paid);
      eachOther(s_, [this](std::size_t w) {
        int fan = end_.SettlementInfo[w].nChiHuFanShu[s_];
        if (end_.wProvideUser[w] == w && fan < 0) row_.beiZiMoFan.push_back(fanLine(fan));
      });
    }
  }
  void windAndRain() {
    // line is called only where the sign fits, so an empty share adds no line.
    auto share = [this](int fan, bool gain) {
      return (gain ? fan > 0 : fan < 0) ? EndInfo::Share{std::abs(fan), line(fan * cell_)} : EndInfo::Share{};
    };
    row_.windGained = share(own_.nWindFanShu[0], true);
    row_.rainGained = share(own_.nRainFanShu[0], true);
    row_.windPaid = share(own_.nWindFanShu[1], false);
    row_.rainPaid = share(own_.nRainFanShu[1], false);
  }
  void escape() {
    if (end_.wEscapeUser == INVALID_CHAIR) return;
    row_.nEscape = end_.wEscapeUser == s_ ? -end_.cbEscapeFanShu : end_.cbEscapeFanShu;
    // The text is dropped; the call counts the line and its amount. With 4 fan and a cell of 100
    // the one who left has -400, the others 400 each.
    line(row_.nEscape * cell_);
  }
  void transfer() {
    if (!own_.lTransferScore) return;
    row_.lTransferScore = own_.lTransferScore;
    row_.szTransferScore = line(own_.lTransferScore);
  }
  void badge(std::size_t which, int count) {
    row_.nType[which] = count;
    badges_ += count > 0;
  }
  void badges() {
    // The place in TypeMask decides the badge's number: the 23 masks take 1 to 23, and 24 to 26
    // are given out by hand.
    static constexpr uint32_t TypeMask[] = {
        CHR_PING_HU,     CHR_DUI_DUI_HU,       CHR_QING_DUI,    CHR_JIANG_DUI,    CHR_QING_YI_SE,   CHR_WU_DUI,
        CHR_QING_WU_DUI, CHR_JIANG_WU_DUI,     CHR_LONG_WU_DUI, CHR_QLONG_WU_DUI, CHR_JLONG_WU_DUI, CHR_QJLONG_WU_DUI,
        CHR_TAKE_YI_JIU, CHR_QING_TAKE_YI_JIU, CHR_TIAN_HU,     CHR_DI_HU,        CHR_BREAK_YI_JIU, CHR_GANG_KAI,
        CHR_GANG_PAO,    CHR_QIANG_GANG,       CHR_HAI_DI_LAO,  CHR_HAI_DI_PAO,   CHR_BAO_JIAO};
    if (!won(s_)) return;
    for (std::size_t i = 0; i < std::size(TypeMask); ++i) badge(i + 1, (end_.dwChiHuRight[s_][0] & TypeMask[i]) != 0);
    badge(24, end_.cbUserQiaCount[s_]);
    badge(25, end_.cbUserGengCount[s_]);
  }
  // When somebody is paid for being ready, that payment is all that the other lines leave unexplained.
  void ready() {
    auto paid = [this](std::size_t c) { return end_.cbUserCardType[c] == TYPE_READY && end_.cbCheckJiaoBeiShu[c] > 0; };
    bool checked = paid(0) || paid(1) || paid(2);
    int type = row_.tingType = end_.cbUserCardType[s_];
    // A total of -500 with -300 explained leaves -200 for this line.
    if (checked && type == TYPE_NOT_READY) row_.scoreTing = line(row_.lGameScore - explained_);
    if (paid(s_)) {
      row_.scoreTing = stripNumber(end_.cbCheckJiaoBeiShu[s_] * cell_);
      // Counted by hand, since this amount bypasses line and explained_.
      ++lines_;
    }
    if (!checked && type == TYPE_NOT_READY) badge(26, 1);
  }

  const GameEnd& end_;
  const TableModel& table_;
  const int64_t cell_;
  const std::size_t s_;
  const UserSettlementInfo& own_;
  int64_t explained_ = 0;
  int lines_ = 0, badges_ = 0;
  EndInfo::Row row_;
};

}  // namespace

// 1 gives 1, 2 and 3 give 2, 4 gives 3, 64 and more give 7; 0 and below count as 1.
int fanLevel(int64_t fan) { return std::min(int(std::bit_width(uint64_t(std::max<int64_t>(fan, 1)))), 7); }

EndInfo::Row endRow(const GameEnd& end, const TableModel& table, int64_t cell, uint16_t chair) {
  return RowWriter(end, table, cell, chair).write();
}
