// The settlement of a hand as the score sheet draws it: every level and amount is ready. Amounts are texts of the score
// fonts, in which "." is the sign and "/" separates thousands.
#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "game/sparrowkvmj/rules/Cards.h"
#include "game/sparrowkvmj/view/TableLayout.h"

struct EndInfo {
  struct FanLine {
    int level = 1;    // of the fan, 1 to 7
    int capture = 0;  // 1: caught a report and a requested win, 2: a report, 3: a requested win
    std::string score;
  };
  struct Share {  // of wind or rain: gained or paid
    int fan = 0;  // 0: none
    std::string score;
  };
  struct Row {
    uint32_t dwUserID = 0;
    std::string szNickName;
    int64_t lGameScore = 0;
    std::string szGameScore;
    std::vector<std::vector<CardData>> cbWeaveData;  // faces of each meld
    std::vector<CardData> cbCardData;                // a winner's with its winning card
    CardData cbChiHuCard = 0;                        // 0: has not won
    bool bQingHu = false;

    std::vector<FanLine> dianPao;              // fed a win: one line for each winner
    std::optional<FanLine> paoHu;              // won on a discard
    std::string szZiMoScore, szBeiZiMoScore;   // self-drawn bonus gained and paid; empty: none
    int64_t ziMoCells = 0;                     // what each payer adds to a self-drawn win, in base scores; 0: unknown
    std::vector<FanLine> ziMoFan, beiZiMoFan;  // one for each payer, one for each winner
    Share windGained, windPaid, rainGained, rainPaid;
    int nEscape = 0;
    int64_t lTransferScore = 0;
    std::string szTransferScore;
    int tingType = 0;                      // 0 flower pig, 1 not ready, 2 ready, 3 won
    std::optional<std::string> scoreTing;  // the line about being ready, where there is one

    std::array<int, 27> nType{};  // from 1: 23 patterns, then qia count, geng count, 1 not ready or 2 ready
    int lineCount = 0;
  };
  PerView<Row> rows;
  bool bBattle = false, bMatch = false;
};
