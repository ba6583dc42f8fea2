#include "practice/Web.h"

#include "floor/base/Log.h"
#include "floor/base/Number.h"
#include "practice/House.h"
#include "practice/Pages.h"

static HttpAnswer json(const Value& value) { return {200, "application/json; charset=utf-8", value.toJson()}; }
static HttpAnswer result(bool good, const std::string& message, Value data = {}) {
  Value whole;
  whole.at("Result") = good;
  whole.at("Message") = message;
  if (data) whole.at("Data") = std::move(data);
  return json(whole);
}
static HttpAnswer missing() { return {404, "text/plain", "nothing here"}; }

Web::Web(Misfortunes& luck, unsigned seed, Accounts& accounts, Downloads& downloads)
    : luck_(luck),
      chance_(seed),
      accounts_(accounts),
      downloads_(downloads),
      actions_{{"GetLogonServer", &Web::GetLogonServer}, {"GetLogonAgent", &Web::GetLogonAgent},
               {"getstationid", &Web::getstationid},     {"getaddress", &Web::getaddress},
               {"GameNotice.aspx", &Web::GameNotice},    {"CustomFace.aspx", &Web::CustomFace},
               {"UploadWxFace", &Web::UploadWxFace},     {"GetUserCertify", &Web::GetUserCertify},
               {"UserCertify", &Web::UserCertify},       {"GameMatch.aspx", &Web::GameMatch}},
      http_([this](const HttpRequest& request, const HttpServer::Guest& guest) { asked(request, guest); }) {}

uint16_t Web::open(uint16_t port, Addresses addresses) {
  addresses_ = addresses;
  return port_ = http_.open(port);
}

std::string Web::host() const { return std::string(Here) + ":" + std::to_string(port_); }

// An action's name, or the name of the page or file.
static std::string stepOf(const HttpRequest& request) {
  auto& action = request["action"];
  return action.empty() ? request.path.substr(request.path.rfind('/') + 1) : action;
}

void Web::asked(const HttpRequest& request, const HttpServer::Guest& guest) {
  auto step = stepOf(request);
  auto asked = luck_.question("web", step);
  if (asked == Luck::Silent) return;
  if (asked == Luck::Drop) return http_.answer(guest, {});
  auto whole = asked == Luck::Refuse ? result(false, "服务器维护中，请稍后再试。") : answer(request);
  auto bytes = whole.bytes();
  switch (luck_.message("web", step)) {
    case Luck::Cut:
      bytes.resize(bytes.size() - (whole.body.size() + 1) / 2);
      break;
    case Luck::Garbage:
      bytes = HttpAnswer{200, whole.type, anything(chance_, whole.body.size())}.bytes();
      break;
    case Luck::Twisted:
      bytes = HttpAnswer{200, whole.type, twisted(chance_, whole.body)}.bytes();
      break;
    case Luck::Noise:
      bytes = anything(chance_, 64);
      break;
    default:
      break;
  }
  if (asked != Luck::Slow) return http_.answer(guest, bytes);
  guest->clock.after(luck_.slowness, [this, who = std::weak_ptr(guest), bytes] { http_.answer(who.lock(), bytes); });
}

HttpAnswer Web::answer(const HttpRequest& request) {
  if (request.path.find("/script/") != std::string::npos || request.path.starts_with("/heads/")) return download(request);
  auto action = actions_.find(stepOf(request));
  if (action != actions_.end()) return (this->*action->second)(request);
  say("Practice", "no web page", request.path, stepOf(request));
  return request["action"].empty() ? missing() : result(false, "练习服务器没有这项服务。");
}

// ---- Addresses, versions, files

// Phones with different systems have their own folder: its name tells which package they run.
static const char* folderOf(const std::string& source) {
  return asNumber<uint32_t>(source).value_or(0) >> 24 == 0x40 ? "iOS" : "Android";
}

