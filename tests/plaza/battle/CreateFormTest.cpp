/*
 * Drives the form in which a player chooses the rules of a new room, without any page around it.
 * Each test prepares the server's option records, a game's special options and perhaps an earlier
 * choice or a club, then opens the form and taps items by name. The sections are flattened into
 * one line of text for comparison, while getConfigResult gives either the configuration to send or
 * a sentence saying why it is refused. Opening reads the prepared fields, so they have to be set
 * before it.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "plaza/battle/CreateEntries.h"
#include "plaza/user/ServerManage.h"
#include "tests/support/BattleSamples.h"
#include "tests/support/TestFolder.h"

namespace {

constexpr int Single = df::OPTION_TYPE_SINGLE, Multiple = df::OPTION_TYPE_MULTIPLE;

// The fixture is itself the frame that the form asks about clubs, and the optional club decides
// whether it answers as one. The form receives the address of special, which therefore lives here
// beside it.
struct CreateFormTest : testing::Test, BattleFrame {
  std::vector<tagCreateOptionItem> records{sampleOptions()};
  BattleOptionSpecial special;
  BattleRecordConfig start;
  std::optional<tagIMGroupItem> club;
  std::optional<CreateForm> form;

  CreateFormTest() { appdf.STATION_ID = 2000; }
  void onNCreateTable(const tagCreateConfig&, uint32_t) override {}
  bool isTeaHouse() const override { return club.has_value(); }
  const tagIMGroupItem* getCurTeaHouse() const override { return club ? &*club : nullptr; }

  std::string open() {
    form.emplace(records, &special, start, *this);
    return shown();
  }
  // An item that is hidden gives "-", one that is taken gives its name, and one that is merely
  // offered gives nothing. So "胡牌(--不可吃胡)" has two hidden items and one taken, with any untaken
  // ones unseen.
  std::string shown() const {  // each section with what is taken in it
    std::string text;
    for (auto& section : form->sections()) {
      text += section.name + "(" + (section.type == df::OPTION_TYPE_INPUT ? std::to_string(section.value) : "");
      for (auto& item : section.items) text += !item.visible ? "-" : item.taken ? item.name : "";
      text += ")";
    }
    return text;
  }
  bool shows(std::string_view part) const { return shown().find(part) != std::string::npos; }
  // The first item of that name wins, so names within one form should differ. It returns straight
  // after the choice, because choosing can change the very sections the loop walks through.
  void tap(std::string_view name) {
    for (auto& section : form->sections())
      for (std::size_t i = 0; i < section.items.size(); ++i)
        if (section.items[i].name == name) return form->choose(section, i);
    ADD_FAILURE() << name << " is not offered";
  }
  // std::get throws if the form objects, so a test that expects a configuration cannot go on with
  // a refused one. objection() below fails the same way when the form is content.
  tagCreateConfig result() { return std::get<tagCreateConfig>(form->getConfigResult()); }
  std::string objection() { return std::get<std::string>(form->getConfigResult()); }
  std::vector<int> options() {
    auto config = result();
    return {config.options().begin(), config.options().end()};
  }
};

}  // namespace

TEST_F(CreateFormTest, StartsFromEarlierChoicesAsFarAsTheyAreOffered) {
  records = {sampleOptions(2), sampleOptions(3), sampleOptions(4)};
  // The second option is empty on purpose. It shows no section but keeps its place, so the option
  // values still line up with the server's positions.
  special.config = {sampleChoice("封顶", Single, {"甲", "乙", "丙"}),
                    {},
                    sampleChoice("玩法", Multiple, {"子", "丑", "寅"}),
                    {"底注", df::OPTION_TYPE_INPUT, 2, 9, {}}};
  // With nothing chosen earlier, a single choice takes its first item, a multiple choice none, and
  // the input starts at 2.
  EXPECT_EQ(open(), "人数(2人)支付房费(房主支付)支付类型(钻石)封顶(甲)玩法()底注(2)局数结算(4局)时间结算()游戏底分(1)");

  // Several of these values are not on offer. Option value 7 is past the three items and becomes
  // the last, index 2; the empty option's 5 becomes 0; 12 rounds give way to the 60 minutes; and
  // the base score of 50 falls back to 1.
  start = tagCreateConfig{.wPlayerCount = 4,
                          .wPlayCount = 12,
                          .dwPlayTime = 3600,
                          .lBaseScore = 50,
                          .wPayType = df::PAY_TYPE_USER,
                          .cbCurrencyKind = df::CURRENCY_KIND_ROOMCARD,
                          .cbOptionCount = 4,
                          .cbGameOption = {7, 5, 9, 6}};
  EXPECT_EQ(open(), "人数(4人)支付房费(AA支付)支付类型(房卡)封顶(丙)玩法(子)底注(6)局数结算()时间结算(60分钟)游戏底分(1)");
  // The 9 has bit 0 for 子 and bit 3, for which there is no item.
  EXPECT_EQ(options(), (std::vector{2, 0, 9, 6}));  // the bit that no item has stays until one is touched
  EXPECT_EQ(result().cbSettleKind, df::SETTLE_KIND_TIME);
  // Touching the option rebuilds its value from the items: bit 0 for 子 and bit 2 for 寅 make 5, and
  // the stray bit 3 is gone.
  tap("寅");
  // Rounds and time exclude each other. Taking 8 rounds clears the 60 minutes, and the playing
  // time must go out as 0.
  tap("8局");
  EXPECT_EQ(options(), (std::vector{2, 0, 5, 6}));
  EXPECT_EQ(std::tuple(result().cbSettleKind, result().wPlayCount, result().dwPlayTime),
            std::tuple(df::SETTLE_KIND_COUNT, 8, 0U));
}

TEST_F(CreateFormTest, WhatLeavesNoChoiceHasNoSection) {
  auto& only = records[0];
  only.wOptionMask = df::OPTION_MASK_TIME | df::OPTION_MASK_ROOMCARD;
  only.wSuportPayType = 0;
  only.choices[1] = {};
  only.lMinBaseScore = 10;
  EXPECT_EQ(open(), "");
  // The sections are gone but their values are not: payment, currency and base score still reach
  // the configuration, taken from the one possibility the record leaves.
  auto config = result();
  EXPECT_EQ(std::tuple(config.cbSettleKind, config.wPayType, config.cbCurrencyKind, config.lBaseScore),
            std::tuple(df::SETTLE_KIND_NONE, df::PAY_TYPE_USER, df::CURRENCY_KIND_ROOMCARD, 10));
  EXPECT_EQ(form->price().lBaseScore, 10);
  EXPECT_FALSE(form->price().lRoomCard);
}

// The steps build on one another, so their order matters. Owner pays 32 diamonds for 8 rounds,
// sharing makes it 12, and paying by card makes it 2 cards with no diamond price at all.
TEST_F(CreateFormTest, ThePriceIsTheEntrysPlusThatOfSingleChoices) {
  special.config = {sampleChoice("封顶", Single, {"甲", "乙"}), sampleChoice("玩法", Multiple, {"子"})};
  // Both items carry the same surcharge of 100, so that the steps can show it is added for 乙 in
  // the single choice (2 + 100 = 102) but not for 子 in the multiple one.
  special.config[0].items[1].card = special.config[1].items[0].card = 100;
  open();
  struct {
    const char* taps;
    std::optional<int64_t> cards, diamonds;
  } steps[] = {{"8局", {}, 32}, {"AA支付", {}, 12},  {"房卡", 2, {}},      {"子", 2, {}},
               {"乙", 102, {}}, {"30分钟", 101, {}}, {"房主支付", 104, {}}};
  for (auto& step : steps) {
    tap(step.taps);
    EXPECT_EQ(std::pair(form->price().lRoomCard, form->price().lDiamond), std::pair(step.cards, step.diamonds)) << step.taps;
  }
}

TEST_F(CreateFormTest, AnotherNumberOfPlayersStartsAfreshFromItsOwnRecord) {
  auto& four = records.emplace_back(sampleOptions(4));
  // With one way to pay there is nothing to choose, so that section is missing for four players,
  // yet the result still names it.
  four.wSuportPayType = df::PAY_TYPE_USER;
  four.choices[0].wPlayCount = 6;
  four.lMinBaseScore = 5, four.lMaxBaseScore = 50;
  special.config = {sampleChoice("封顶", Single, {"甲", "乙"})};
  open();
  // The tap on 4人 comes last and undoes the two before it: 乙 goes back to 甲, and 60 minutes to the
  // first number of rounds in the other record.
  for (auto* item : {"乙", "60分钟", "4人"}) tap(item);
  EXPECT_EQ(shown(), "人数(4人)支付类型(房卡)封顶(甲)局数结算(6局)时间结算()游戏底分(5)");
  EXPECT_EQ(result().wPayType, df::PAY_TYPE_USER);
  // The form keeps a value outside the range and complains just when the result is asked for: 3 is
  // below the lower bound of 5.
  form->enter(form->sections().back(), 3);
  EXPECT_EQ(objection(), "请输入5-50范围内的底分");
  form->enter(form->sections().back(), 40);
  EXPECT_EQ(result().lBaseScore, 10);
}

TEST_F(CreateFormTest, AClubDecidesWhoPaysAndInWhat) {
  club.emplace().GroupBattleRule = {df::PAY_TYPE_USER, df::CURRENCY_KIND_ROOMCARD};
  // The earlier choice holds default values, and they must not override what the club prescribes.
  // The sections for payment and currency disappear, but the price still follows the club's rule.
  start.emplace();
  EXPECT_EQ(open(), "局数结算(4局)时间结算()游戏底分(1)");
  EXPECT_EQ(result().wPayType, df::PAY_TYPE_USER);
  EXPECT_EQ(form->price().lRoomCard, 1);
}

// Game 78 drops 玩法 for two players and game 76 drops 减牌方式 for four. The earlier choice of 1 must
// be sent as 0, or the server would receive an option the player cannot see.
TEST_F(CreateFormTest, AnOptionThatMakesNoSenseForSoManyPlayersIsDropped) {
  using Case = std::tuple<uint16_t, uint16_t, std::string>;
  for (auto [kind, players, name] : {Case{78, 2, "玩法"}, Case{76, 4, "减牌方式"}}) {
    records = {sampleOptions(3, kind), sampleOptions(players, kind)};
    special.config = {sampleChoice(name.c_str(), Multiple, {"子"})};
    start = tagCreateConfig{.wPlayerCount = players, .cbOptionCount = 1, .cbGameOption = {1}};
    open();
    EXPECT_FALSE(shows(name));
    EXPECT_EQ(options(), std::vector{0});
    tap("3人");
    // Back at three players the option returns, but empty: the earlier choice is not revived.
    EXPECT_TRUE(shows(name + "()"));
  }
}

// The dependent option is missing while the first item of the ruling choice is taken, and it
// appears with the second. The names link the two, so a renamed option would lose its rule.
TEST_F(CreateFormTest, AnOptionAppearsWithAnItemOfAnother) {
  using Case = std::tuple<uint16_t, const char*, const char*, const char*, const char*>;
  for (auto [kind, ruling, first, second, name] :
       {Case{20, "嘴子选择", "常用", "其他", "选择嘴子"}, Case{116, "游戏玩法", "多人场", "经典场", "百变"}}) {
    records = {sampleOptions(4, kind)};
    special.config = {sampleChoice(ruling, Single, {first, second}), sampleChoice(name, Multiple, {"子"})};
    open();
    EXPECT_FALSE(shows(name));
    tap(second);
    EXPECT_TRUE(shows(name));
  }
}

TEST_F(CreateFormTest, OptionsFollowTheItemsTheyDependOn) {
  records = {sampleOptions(4, 99)};
  // Two kinds of dependence meet here: items that hide inside a section, and the whole section 马数,
  // which needs 买 to be taken.
  special.config = {sampleChoice("玩法", Multiple, {"抢杠胡"}),
                    sampleChoice("胡牌", Multiple, {"自摸翻倍", "鸡平胡只可自摸", "别的", "不可吃胡"}),
                    sampleChoice("承包", Multiple, {"抢杠胡承包", "杠爆"}), sampleChoice("买马", Single, {"不买马", "买"}),
                    sampleChoice("马数", Single, {"二", "四"})};
  open();
  // 局数 following directly on 买马 proves that 马数 is absent. 抢杠胡 and 不可吃胡 are already taken at the
  // start, so the taps below switch them off.
  EXPECT_TRUE(shows("玩法(抢杠胡)胡牌(--不可吃胡)承包(抢杠胡承包杠爆)买马(不买马)局数")) << shown();
  for (auto* item : {"抢杠胡", "不可吃胡", "买"}) tap(item);
  EXPECT_TRUE(shows("玩法()胡牌()承包(-杠爆)买马(买)马数(二)")) << shown();
  // 承包 is 2, the bit of 杠爆 alone. The item hidden when 抢杠胡 went off had been taken too, and its
  // bit must not be sent.
  EXPECT_EQ(options(), (std::vector{0, 0, 2, 1, 0}));
}

// At the first request for a result two rules are broken, too few suits and two special cards of
// one added suit. The number of suits is reported first, and the second complaint appears once
// that is mended.
TEST_F(CreateFormTest, SixPlayersNeedTwoMoreSuits) {
  records = {sampleOptions(6, 116)};
  special.config = {sampleChoice("增加花色", Multiple, {"黑桃", "红桃"}), sampleChoice("苍蝇玩法", Multiple, {"黑桃10", "黑桃A"}),
                    sampleChoice("特殊玩法", Multiple, {"甲", "乙"})};
  open();
  for (auto* item : {"黑桃", "黑桃10", "黑桃A"}) tap(item);
  EXPECT_EQ(objection(), "6人场最少选择2个花色");
  tap("红桃");
  EXPECT_EQ(objection(), "已经添加黑桃花色，最多只能选择1种苍蝇");
  tap("黑桃A");
  // Both suits give 1 + 2 = 3 and 黑桃10 gives 1. The last value is 2 although nothing in that
  // option was tapped, since 乙 is taken from the start.
  EXPECT_EQ(options(), (std::vector{3, 1, 2}));
}

TEST_F(CreateFormTest, TheColumnHoldsGamesWithTheirLastChoicesOrAClubsPresets) {
  // Game 29 has no option records and game 30 is not shown, so neither may appear in the column. A
  // game needs both.
  GameListInfo.INFO = {{.id = 57, .show = true}, {.id = 28, .show = true}, {.id = 29, .show = true}, {.id = 30}};
  ServerManage.optionlist = {{57, records}, {28, records}, {30, records}};
  rememberConfig(
      {.wKindID = 28, .wPlayCount = 8, .cbCurrencyKind = df::CURRENCY_KIND_INGOT, .cbOptionCount = 1, .cbGameOption = {3}});
  EXPECT_EQ(ServerManage.GetRecordBattleConfig(28)["cbCurrencyKind"].number(), 1);
  // An entry is written as game, preset and index, so 57/4/1 is game 57 with preset 4 at index 1.
  // The two zeros mean that no preset is behind it.
  auto column = [this](const BattleCreateParam& param) {
    std::string text;
    for (auto& entry : createEntries(param, *this))
      text += std::to_string(entry.id) + "/" + std::to_string(entry.dwConfigID) + "/" + std::to_string(entry.configIndex) + " ";
    return text;
  };
  EXPECT_EQ(column({}), "57/0/0 28/0/0 ");
  // The entry of game 28 brings its remembered choice along, and the form opens with it: option
  // value 3 takes both items, and 8 rounds are set.
  start = createEntries({}, *this)[1].recordInfo;
  special.config = {sampleChoice("玩法", Multiple, {"子", "丑"})};
  EXPECT_EQ(open(), "支付房费(房主支付)支付类型(钻石)玩法(子丑)局数结算(8局)时间结算()游戏底分(1)");

  club.emplace().GroupBattleRule.cbPayType = df::PAY_TYPE_USER;
  EXPECT_EQ(column({}), "57/0/0 ");
  // With presets the column lists those instead of the games. Game 28 comes before 57, presets 4
  // and 7 of one game both stay, and the one for the hidden game 30 is left out without a gap in
  // the index.
  EXPECT_EQ(column({.battleConfig = {{4, {.wKindID = 57}}, {5, {.wKindID = 28}}, {6, {.wKindID = 30}}, {7, {.wKindID = 57}}}}),
            "28/5/0 57/4/1 57/7/2 ");
}
