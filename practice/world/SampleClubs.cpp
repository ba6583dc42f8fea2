/*
 * Fills a new world with computer accounts, three clubs with two table presets each, their
 * members, two applications and an invented past. The accounts come first because clubs need
 * owners and members, and the world is saved once at the end. The list of regulars doubles as the
 * mark that all this has been done.
 */
#include "practice/world/SampleClubs.h"

#include "floor/base/Chance.h"
#include "practice/world/ClubPast.h"
#include "practice/world/House.h"

static constexpr const char* Names[] = {"老船长", "云间鹤", "渔舟晚", "阿砚", "初七",     "小虎",   "阿宽",   "大橘",
                                        "茶茶",   "拾叁",   "青石板", "白露", "二两月光", "莲生",   "柳三变", "晚来风急",
                                        "采菱",   "蓑衣客", "江南好", "小荷", "松间照",   "桂花糕", "远帆",   "一苇"};
static constexpr std::size_t EachClub = 11;  // the last two regulars are in none yet

static tagCreateConfig preset(uint16_t hands, uint32_t minutes, int64_t base, std::initializer_list<uint8_t> options) {
  tagCreateConfig config{
      .wKindID = Mahjong, .wPlayerCount = cmd::PLAYER_COUNT, .wPlayCount = hands, .dwPlayTime = minutes * 60, .lBaseScore = base};
  // Zero hands selects settling by time: preset(0, 30, 5, ...) runs for 1800 seconds, preset(4, 0,
  // 1, ...) for four hands.
  config.cbSettleKind = hands ? df::SETTLE_KIND_COUNT : df::SETTLE_KIND_TIME;
  for (auto option : options) config.addOption(option);
  return config;
}

static std::vector<Account*> addRegulars(Accounts& accounts, Clubs& clubs) {
  // These pointers are held while further accounts are added, so Accounts must not move its
  // entries.
  std::vector<Account*> regulars;
  for (auto* name : Names) {
    auto& account = accounts.add("regular" + std::to_string(regulars.size()), md5(std::to_string(dice()())));  // nobody knows it
    account.szNickName = name;
    // Steps of 7 modulo 20 go through all twenty faces before one repeats: 0, 7, 14, 1, 8 and so
    // on.
    account.wFaceID = uint16_t(regulars.size() * 7 % 20);
    account.cbGender = account.wFaceID < 10 ? df::GENDER_MANKIND : df::GENDER_FEMALE;
    account.lUserIngot = 100000;
    regulars.push_back(&account);
    clubs.regulars.push_back(account.dwUserID);
  }
  return regulars;
}

Clubs& furnishedClubs(World& world) {
  auto& clubs = world.get<Clubs>();
  auto& accounts = world.get<Accounts>();
  // Checked before anything is added, since a second pass would add the same accounts and clubs
  // again.
  if (!clubs.regulars.empty()) return clubs;
  auto regulars = addRegulars(accounts, clubs);
  auto found = [&](uint32_t id, Account& owner, uint8_t payer, const char* name, const char* introduction) -> Club& {
    auto& club = clubs.add(id, owner, {payer, df::CURRENCY_KIND_INGOT, df::GROUP_BATTLE_MASK_GYKF, 0, 0, {}, name, introduction});
    club.item.GroupWealth = {2000, 0};
    clubs.appendPreset(owner, {.dwGroupID = id, .config = preset(4, 0, 1, {0, 0, 1})});
    clubs.appendPreset(owner, {.dwGroupID = id, .config = preset(0, 30, 5, {1, 3, 2})});
    return club;
  };
  // Both accounts have to exist before this runs, as the pointers are used as they come.
  auto &qinglan = *accounts.byName("qinglan"), &qizhou = *accounts.byName("qizhou");
  auto& own = found(OwnClub, qinglan, df::PAY_TYPE_OWNER, "听雨茶馆", "以牌会友，文明娱乐。每晚八点开局，欢迎新朋友入座喝茶。");
  auto& joined = found(JoinedClub, *regulars[EachClub], df::PAY_TYPE_USER, "湖心亭", "湖上风景好，随到随打，输赢一笑。");
  found(OtherClub, *regulars[0], df::PAY_TYPE_OWNER, "周末家庭局", "周末才热闹，申请即过。");
  // Regulars 0 to 10 go to the first club and 11 to 21 to the second, which regular 11 owns.
  for (std::size_t i = 0; i < 2 * EachClub; ++i) clubs.addMember(i < EachClub ? own : joined, regulars[i]->dwUserID);
  clubs.addMember(own, qizhou.dwUserID);
  for (auto* known : {&qinglan, &qizhou}) clubs.addMember(joined, known->dwUserID);
  for (std::size_t i = 2 * EachClub; i < regulars.size(); ++i) clubs.apply(*regulars[i], {.dwGroupID = OwnClub});
  for (auto* club : {&own, &joined}) world.get<ClubPast>().invent(*club);
  world.save();
  return clubs;
}
