// The match is over for the player: he is out and may perhaps buy himself back, or he has his place and his prize.
#pragma once
#include "floor/widget/Button.h"
#include "plaza/match/view/MatchSetting.h"
#include "plaza/match/view/MatchSheet.h"

class EndSheet : public MatchSheet {
 public:
  EndSheet(const RunningMatch&, MatchLayer, const MatchOwner&);
  EndSheet(const MatchRecord&, std::function<void()> close);
  void onShareEnd();  // sends a picture of the sheet; this edition has no button for it

 private:
  enum Banner { Champion = 1, Prize, Consolation };
  void CreateEnd(Banner);
  void UpdateFailed(const RunningMatch&, const MatchOwner&);
  void UpdateEnd(int rank, int players, const MatchReward&);
  void GetMatchReward(const MatchReward&);
  static LabelRow& line(Node& lines, int number, const std::string& start);
  static CImageText& number(LabelRow&, int64_t);

  Button& m_btAgain;
};