HttpAnswer Web::GetLogonServer(const HttpRequest& request) {
  Value data;
  auto root = "http://" + host() + "/Loader/KVGame/App/" + folderOf(request["appsource"]) + "/";
  data.at("DomainGetLogon") = Here;
  data.at("PortGetLogon") = addresses_.logon;
  data.at("WebAddress") = host();
  data.at("BasicUrl") = root;
  data.at("KernelUrl") = root + "package";
  return result(true, "", data);
}

HttpAnswer Web::GetLogonAgent(const HttpRequest&) {
  Value agent, data;
  agent.at("AgentID") = 1;
  agent.at("ServiceAddr") = HereAsNumber;
  agent.at("ServiceDomain") = Here;
  agent.at("ServicePort") = addresses_.logonAgent;
  data.at("list").add(agent);
  return result(true, "", data);
}

HttpAnswer Web::download(const HttpRequest& request) {
  static constexpr std::string_view Root = "/script/", Heads = "/heads/";
  auto name = request.path.starts_with(Heads) ? "plaza/res/Head/face_x_0" + request.path.substr(Heads.size())
                                              : request.path.substr(request.path.find(Root) + Root.size());
  if (name == "appversion.json")
    return json(downloads_.versions(request.path.find("/Android/") == std::string::npos ? "1" : "14"));
  auto content = downloads_.file(name);
  return content ? HttpAnswer{200, "application/octet-stream", *content} : missing();
}

// ---- Where the player is, what is new

HttpAnswer Web::getstationid(const HttpRequest&) {
  Value station, data;
  station.at("StationName") = "青岚";
  station.at("StationID") = 2000;
  data.at("StationID") = 2000;
  data.at("list").add(station);
  return result(true, "", data);
}

HttpAnswer Web::getaddress(const HttpRequest&) {
  Value data;
  data.at("Address") = "青岚市棋舟路1号";
  return result(true, "", data);
}

HttpAnswer Web::GameMatch(const HttpRequest& request) { return {.body = matchPage(request["matchid"])}; }

HttpAnswer Web::GameNotice(const HttpRequest& request) {
  if (request["typeid"] == "1") return {.body = noticePage(notices)};
  if (request["typeid"] == "2") return {.body = questionPage()};
  Value data;
  for (auto& notice : notices) data.at("info").add(notice);
  data.at("count") = notices.size();
  data.at("id") = 7;
  return result(true, "", data);
}

// ---- The player's own

Account* Web::known(const HttpRequest& request) {
  return accounts_.byID(asNumber<uint32_t>(request["userid"]).value_or(0), request["password"]);
}

HttpAnswer Web::CustomFace(const HttpRequest& request) {  // every picture of a player's own is one of nine heads here
  auto custom = asNumber<uint32_t>(request["customid"]).value_or(0);
  return {200, "text/plain", "http://" + host() + "/heads/" + std::to_string(1 + custom % 9) + ".png"};
}

static HttpAnswer stranger() { return result(false, "登录信息有误，请重新登录！"); }

HttpAnswer Web::UploadWxFace(const HttpRequest& request) {
  auto* account = known(request);
  if (!account) return stranger();
  Value data;
  data.at("CustomID") = ++account->dwCustomID;
  accounts_.save();
  return result(true, "", data);
}

HttpAnswer Web::GetUserCertify(const HttpRequest& request) {
  auto* account = known(request);
  if (!account) return stranger();
  Value data;
  data.at("Certify") = account->szPassportID.empty() ? 0 : 1;
  data.at("PassportID") = account->szPassportID;
  data.at("Compellation") = account->szCompellation;
  return result(true, "", data);
}

HttpAnswer Web::UserCertify(const HttpRequest& request) {
  auto* account = known(request);
  if (!account) return stranger();
  if (!account->szPassportID.empty()) return result(false, "您已完成实名认证！");
  if (request["passportid"].size() != 18 || request["compellation"].empty()) return result(false, "请填写真实的姓名和证件号码！");
  account->szPassportID = request["passportid"];
  account->szCompellation = request["compellation"];
  accounts_.save();
  return result(true, "实名认证成功！");
}
