// Push to talk: the player holds the button and speaks; letting go on it sends the recording, sliding off cancels it.
#pragma once
#include "floor/widget/Sprite.h"
#include "plaza/room/PrivateTableLink.h"
#include "plaza/table/view/TableControl.h"

// Shown in the middle of the table while recording: the volume and the time left.
struct RecordingSign : Sprite {
  explicit RecordingSign(double limit);
};

class SpeakControl : public TableControl, public PrivateTableEvents {
 public:
  static bool wanted(GameModel&);
  explicit SpeakControl(GameModel&);

 private:
  enum Ending { Cancel, Send };
  bool touched(const Touch&) override;
  void onEventBattleResult(const BattleRecordItem&) override { retire(); }
  void onExitRoom() override;
  void retire();  // a running recording is dropped, and the button goes for good
  bool onSpeakStart();
  void onSpeakOver(Ending);
  void startSpeak(double limit);
  std::string stopSpeak();  // the recorded file
  bool recording() const { return m_bgSpeak != nullptr; }

  ControlButton look_;
  Sprite& m_btSpeak;
  Node* m_bgSpeak = nullptr;
  double m_lLastSpeakTime = 0, m_lSpeakStartTime = 0;
};
