// The prize wheel and, beside it, the daily check-in. The web service draws the prize; the wheel only shows it.
#pragma once
#include "plaza/benefit/view/CheckInPanel.h"
#include "plaza/benefit/view/PrizeWheel.h"
#include "plaza/lobby/view/ClientScene.h"

class LuckyRollLayer : public Page {
 public:
  enum { BT_DRAW = 1, BT_INFO = 4, BT_BACK = 200 };
  explicit LuckyRollLayer(ClientScene&);
  void onEnterTransitionFinish() override { onFlushLuckyRoll(); }

 private:
  std::function<void()> unlessRolling(std::function<void()> tapped);
  void addDrawButton();
  void showSpins(const benefit::Spins&);

  Steps onFlushLuckyRoll();
  void onLuckyRollAnalysis(const Value& list), onUserInfoAnalysis(const Value& info);
  void onFlushSignAnalysis(const Value& list), onUserSignInfoAnalysis(const Value& info);

  void onStartLuckyRoll();
  void onStartRollAnalysis(const Value& won);
  void endRoll(const benefit::Prize&);
  void onStartSign();
  void onStartSignAnalysis(const Value& given);
  void onFailure(const funex::WebResult&);

  ClientScene& _scene;
  bool _canRoll = true;  // false only while the wheel turns; until then the wait layer blocks the buttons
  std::vector<benefit::Prize> _tableList, _signList;
  benefit::Spins spins_;
  WaitHold loading_;  // one wait layer over all four requests
  PrizeWheel* wheel_ = nullptr;
  CheckInPanel* checkIn_ = nullptr;
  Label *left_ = nullptr, *played_ = nullptr, *used_ = nullptr;
};
