/*
 * Lays out a fixed help text as labels, one for each entry of CONTENT. The constructor adds only
 * the rule and the notice at the foot; the text itself follows in opened().
 */
#include "plaza/club/view/CTeaHouseRule.h"

#include <array>

#include "floor/widget/Label.h"
#include "plaza/club/view/ClubStyles.h"

static constexpr std::array<std::string_view, 14> CONTENT{
    "一、创建茶馆",
    "持有钻石超过6000即可免费创建茶馆，茶馆内开设房间以钻石结算。",
    "馆名最多7个字，创建后不可修改；介绍最多50个字，可以随时修改。",
    "",
    "二、茶馆里有什么",
    "1. 馆主可以查看最近7天成员的战绩、建房数量和钻石消耗。",
    "2. 馆主可以预设玩法、开启自动开房，并审核加入申请。",
    "3. 每位成员最多同时开设一个房间，且不能自行解散。",
    "4. 茶馆解散后，馆内钻石退还馆主，馆内房间随之解散。",
    "5. 每个茶馆最多可容纳500位成员。",
    "",
    "三、加入茶馆",
    "输入茶馆ID提交申请，或打开馆主分享的链接。",
    "每位玩家最多创建10个茶馆，最多加入10个茶馆。",
};

CTeaHouseRule::CTeaHouseRule() : Dialog(clubDialog("title_teahouse_help")) {
  frame.add<Fill>(at(frame.width() / 2, 86), PaperRule, Size{980, 2});
  frame.add<Label>(at(frame.width() / 2, 58),
                   "温馨提示：请各位玩家健康游戏，休闲娱乐为主！以牌会友拓展自己的社交圈，切勿利用茶馆进行赌博等非法行为。", 18,
                   CaptionInk);
}

void CTeaHouseRule::opened() {
  for (std::size_t i = 0; i < CONTENT.size(); ++i) {
    // An empty entry ends a section, so the one after it becomes a heading. Testing i == 0 first
    // keeps the look back inside the array.
    bool heading = i == 0 || CONTENT[i - 1].empty();
    // Fourteen entries run from 572 down to 117. A fifteenth would land at 82, below the rule at
    // 86.
    auto place = at(heading ? 110 : 134, 572 - 35 * double(i), Left);
    frame.add<Label>(place, std::string(CONTENT[i]), heading ? 26 : 24, heading ? StrongInk : Ink).bold = heading;
  }
}
