#include "plaza/settings/view/OptionRows.h"

#include "floor/widget/Button.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Label.h"
#include "plaza/media/VoiceControl.h"

static constexpr Colour Calm{92, 122, 112, 255}, Chosen{23, 88, 76, 255};
static constexpr double Controls = 130;  // from here on, beside the captions

struct OptionRows::Sound {
  const char* caption;
  bool VoiceService::* able;
  int VoiceService::* value;
  void (VoiceService::*setAble)(bool);
  void (VoiceService::*setValue)(int);
};

struct OptionRows::Language : Button {
  VoiceService::VoiceType type;
  Sprite& mark = add<Sprite>(at(24, 32));
  Label& name;
  Language(const char* words, VoiceService::VoiceType type, std::function<void()> changed)
      : Button(Size{180, 64},
               [=] {
                 if (VoiceControl.nVoiceStatus == type) return;
                 VoiceControl.setVoiceType(type);
                 changed();
               }),
        type(type),
        name(add<Label>(at(60, 32, Left), words, 28)) {}
  void refresh() {
    bool chosen = (type == VoiceService::Dialect) == (VoiceControl.nVoiceStatus == VoiceService::Dialect);
    mark.picture = chosen ? "Battle/cbt_new_1" : "Battle/cbt_new_0";
    name.colour = chosen ? Chosen : Calm;
    name.bold = chosen;
  }
};

OptionRows::OptionRows(Size area) {
  static constexpr Sound Sounds[] = {
      {"ui/set_music", &VoiceService::bMusicAble, &VoiceService::nMusic, &VoiceService::setMusicAble,
       &VoiceService::setMusicVolume},
      {"ui/set_effects", &VoiceService::bSoundAble, &VoiceService::nSound, &VoiceService::setSoundAble,
       &VoiceService::setEffectsVolume},
      {"ui/set_voice", &VoiceService::bMediaAble, &VoiceService::nMedia, &VoiceService::setMediaAble,
       &VoiceService::setMediaVolume},
  };
  size = area;
  double pitch = area.h / 4, y = area.h - pitch / 2;
  addLanguages(y);
  int tag = MusicSwitch;
  for (auto& sound : Sounds) {
    add<Sprite>(at(area.w / 2, y - pitch / 2), "ui/line", Size{area.w, 2});
    addSound(y -= pitch, sound, tag);
    tag += 2;
  }
}

void OptionRows::addLanguages(double y) {
  add<Sprite>(at(0, y, Left), "ui/set_language");
  auto refresh = [this] {
    for (int tag : {Dialect, Mandarin}) static_cast<Language*>(child(tag))->refresh();
  };
  add<Language>(at(Controls, y, Left).tagged(Dialect), "方言", VoiceService::Dialect, refresh);
  add<Language>(at(Controls + 220, y, Left).tagged(Mandarin), "普通话", VoiceService::Mandarin, refresh);
  refresh();
}

void OptionRows::addSound(double y, const Sound& sound, int tag) {
  add<Sprite>(at(0, y, Left), sound.caption);
  double from = Controls + 210, to = size.w - 70;
  add<Label>(at(from - 52, y), "低", 24, CaptionInk);
  auto& slider = add<Slider>(at(from, y, Left).tagged(tag + 1), "ui/slider_frame", "ui/slider_fill", "ui/slider_thumb",
                             [&sound](int value) { (VoiceControl.*sound.setValue)(value); });
  slider.size = {to - from, slider.height()};
  slider.value = VoiceControl.*sound.value;
  add<Label>(at(to + 52, y), "高", 24, CaptionInk);

  auto follow = [&slider](bool on) {
    slider.enabled = on;
    slider.fill = on ? "ui/slider_fill" : "ui/slider_fill_off";
  };
  add<CheckBox>(at(Controls, y, Left).tagged(tag), "ui/switch_off", "ui/switch_on", [=, &sound](bool on) {
    (VoiceControl.*sound.setAble)(on);
    follow(on);
  }).on = VoiceControl.*sound.able;
  follow(VoiceControl.*sound.able);
}
