/*
 * Holds the choices for a new table in config_, custom_ and cell_, and builds the sections from
 * them each time they are asked for. The constructor fits the wanted values to the record for the
 * wanted number of players; choose and enter change them afterwards. The sections handed out are
 * copies, so a change finds its way back by the section's kind and number. After construction and
 * after each choose, the game's rules adjust the options. getConfigResult asks those rules for an
 * objection before it merges the three parts.
 */
#include "plaza/battle/CreateForm.h"

#include <algorithm>
#include <span>

#include "client/Profile.h"
#include "plaza/user/BattleRecordItem.h"

using Group = OptionGroup;
// Places of a record after the third are ignored, so a saved choice that matches only a later one
// falls back to a default.
static constexpr std::size_t EntriesShown = 3;

CreateForm::CreateForm(std::vector<tagCreateOptionItem> records, const BattleOptionSpecial* special,
                       const BattleRecordConfig& start, const BattleFrame& frame)
    : m_Config(std::move(records)), inClub_(frame.isTeaHouse()) {
  if (auto* club = frame.getCurTeaHouse()) clubRule_ = club->GroupBattleRule;
  auto wish = start.value_or(tagCreateConfig());
  // The last record with the wanted number of players wins; if none has it, the first record stays
  // current.
  for (std::size_t i = 0; i < m_Config.size(); ++i)
    if (m_Config[i].wPlayerCount == wish.wPlayerCount) current_ = i;
  // record() depends on current_, so the search above must come before everything that follows.
  config_.wKindID = record().wKindID;
  config_.wPlayerCount = record().wPlayerCount;
  takePayer(wish.wPayType);
  // Without earlier choices no wish is passed, so a default-constructed config cannot pass for one
  // and the station's default decides.
  takeCurrency(start ? std::optional(wish.cbCurrencyKind) : std::nullopt);
  takeSettlement(wish.wPlayCount, wish.dwPlayTime);

  cell_ = {Group::TYPE_CELL, "游戏底分", df::OPTION_TYPE_INPUT, {}, record().lMinBaseScore, record().lMaxBaseScore};
  // With equal limits there is nothing to enter: the cell is hidden, but its value still goes into
  // the result.
  cell_.visible = cell_.min != cell_.max;
  start ? cell_.restore(wish.lBaseScore) : cell_.reset();

  for (std::size_t i = 0; special && i < std::min(special->config.size(), wish.cbGameOption.size()); ++i) {
    auto& option = custom_.emplace_back(Group::of(special->config[i], config_.wKindID));
    // The place in custom_, by which choose and enter find the original of a copied section.
    option.number = i;
    i < wish.cbOptionCount ? option.restore(wish.cbGameOption[i]) : option.reset();
  }
  // The defaults overwrite the options just restored, so they apply to a fresh form only. apply()
  // comes last because what it shows depends on the final values.
  if (!start) rules().setDefaults();
  rules().apply();
}

// ---- Each takes the wanted value if the record offers it, else a default

void CreateForm::takePayer(uint16_t wish) {
  auto offered = record().wSuportPayType;
  // Sharing is taken if the owner cannot pay, or if it is both wanted and offered. Any other wish
  // ends with the owner. A club's rule replaces the outcome without a check against the record.
  bool shared = !(offered & df::PAY_TYPE_OWNER) || (wish == df::PAY_TYPE_USER && offered & df::PAY_TYPE_USER);
  config_.wPayType = clubRule_ ? clubRule_->cbPayType : uint8_t(shared ? df::PAY_TYPE_USER : df::PAY_TYPE_OWNER);
}

void CreateForm::takeCurrency(std::optional<uint8_t> wish) {
  bool cards = record().wOptionMask & df::OPTION_MASK_ROOMCARD, diamonds = record().wOptionMask & df::OPTION_MASK_INGOT;
  // On the main station diamonds are the default where the record offers them, elsewhere room
  // cards are. If the record offers neither, this gives cards on the main station and diamonds
  // elsewhere. A wish below counts only if it is offered.
  bool inCards = appdf.STATION_ID == MainStation ? !diamonds : cards;
  if (wish == df::CURRENCY_KIND_ROOMCARD && cards) inCards = true;
  if (wish == df::CURRENCY_KIND_INGOT && diamonds) inCards = false;
  config_.cbCurrencyKind =
      clubRule_ ? clubRule_->cbCurrencyKind : uint8_t(inCards ? df::CURRENCY_KIND_ROOMCARD : df::CURRENCY_KIND_INGOT);
}

