// On the web: the reward for the day's share, and the page to which an invitation leads.
#include "floor/stage/Calendar.h"
#include "practice/PracticeServers.h"

namespace {

constexpr int64_t Reward = 2000;

struct Shares {
  static constexpr char Name[] = "shares";
  std::map<uint32_t, uint32_t> rewarded;  // when each player was last
  void keep(auto& io) { io("rewarded", rewarded); }
};

HttpAnswer SharePresent(World& world, const HttpRequest& request, Account& player) {
  if (!Web::isSigned(request, {"machineid", "password", "privatekey", "servertime", "userid"})) return Web::no(BadSignature);
  auto& last = world.get<Shares>().rewarded[player.dwUserID];
  if (last >= startOfDay(World::now())) return Web::no("今天的分享奖励已经领过了，明天再来吧！");
  last = World::now();
  player.lUserScore += Reward;
  world.save();
  return Web::yes(Value::Map{{"Score", player.lUserScore}, {"Ingot", player.lUserIngot}, {"RoomCard", player.lUserRoomCard}},
                  "分享成功，获得" + std::to_string(Reward) + "金币！");
}

HttpAnswer invitationPage(const HttpRequest& request) {
  return {.body = "<h1>朋友邀您入座</h1><p>打开青岚棋舟苑，加入房间 " + std::to_string(request.number("roomid")) + "。</p>"};
}

void openShareDesk(PracticeServers& servers) {
  servers.web.onPlayer("SharePresent",
                       [&world = servers.world](auto& request, Account& player) { return SharePresent(world, request, player); });
  servers.web.on("WXShareN.aspx", invitationPage);
}

const bool known = Desks<PracticeServers>::add(openShareDesk);

}  // namespace
