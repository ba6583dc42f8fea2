#include "plaza/benefit/Lottery.h"

#include <algorithm>

#include "plaza/user/GlobalUserItem.h"

using std::to_string;

namespace benefit {

static constexpr struct {
  int index;
  const char *name, *measure;
} ITEM_NAME[] = {{10, "100话费", "个"}, {11, "小米手机", "个"}, {12, "iPhone 7", "台"}};

Prize Prize::read(const Value& entry) {
  Prize prize;
  entry["ItemIndex"].into(prize.index);
  entry["ItemType"].into(prize.type);
  entry["ItemCount"].into(prize.count);
  entry["ItemMCount"].into(prize.memberCount);
  entry["MemberOrder"].into(prize.memberOrder);
  entry["MemberDay"].into(prize.memberDays);
  return prize;
}

std::string Prize::name() const {
  for (auto& item : ITEM_NAME)
    if (item.index == index) return item.name;
  return {};
}

std::string Prize::counted() const {
  for (auto& item : ITEM_NAME)
    if (item.index == index) return to_string(count) + item.measure;
  return {};
}

static std::string coinPicture(int64_t coins) {
  return "Benefit/luckyroll_0_" + to_string(coins <= 10000 ? 0 : coins <= 20000 ? 1 : coins <= 100000 ? 2 : 3);
}

std::string Prize::wheelPicture() const {
  if (type == Coins) return coinPicture(count);
  if (type == Physical ? name().empty() : type < Coins || type > Medals) return AnyPrize;  // only named goods have a picture
  return "Benefit/luckyroll_" + to_string(type == Physical ? index : type) + "_0";
}

std::string Prize::dayPicture() const { return type == Diamonds || type == RoomCards ? wheelPicture() : coinPicture(count); }

static const char* memberName(int order) { return order == 9 ? "黄钻" : order == 12 ? "铂钻" : order == 15 ? "红钻" : "蓝钻"; }

std::string Prize::announcement() const {
  static constexpr const char* Units[] = {"金币", "钻石", "房卡", "奖牌"};
  auto what = to_string(count) + (type >= Coins && type <= Medals ? Units[type] : "");
  if (type == Physical && !name().empty()) what = counted() + name();
  if (memberOrder) what += "和" + to_string(memberDays) + "天" + memberName(memberOrder) + "会员";
  return "恭喜！您获得了" + what + "。";
}

Spins Spins::read(const Value& info, bool member) {
  auto count = [&](const char* key) { return int64_t(int32_t(info[key].number())); };  // narrowed, so that no sum overflows
  return {.all = count("FreeCount") + (member ? count("MAppendCount") : 0) + count("GameCount"),
          .already = count("AlreadyCount"),
          .left = std::max<int64_t>(count("AllowCount"), 0),
          .minutesPlayed = count("PlayTimeCount") / 60};
}

int turnTo(int position, int offCentre) { return 5 * 360 + SlotAngle * (Slots + 1 - position) + offCentre; }

std::string checkInText(int64_t coins, int64_t diamonds) {
  std::string text = "签到成功！恭喜您获得";
  if (coins >= 0 && diamonds <= 0) text += to_string(coins) + "金币！";
  if (diamonds >= 0 && coins <= 0) text += to_string(diamonds) + "钻石！";
  if (coins > 0 && diamonds > 0) text += to_string(coins) + "金币和" + to_string(diamonds) + "钻石！";
  return text;
}

void takeWealth(const Value& answer) {
  auto takeBoth = [&](const char* firstKey, Wealth first, const char* secondKey, Wealth second) {
    auto one = readBalance(answer[firstKey]), other = readBalance(answer[secondKey]);
    if (!one || !other) return;
    GlobalUserItem.setWealth(first, *one);
    GlobalUserItem.setWealth(second, *other);
  };
  takeBoth("Score", Wealth::Coins, "Ingot", Wealth::Diamonds);
  takeBoth("RoomCard", Wealth::RoomCards, "UserMedal", Wealth::Medals);
}

}  // namespace benefit