void CreateForm::takeSettlement(int64_t hands, int64_t seconds) {
  auto counts = entries(df::SETTLE_KIND_COUNT), times = entries(df::SETTLE_KIND_TIME);
  // entries() never returns an amount of zero for its own kind, so a zero here matches nothing and
  // means "no wish".
  auto count = std::ranges::find(counts, hands, &CreateChoice::wPlayCount);
  auto time = std::ranges::find(times, seconds, &CreateChoice::dwPlayTime);
  if (count == counts.end() && time == times.end()) {
    count = counts.begin();
    if (times.size() > 1) time = times.begin();  // a single time has no section, and is selected only when it was saved
  }
  config_.wPlayCount = count != counts.end() ? count->wPlayCount : 0;
  // Hands win over time, so at most one of the two is non-zero, and the settle kind follows from
  // that. For example (0, 0), with 8 and 16 hands on offer, gives 8 hands and no time.
  config_.dwPlayTime = !config_.wPlayCount && time != times.end() ? time->dwPlayTime : 0;
  config_.cbSettleKind = config_.wPlayCount   ? df::SETTLE_KIND_COUNT
                         : config_.dwPlayTime ? df::SETTLE_KIND_TIME
                                              : df::SETTLE_KIND_NONE;
}

std::vector<CreateChoice> CreateForm::entries(df::SettleKind kind) const {
  bool byHands = kind == df::SETTLE_KIND_COUNT;
  std::vector<CreateChoice> used;
  // A kind that the record's mask does not allow has no entries, even if amounts are filled in. An
  // entry with both amounts non-zero appears under both kinds.
  if (!(record().wOptionMask & (byHands ? df::OPTION_MASK_COUNT : df::OPTION_MASK_TIME))) return used;
  for (auto& entry : std::span(record().choices).first(EntriesShown))
    if (byHands ? entry.wPlayCount : entry.dwPlayTime) used.push_back(entry);
  return used;
}

// ---- Sections

static Group choice(Group::Section section, const char* name, std::vector<Group::Item> items, int64_t taken) {
  // Only the first item with the value is marked. If none has it, nothing is taken, and price()
  // then finds nothing to add.
  auto found = std::ranges::find(items, taken, &Group::Item::value);
  if (found != items.end()) found->taken = true;
  return {.section = section, .name = name, .items = std::move(items)};
}

Group CreateForm::createUserCountConfig() const {
  if (m_Config.size() < 2) return {};
  Group group{Group::TYPE_USERCOUNT, "人数"};
  // The taken record is recognised by its address, not by its count. The items must keep the order
  // of m_Config, because onUserCoutChange uses the item's place as the record's index.
  for (auto& one : m_Config)
    group.items.push_back({std::to_string(one.wPlayerCount) + "人", one.wPlayerCount, &one == &record()});
  return group;
}

Group CreateForm::createPayerConfig() const {
  constexpr int Both = df::PAY_TYPE_OWNER | df::PAY_TYPE_USER;
  if (inClub_ || (record().wSuportPayType & Both) != Both) return {};
  return choice(Group::TYPE_PAY, "支付房费", {{"房主支付", df::PAY_TYPE_OWNER}, {"AA支付", df::PAY_TYPE_USER}}, config_.wPayType);
}

// For these kinds the currency section stays away even if the record supports both; 76 and 82 show
// it on station 2004 only.
static bool hasFixedCurrency(int kind) {
  return kind == 55 || kind == 81 || kind == 101 || kind == 110 || ((kind == 76 || kind == 82) && appdf.STATION_ID != 2004);
}

Group CreateForm::createCurrencyConfig() const {
  constexpr int Both = df::OPTION_MASK_ROOMCARD | df::OPTION_MASK_INGOT;
  if (inClub_ || (record().wOptionMask & Both) != Both || hasFixedCurrency(config_.wKindID)) return {};
  return choice(Group::TYPE_CURRENCY, "支付类型", {{"房卡", df::CURRENCY_KIND_ROOMCARD}, {"钻石", df::CURRENCY_KIND_INGOT}},
                config_.cbCurrencyKind);
}

Group CreateForm::settlementSection(df::SettleKind kind) const {
  bool byHands = kind == df::SETTLE_KIND_COUNT, owner = config_.wPayType == df::PAY_TYPE_OWNER;
  std::vector<Group::Item> items;
  // Prices are read for the current payer each time, so a change of payer needs no further update.
  for (auto& entry : entries(kind))
    items.push_back({.name = settleText(kind, entry.dwPlayTime, entry.wPlayCount),
                     .value = byHands ? entry.wPlayCount : entry.dwPlayTime,
                     .price = owner ? entry.lConsumeIngot_Owner : entry.lConsumeIngot,
                     .card = owner ? entry.lRoomCard_Owner : entry.lRoomCard});
  if (byHands) return choice(Group::TYPE_COUNT, "局数结算", std::move(items), config_.wPlayCount);
  return items.size() < 2 ? Group() : choice(Group::TYPE_TIME, "时间结算", std::move(items), config_.dwPlayTime);
}

