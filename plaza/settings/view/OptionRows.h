// The player's sound settings, row by row. A change applies and is saved at once.
#pragma once
#include "floor/stage/Node.h"

class OptionRows : public Node {
 public:
  enum { Dialect = 1, Mandarin, MusicSwitch, MusicSlider, EffectsSwitch, EffectsSlider, VoiceSwitch, VoiceSlider };  // tags
  explicit OptionRows(Size);

 private:
  struct Language;
  struct Sound;
  void addLanguages(double y);
  void addSound(double y, const Sound&, int tag);
};
