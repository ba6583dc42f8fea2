// Push to talk: the player holds the button and speaks; letting go on it sends the recording, sliding off cancels it.
#pragma once
#include "floor/stage/Timer.h"
#include "plaza/table/view/TableControl.h"

class SpeakControl : public TableControl {
 public:
  static bool wanted(GameModel&);
  explicit SpeakControl(GameModel&);
  void retire();  // the table has ended: a running recording is dropped, and the button goes for good

 private:
  enum Ending { Cancel, Send };
  bool touched(const Touch&) override;
  void onExitRoom() override;
  bool onSpeakStart();
  void onSpeakOver(Ending);
  void startSpeak(double limit);
  std::string stopSpeak();  // the recorded file
  bool recording() const { return m_bgSpeak != nullptr; }

  ControlButton look_;
  struct Sprite& m_btSpeak;
  Node* m_bgSpeak = nullptr;
  double m_lLastSpeakTime = 0, m_lSpeakStartTime = 0;
};
