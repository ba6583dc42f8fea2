/*
 * Builds the shared decorations of the match screens from sprites and label rows: a title plate,
 * scenery, recoloured digits and a fee plate. The pieces lay themselves out once, when they are
 * made, and have no update path.
 */
#include "plaza/match/view/MatchLook.h"

#include "client/GameListInfo.h"
#include "client/Text.h"
#include "plaza/kit/Tints.h"
#include "plaza/match/MatchTexts.h"

MatchTitle::MatchTitle(uint16_t kind, const std::string& name) : Sprite("ui/match_title") {
  pos = {667, 698};
  auto& line = add<LabelRow>(at(middle() + Point{0, 2}), 14);
  line.put<Sprite>(GameListInfo.getlogoPath(kind)).scale = {.8, .8};
  line.label(cutToWidth(name, 280, 30), 30, LightText).strong();
}

void addDragonBoats(Node& lake) {
  lake.add<Sprite>(at(200, 200), "ui/match_boat");
  lake.add<Sprite>(at(1200, 258), "ui/match_boat").scale = {-.6, .6};
}

BigNumber::BigNumber(std::string digits, Colour ink, double times)
    : CImageText({"ui/match_num_", "0123456789:/-yr"}, std::move(digits), ink) {
  scale = {times, times};
}

FeePlate::FeePlate(int64_t amount, uint8_t feeType) : Sprite("ui/slice_dark", Size{}, PlateCaps) {
  auto& line = add<LabelRow>(at(0, 0));
  line.tint = Tint::ofFee(feeType);
  // An amount of 0 takes a fixed word picture and no digits. A real fee takes the word for its
  // type, which may be empty, and then the digits stand alone.
  auto word = amount ? feeWord("matchwait_text_revive_", feeType) : "matchwait_text_revive_5";
  if (amount) line.put<CImageText>(RES_MATCH_NUM, std::to_string(amount));
  if (!word.empty()) line.put<Sprite>(word);
  // The row's width is known only after it is filled, so the plate is sized last, with 25 units to
  // spare at either end.
  size = {line.width() + 50, 73};
  line.pos = middle() + Point{0, 2};
}
