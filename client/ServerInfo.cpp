/*
 * Fetches the server addresses and then the newest versions, and judges from these whether the
 * program or the lobby's files need an update. CheckVersion keeps the two fetches in order,
 * because the version list is requested below URL_LUA, which the address answer fills in. Both
 * fetches share one request and one timeout, so starting either one drops the other. The
 * comparisons read VersionInfo, which stays empty until a version fetch succeeds.
 */
#include "client/ServerInfo.h"

#include "client/Profile.h"
#include "client/Web.h"
#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/store/Files.h"

static const std::string Service = "GetAppService.ashx?action=";
static std::string listName(const char* name) { return std::string(name) + (appdf.VERT ? ".vert" : ".json"); }

// Cancels the pending request and starts the timeout for a new one.
void ServerTable::startTimeout(std::function<void()> overtime) {
  request_.renew();
  timeout_.after(TIME_DELAY, [this, overtime = std::move(overtime)] {
    // Renewed again so that an answer arriving after the timeout is dropped and cannot report a
    // second result.
    request_.renew();
    overtime();
  });
}

// Checks all five entries before storing the first, so an incomplete answer leaves appdf as it
// was. A failed save is only logged: the addresses still count as taken.
static bool takeAddresses(const Value& data) {
  for (auto* needed : {"DomainGetLogon", "PortGetLogon", "WebAddress", "BasicUrl", "KernelUrl"})
    if (!data[needed]) return false;
  appdf.DomainGetLogon = data["DomainGetLogon"].text();
  appdf.PortGetLogon = uint16_t(data["PortGetLogon"].number());
  appdf.WebAddress = data["WebAddress"].text();
  appdf.URL_LUA = data["BasicUrl"].text();
  appdf.URL_APP = data["KernelUrl"].text();

  Value copy;
  copy.at("domain") = data["DomainGetLogon"];
  copy.at("port") = data["PortGetLogon"];
  copy.at("addr") = data["WebAddress"];
  if (!copy.save(writable("logon.plist"))) say("ServerInfo", "cannot keep the addresses");
  return true;
}

void ServerTable::ReLoadHttpInfo(Reply<bool> done) {
  startTimeout([done] { done(false); });
  funex::Form form{{"BaseVersion", appdf.APP_VERSION}, {"AppSource", appdf.APP_SOURCE}};
  funex::onHttpJsionTable({serviceUrl(Service + "GetLogonServer"), form}, request_.bind([this, done](funex::WebResult answer) {
    timeout_.stop();
    bool good = answer.Result && takeAddresses(answer.Data);
    // Separates a good answer that lacks an address, an answer that reports failure, and no answer
    // at all, which adds no words.
    std::string words = good ? "" : answer.Result ? "参数获取失败！" : answer.answered ? "获取接口失败！" : "";
    say("ServerInfo", good ? "获取登录信息成功!" : "获取登录信息失败!", words);
    done(good);
  }));
}

// The copy holds no URL_LUA or URL_APP, so those keep their earlier values. With an entry missing,
// appdf is not touched.
bool ServerTable::getLocalLogonInfo() {
  Value copy = Value::load(writable("logon.plist"));
  if (!copy["domain"] || !copy["port"] || !copy["addr"]) return false;
  appdf.DomainGetLogon = copy["domain"].text();
  appdf.PortGetLogon = uint16_t(copy["port"].number());
  appdf.WebAddress = copy["addr"].text();
  return true;
}

void ServerTable::onGetVersionInfo(Reply<bool> done) {
  startTimeout([done] { done(false); });
  funex::onHttpJsionTable({appdf.URL_LUA + "script/" + listName("appversion")},
                          request_.bind([this, done](funex::WebResult answer) {
                            timeout_.stop();
                            Value versions = answer.answered ? answer.json : Value::fromJson(funex::markedText(answer.text));
                            // One of the three entries is enough; with none of them the former
                            // VersionInfo stays.
                            bool good = versions["app"] || versions["plaza"] || versions["game"];
                            if (good) VersionInfo = versions;
                            done(good);
                          }));
}

void ServerTable::CheckVersion(Reply<bool> done) {
  // Goes through the loop, so done does not run before this call has returned.
  if (VersionInfo) return Loop::the().post([done] { done(true); });
  ReLoadHttpInfo(done.bind([this, done](bool good) {
    if (!good) return done(false);
    // Must come before the reply is passed on, and happens only after success, so a failed fetch
    // leaves df's addresses alone.
    useServerAddresses();
    onGetVersionInfo(done);
  }));
}

static std::string trimmed(const std::string& text) {
  static constexpr char Blank[] = " \t\r\n";
  auto from = text.find_first_not_of(Blank);
  return from == std::string::npos ? "" : text.substr(from, text.find_last_not_of(Blank) - from + 1);
}

// Uses neither request_ nor the timeout, so it can run beside the other fetches. A failed answer
// gives an empty list, just like an answer without agents.
void ServerTable::onFlushAgent(Reply<std::vector<LogonAgent>> done) {
  funex::onHttpJsionTable(
      {trialUrl(Service + "GetLogonAgent"), {{"StationID", appdf.STATION_ID}}}, done.bind([done](funex::WebResult answer) {
        std::vector<LogonAgent> agents;
        if (answer.Result)
          for (auto& agent : answer.Data["list"].list())
            agents.push_back({int(agent["AgentID"].number()), agent["ServiceAddr"].text(), trimmed(agent["ServiceDomain"].text()),
                              uint16_t(agent["ServicePort"].number())});
        done(agents);
      }));
}

// Any difference counts, not just a higher number, and logic outweighs res. Newest 7 and 3 against
// 7 and 2 is Offered; against 6 and 3 it is Forced.
static Update compare(const Value& newest, const Value& logic, const Value& res) {
  if (!newest["logic"] || !newest["res"]) return Update::None;
  return newest["logic"] != logic ? Update::Forced : newest["res"] != res ? Update::Offered : Update::None;
}

Update ServerTable::checkBaseUpdate() const {
  return compare(VersionInfo["app"], appdf.BASE_LOGIC_VERSION, appdf.BASE_RES_VERSION);
}

void ServerTable::checkPlazaUpdate(Reply<Update> done) {
  bool trusted = appdf.platform == Platform::Windows;  // files under development differ from their list
  // Handed to the loop as work, so it takes copies of all it needs and does not reach back into
  // this object.
  auto check = [newest = VersionInfo["plaza"], file = lobbyList(), folder = installed(), trusted] {
    auto list = FileList::load(file);
    // Except on Windows, a missing or damaged list forces an update even while the newest versions
    // are unknown.
    if (!trusted && (!list || !list->intact(folder))) return Update::Forced;
    if (!newest["logic"] || !newest["res"]) return Update::None;
    return list ? compare(newest, list->logic, list->res) : Update::Forced;
  };
  Loop::the().work<Update>(check, done);
}

ClientUpdate::Places ServerTable::plazaPlaces() const {
  auto& newest = VersionInfo["plaza"];
  bool known = newest["logic"] && newest["res"];
  // With logic 12 and res 5, exinfo becomes version_12_5; it stays empty unless both are known.
  return {.newfileurl = appdf.URL_LUA + "script/plaza/res/" + listName("filemd5List"),
          .savepath = writable("tmpdown/"),
          .curfile = lobbyList(),
          .downUrl = appdf.URL_LUA + "script/",
          .movepath = installed(),
          .exinfo = known ? "version_" + newest["logic"].text() + "_" + newest["res"].text() : ""};
}
