// On the web: where the player is, and what is new.
#include "floor/store/Files.h"
#include "practice/Pages.h"
#include "practice/PracticeServers.h"

namespace {

HttpAnswer getstationid(const HttpRequest& request) {  // the second station lies in the north
  Value data = Value::Map{{"StationID", Value(request["latitude"]).real() > 35 ? 1000 : 2000}};
  data.at("list").add(Value::Map{{"StationName", "青岚"}, {"StationID", 2000}});
  data.at("list").add(Value::Map{{"StationName", "棋舟"}, {"StationID", "1000"}});
  return Web::yes(data);
}

HttpAnswer getaddress(const HttpRequest&) { return Web::yes(Value::Map{{"Address", "青岚市棋舟路1号"}}); }

HttpAnswer GameNotice(const Web& web, const HttpRequest& request) {
  auto& notices = web.notices;
  if (request["typeid"] == "5") return Web::yes(Value::Map{{"url", "http://" + web.host() + "/WXShareN.aspx"}});
  if (request["typeid"] == "1") return {.body = noticePage(notices)};
  if (request["typeid"] == "2") return {.body = questionPage()};
  Value data = Value::Map{{"count", notices.size()}, {"id", 7}};
  for (auto& notice : notices) data.at("info").add(notice);
  return Web::yes(data);
}

void openStationDesk(PracticeServers& servers) {
  auto& web = servers.web;
  web.on("getstationid", getstationid);
  web.on("getaddress", getaddress);
  web.on("GameNotice.aspx", [&web](const HttpRequest& request) { return GameNotice(web, request); });
  web.on("notice.jpg", [file = servers.options.media + "/practice/notice.jpg"](const HttpRequest&) {
    auto picture = readFile(file);
    return picture ? HttpAnswer{200, "image/jpeg", *picture} : Web::missing();
  });
  web.on("GameMatch.aspx", [](const HttpRequest& request) { return HttpAnswer{.body = matchPage(request["matchid"])}; });
}

const bool known = Desks<PracticeServers>::add(openStationDesk);

}  // namespace
