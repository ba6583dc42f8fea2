#include "plaza/talk/view/SpeakControl.h"

#include <cmath>
#include <utility>

#include "client/Profile.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Toast.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/talk/VoiceLink.h"

RecordingSign::RecordingSign(double limit) : Sprite("ui/mic_plate") {
  auto& ring = add<Pie>(at(middle()), "ui/mic_ring");
  ring.run(change(limit, [&ring](double part) { ring.part = 1 - part; }));
  add<Sprite>(at(middle()), "ui/mic_hand").run(rotateBy(-360, limit));
  auto& level = add<Sprite>(at(middle()), "ui/mic_level_1");
  every(.2, [&level] { level.picture = "ui/mic_level_" + std::to_string(VoiceService::getMediaVoiceLv()); });
  auto& chip = add<Sprite>(at(width() / 2, -26), "ui/chip", Size{290, 48},
                           Caps{14, 14, 14, 14});  // keeps the hint readable over the cards
  chip.add<Sprite>(at(chip.middle()), "ui/mic_hint");
}

static double recordingLimit() { return appdf.MediaVersion || appdf.platform != Platform::Android ? 20 : 10; }

static const char* noRecorder() {
  return appdf.platform == Platform::iOS ? "需要您的录音权限，请在提示框中点击确认或在手机设置中开启权限。"
                                         : "启动录音失败，请在权限设置中开启程序录音权限后再次尝试。";
}

bool SpeakControl::wanted(GameModel& table) { return table.link().isAllowVoiceChat() && !table.isVideoMode(); }

SpeakControl::SpeakControl(GameModel& table)
    : TableControl(table),
      look_(table.getControlButton(Speak).value_or(ControlButton{"ui/round_mic_0", "ui/round_mic_1", {1282, 56}})),
      m_btSpeak(add<Sprite>(at(look_.pos).tagged(buttonTag(Speak)), look_.normal)) {
  repeats = true;
  VoiceControl.removeAllRecord();
  VoiceControl.setMediaServer(true);
}

void SpeakControl::retire() {
  if (recording()) stopSpeak();
  m_btSpeak.visible = false;
}

void SpeakControl::onExitRoom() {
  VoiceControl.setMediaServer(false);
  retire();
}

bool SpeakControl::touched(const Touch& touch) {
  bool onButton = m_btSpeak.visible && m_btSpeak.under(touch.at);
  if (touch.phase == Touch::Began) return onButton && onSpeakStart();
  if (touch.phase != Touch::Moved || !onButton) onSpeakOver(touch.phase == Touch::Ended && onButton ? Send : Cancel);
  return true;
}

bool SpeakControl::onSpeakStart() {
  double second = std::floor(Stage::the().wall());
  if (second == m_lLastSpeakTime || recording()) return false;
  if (!VoiceControl.startMediaRecord()) return showToast(&table_, noRecorder()), false;
  m_lLastSpeakTime = second;
  m_lSpeakStartTime = Stage::the().now();
  startSpeak(recordingLimit());
  return true;
}

void SpeakControl::startSpeak(double limit) {
  m_btSpeak.picture = look_.pressed;
  m_bgSpeak = &add<RecordingSign>(at(667, 440), limit);
  m_bgSpeak->after(limit, [this] { onSpeakOver(Send); });
}

std::string SpeakControl::stopSpeak() {
  m_btSpeak.picture = look_.normal;
  std::exchange(m_bgSpeak, nullptr)->remove();
  return VoiceControl.stopMediaRecord();
}

void SpeakControl::onSpeakOver(Ending ending) {
  if (!recording()) return;
  auto path = stopSpeak();
  int seconds = int(std::lround((Stage::the().now() - m_lSpeakStartTime) * 1000) / 1000);
  if (ending == Cancel) return showToast(&table_, "取消发送语音。");
  if (seconds < 1) return showToast(&table_, "语音太短");
  if (path.empty()) return showToast(&table_, "录音失败");
  if (!link_.part<VoiceLink>().sendVoiceFile(path, seconds)) showToast(&table_, "语音文件保存失败");
}

static const bool known = registerTableControl<SpeakControl>(TableControl::Speak);
