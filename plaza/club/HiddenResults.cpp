/*
 * Keeps the hidden record IDs of one club, grouped by range and then by the hour of hiding. The
 * constructor loads the saved groups, and hide() and showAll() write the whole list back at once.
 * The remembered range has its own file, shared by all clubs.
 */
#include "plaza/club/HiddenResults.h"

#include <algorithm>

#include "floor/stage/Calendar.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "plaza/user/ServerManage.h"

static std::string hourKey(double secondsAgo) { return Date::at(Stage::the().wall() - secondsAgo).text("%Y%-m%-d%-H"); }
static std::string rangeFile() { return writable("CActualTimeInfo_SelectIndex.plist"); }

// The hour keys are fixed here, so an object keeps using them for as long as it lives.
HiddenResults::HiddenResults(uint32_t group) : group_(group), hours_{hourKey(0), hourKey(3600)} {
  Value::List saved = ServerManage.GetRecordHideScore(group)["data"].list();
  // A saved list that is short or empty is filled up, so that ranges 0 to 2 can be indexed.
  saved.resize(Ranges);
  // Only these two hours are copied, which is how older entries are forgotten; they leave the
  // storage with the next save().
  for (auto& range : saved)
    ranges_.emplace_back(Value::Map{{hours_[0], range[hours_[0]].entries()}, {hours_[1], range[hours_[1]].entries()}});
}

bool HiddenResults::hides(int range, const std::string& RecordID) const {
  return std::ranges::any_of(hours_, [&](auto& hour) { return ranges_[std::size_t(range)][hour][RecordID].yes(); });
}

void HiddenResults::hide(int range, const std::string& RecordID) {
  ranges_[std::size_t(range)].at(hours_[0]).at(RecordID) = true;
  save();
}

void HiddenResults::showAll(int range) {
  for (auto& hour : hours_) ranges_[std::size_t(range)].at(hour) = Value::Map();
  save();
}

void HiddenResults::save() const { ServerManage.SaveRecordHideScore(group_, ranges_); }

int HiddenResults::rememberedRange() {
  int64_t range = Value::load(rangeFile())["index"].number();
  // The range is checked before the cast to int, and an index outside 0 to 2 becomes 0.
  return range >= 0 && range < Ranges ? int(range) : 0;
}

void HiddenResults::rememberRange(int range) { Value(Value::Map{{"index", range}}).save(rangeFile()); }
