// On the web: a player's own picture and real name.
#include <algorithm>

#include "practice/PracticeServers.h"

namespace {

HttpAnswer GetUserCertify(const HttpRequest&, Account& account) {
  return Web::yes(Value::Map{{"Certify", account.szPassportID.empty() ? 0 : 1},
                             {"PassportID", account.szPassportID},
                             {"Compellation", account.szCompellation}});
}

HttpAnswer UserCertify(World& world, const HttpRequest& request, Account& account) {
  if (!account.szPassportID.empty()) return Web::no("您已完成实名认证！");
  if (request["passportid"].size() != 18 || request["compellation"].empty()) return Web::no("请填写真实的姓名和证件号码！");
  // The world is saved in the clear, so only the ends of the number and the name's first character are kept.
  auto& name = request["compellation"];
  auto second = std::find_if(name.begin() + 1, name.end(), [](char byte) { return (byte & 0xC0) != 0x80; });
  account.szPassportID = std::string(request["passportid"]).replace(4, 10, 10, '*');
  account.szCompellation = std::string(name.begin(), second) + "**";
  world.save();
  return Web::yes({}, "实名认证成功！");
}

void openIdentityDesk(PracticeServers& servers) {
  auto& web = servers.web;
  auto& world = servers.world;
  web.on("CustomFace.aspx", [&web](const HttpRequest& request) {  // every picture of a player's own is one of nine heads here
    auto head = std::to_string(1 + uint32_t(request.number("customid")) % 9);
    return HttpAnswer{200, "text/plain", "http://" + web.host() + "/heads/" + head + ".png"};
  });
  web.onPlayer("UploadWxFace", [&world](const HttpRequest&, Account& account) {
    ++account.dwCustomID;
    world.save();
    return Web::yes(Value::Map{{"CustomID", account.dwCustomID}});
  });
  web.onPlayer("GetUserCertify", GetUserCertify);
  web.onPlayer("UserCertify",
               [&world](const HttpRequest& request, Account& account) { return UserCertify(world, request, account); });
}

const bool known = Desks<PracticeServers>::add(openIdentityDesk);

}  // namespace