std::vector<Group> CreateForm::sections() const {
  std::vector<Group> all{createUserCountConfig(), createPayerConfig(), createCurrencyConfig()};
  all.insert(all.end(), custom_.begin(), custom_.end());
  all.insert(all.end(), {settlementSection(df::SETTLE_KIND_COUNT), settlementSection(df::SETTLE_KIND_TIME), cell_});
  // Drops the empty groups that the create methods return. A number never has items, so only its
  // visible flag decides.
  std::erase_if(all, [](auto& group) { return !group.visible || (group.items.empty() && group.type != df::OPTION_TYPE_INPUT); });
  return all;
}

// ---- Changes

void CreateForm::choose(const Group& section, std::size_t item) {
  auto value = section.items[item].value;
  switch (section.section) {
    case Group::TYPE_USERCOUNT:
      onUserCoutChange(item);
      break;
    case Group::TYPE_PAY:
      takePayer(uint16_t(value));
      break;
    case Group::TYPE_CURRENCY:
      takeCurrency(uint8_t(value));
      break;
    case Group::TYPE_COUNT:
      // The zero for the other kind is what switches it off: choosing 1800 seconds calls (0,
      // 1800), which matches a time and leaves the hands at 0.
      takeSettlement(value, 0);
      break;
    case Group::TYPE_TIME:
      takeSettlement(0, value);
      break;
    case Group::TYPE_OTHER:
      // section may be a copy from sections(), so the form's own option has to be changed instead.
      custom_[section.number].touch(item);
      break;
    case Group::TYPE_CELL:
      break;
  }
  rules().apply();
}

void CreateForm::enter(const Group& section, int64_t number) {
  auto& group = section.section == Group::TYPE_CELL ? cell_ : custom_[section.number];
  // The number is clamped at once. apply() is not needed, since those rules look at taken items
  // and the player count, not at numbers.
  group.value = group.limited(number);
}

void CreateForm::onUserCoutChange(std::size_t index) {
  current_ = index;
  config_.wPlayerCount = record().wPlayerCount;
  takePayer(df::PAY_TYPE_OWNER);
  // Needs the new current_, because createCurrencyConfig reads the new record. Where there is no
  // choice the present currency is kept if still offered; otherwise room cards are wanted.
  takeCurrency(createCurrencyConfig().items.empty() ? config_.cbCurrencyKind : uint8_t(df::CURRENCY_KIND_ROOMCARD));
  takeSettlement(0, 0);
  cell_.value = record().lMinBaseScore;
  for (auto& option : custom_) option.reset();
  // Must follow the resets, which would undo the preselection made here. choose() calls apply()
  // afterwards.
  rules().onPlayerCountChange();
}

// ---- Price and result

CreateForm::Price CreateForm::price() const {
  Price price;
  if (record().lMinBaseScore && record().lMinBaseScore == record().lMaxBaseScore) price.lBaseScore = record().lMinBaseScore;
  bool inCards = config_.cbCurrencyKind == df::CURRENCY_KIND_ROOMCARD;
  // Only the sum of the chosen currency is ever filled; the other stays empty and so is not shown.
  auto& sum = inCards ? price.lRoomCard : price.lDiamond;
  auto add = [&](const Group& group) {  // unsigned: a description may name any price, and the sum must not overflow
    if (auto* item = group.taken()) sum = int64_t(uint64_t(sum.value_or(0)) + uint64_t(inCards ? item->card : item->price));
  };
  // Without a settle kind this looks at the times, where no entry matches 0, so nothing is added.
  add(settlementSection(df::SettleKind(config_.cbSettleKind)));
  for (auto& option : custom_)
    if (option.type == df::OPTION_TYPE_SINGLE) add(option);
  return price;
}

std::variant<tagCreateConfig, std::string> CreateForm::getConfigResult() {
  // The rules come first, so their text is returned even if the base score would be refused as
  // well.
  if (auto objection = rules().objection()) return *objection;
  if (cell_.visible) {
    auto least = record().lMinBaseScore, most = record().lMaxBaseScore;
    cell_.value = cell_.limited(cell_.value);
    // The cell clamps to the limits that the form began with, while this test uses the current
    // record, which may differ after a change of player count.
    if (cell_.value < least || cell_.value > most)
      return "请输入" + std::to_string(least) + "-" + std::to_string(most) + "范围内的底分";
  }
  auto result = config_;
  result.lBaseScore = cell_.value;
  // Hidden options are passed on too, in the order of custom_, since the constructor reads saved
  // options back by place.
  for (auto& option : custom_) result.addOption(uint8_t(option.value));
  return result;
}
