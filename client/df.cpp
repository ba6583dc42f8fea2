#include "client/df.h"

#include <algorithm>
#include <iterator>

#include "floor/base/Chance.h"
#include "wire/Wire.h"

namespace df {

std::string CHAT_WORD_CODE(int phrase) { return "#" + std::to_string(phrase); }
std::string CHAT_IMAGE(int emoticon) { return "#-" + std::to_string(emoticon); }
std::string CHAT_IMAGE_PATH(int emoticon) { return "plaza/res/newchat/chat_img_" + std::to_string(emoticon) + ".png"; }

std::optional<QuickChat> quickChat(const std::string& code) {
  for (int i = 0; i < int(CHAT_WORD.size()); i++)
    if (code == CHAT_WORD_CODE(i)) return QuickChat{CHAT_WORD[std::size_t(i)], ""};
  for (int i = 1; i <= CHAT_IMAGES; i++)
    if (code == CHAT_IMAGE(i)) return QuickChat{"", CHAT_IMAGE_PATH(i)};
  return std::nullopt;
}

std::string readScoreString(wiring::Reader& message) {
  int64_t score = 0;
  message(score);
  return std::to_string(score);
}

std::string getLevelDescribe(int64_t score) {
  static constexpr int64_t LV_SCORE[] = {2000,    4000,    8000,    20000,    40000,    80000,     150000,    300000,    500000,
                                         1000000, 2000000, 5000000, 10000000, 50000000, 100000000, 500000000, 1000000000};
  static constexpr const char* LV_DESC[] = {"务农",   "佃户", "雇工", "作坊主", "农场主", "地主",
                                            "大地主", "财主", "富翁", "大富翁", "小财神", "大财神",
                                            "赌棍",   "赌侠", "赌王", "赌圣",   "赌神",   "职业赌神"};
  static_assert(std::size(LV_DESC) == std::size(LV_SCORE) + 1);
  return LV_DESC[std::upper_bound(std::begin(LV_SCORE), std::end(LV_SCORE), score) - LV_SCORE];
}

int getMemberLv(int order) { return order == 0 ? 1 : order < 0 || order > 14 ? 5 : order <= 8 ? 2 : order <= 11 ? 3 : 4; }

std::string getMemberDescribe(int order) {
  static constexpr const char* MEMBER_DESC[] = {"普通玩家", "蓝钻会员", "黄钻会员", "铂钻会员", "红钻会员"};
  return MEMBER_DESC[getMemberLv(order) - 1];
}

int getExperienceLevel(int64_t experience) {
  if (experience <= 0) return 0;
  int64_t level = 1;
  while (level < 59 && experience >= 5 * level * (level + 1) * (level + 2)) level++;
  return int(level);
}

std::string getExpImgDescribe(int64_t experience, int maxCount) {
  std::string badges;
  int level = getExperienceLevel(experience);
  for (auto [worth, badge] : {std::pair{10, '3'}, {5, '2'}, {1, '1'}})
    for (; level >= worth && int(badges.size()) < maxCount; level -= worth) badges += badge;
  return badges.empty() ? "1" : badges;
}

std::string anyOf(const std::vector<std::string>& pictures, const std::string& otherwise) {
  return pictures.empty() ? otherwise : pictures[std::size_t(roll(0, int(pictures.size()) - 1))];
}

}  // namespace df
