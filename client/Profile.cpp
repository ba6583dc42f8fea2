#include "client/Profile.h"

#include <filesystem>
#include <set>
#include <sstream>

#include "client/Text.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/store/Files.h"
#include "floor/store/Json.h"
#include "floor/store/Value.h"

namespace {

Value profile;
std::string source, server;  // the profile's file, and the web services' host and port
std::string fault;           // the first mistake in the profile: the client does not start with one

void refuse(const std::string& what, const std::string& file = source) {
  if (fault.empty()) fault = file + ": " + what;
}

// Assigns settings by name. An unknown name in the profile is logged.
class Reader {
 public:
  Reader(const Value& from, const std::string& server) : from_(from), server_(server) {}
  ~Reader() {
    for (auto& [name, value] : from_.entries())
      if (!known_.contains(name)) say("Profile", "nobody reads", name);
  }
  template <class T>
  void operator()(const char* name, T& setting) {
    known_.insert(name);
    if constexpr (std::is_same_v<T, bool>)
      if (auto& value = from_[name]; value && value != Value(true) && value != Value(false))
        refuse(std::string(name) + " is neither true nor false");
    take(from_[name], setting);
  }
  void version(const char* name, uint32_t& packed) {  // "1.1.0.1"
    known_.insert(name);
    unsigned part[4] = {};
    char dot;
    std::istringstream(from_[name].text()) >> part[0] >> dot >> part[1] >> dot >> part[2] >> dot >> part[3];
    packed = funex::VersionValue(part[0], part[1], part[2], part[3]);
  }

 private:
  void take(const Value& value, bool& setting) { setting = value.yes(); }
  void take(const Value& value, std::integral auto& setting) {
    setting = static_cast<std::decay_t<decltype(setting)>>(value.number());
  }
  void take(const Value& value, std::string& setting) {
    static const std::string Mark = "{server}";
    setting = value.text();
    if (auto at = setting.find(Mark); at != std::string::npos) setting.replace(at, Mark.size(), server_);
  }
  void take(const Value& value, std::optional<std::string>& setting) {
    setting = value ? std::optional(value.text()) : std::nullopt;
  }
  void take(const Value& value, std::vector<std::string>& setting) {
    setting.clear();
    for (auto& one : value.list()) setting.push_back(one.text());
  }
  void take(const Value& value, std::map<int, bool>& setting) {  // {"2004": true}
    setting.clear();
    for (auto& [number, one] : value.entries()) setting[int(Value(number).number())] = one.yes();
  }
  const Value& from_;
  const std::string& server_;
  std::set<std::string> known_;
};

void readBuild(Reader read) {
  read("STATION_ID", appdf.STATION_ID);
  read("APP_VERSION", appdf.APP_VERSION);
  read("BASE_LOGIC_VERSION", appdf.BASE_LOGIC_VERSION);
  read("BASE_RES_VERSION", appdf.BASE_RES_VERSION);
  read("MARKET_ID", appdf.MARKET_ID);
  read("DEVICE_TYPE", appdf.DEVICE_TYPE);
  read("APP_SOURCE", appdf.APP_SOURCE);
  read("ServiceHost", appdf.ServiceHost);
  read("WebAddress", appdf.WebAddress);
  read("VideoHost", appdf.VideoHost);
  if (appdf.VideoHost.empty()) appdf.VideoHost = appdf.WebAddress;
  read("MobileHost", appdf.MobileHost);
  read("TestHost", appdf.TestHost);
  read("StationHost", appdf.StationHost);
  read("WeChatHost", appdf.WeChatHost);
  read("TestWeChatName", appdf.TestWeChatName);
  read("TestWeChatUin", appdf.TestWeChatUin);
  read("TestWeChatImage", appdf.TestWeChatImage);
  read("DomainGetLogon", appdf.DomainGetLogon);
  read("PortGetLogon", appdf.PortGetLogon);
  read("SecureLinks", appdf.SecureLinks);
  read("URL_LUA", appdf.URL_LUA);
  read("URL_APP", appdf.URL_APP);
  read("VideoVersion", appdf.VideoVersion);
  read("MediaVersion", appdf.MediaVersion);
  read("GPSVersion", appdf.GPSVersion);
  read("BDGPSSupport", appdf.BDGPSSupport);
  read("IntentVersionEX", appdf.IntentVersionEX);
  read("VIDEO_SHARE_START", appdf.VIDEO_SHARE_START);
  read("HUAWEI_SDK", appdf.HUAWEI_SDK);
  read("XIAOLIAO_SDK", appdf.XIAOLIAO_SDK);
  read("MOSTONE_SDK", appdf.MOSTONE_SDK);
  read("IMPL_SDK", appdf.IMPL_SDK);
  read("Agora_Version", appdf.Agora_Version);
  read("APNsVersion", appdf.APNsVersion);
  read("AliPayVersionNew", appdf.AliPayVersionNew);
  read("VERT", appdf.VERT);
  read("ENTERPRISE_LEVEL", appdf.ENTERPRISE_LEVEL);
  read("ENTERPRISE_WECHAT", appdf.ENTERPRISE_WECHAT);
  read("GameListSpecial", appdf.GameListSpecial);
}

void readEdition(Reader read) {
  read("PLATFORM_NAME", df::PLATFORM_NAME);
  read("PublicationText", df::PublicationText);
  read("PublisherText", df::PublisherText);
  read.version("CLIENT_VERSION", df::CLIENT_VERSION);
  read.version("APP_VERSION", df::APP_VERSION);
  read("LUA_VERSION", df::LUA_VERSION);
  read("PRIVATEKEY", df::PRIVATEKEY);
  read("SUBSIDY_WORD", df::SUBSIDY_WORD);
  read("AUTHCODE_WORD", df::AUTHCODE_WORD);
  read("WECHAT_APPID", df::WECHAT_APPID);
  read("WECHAT_SECRET", df::WECHAT_SECRET);
  read("ZFB_PARTNER", df::ZFB_PARTNER);
  read("ZFB_SELLER", df::ZFB_SELLER);
  read("ZFB_PAYKEY", df::ZFB_PAYKEY);
  read("ZFB_APPID", df::ZFB_APPID);
  read("ZFB_CALLBACK_URL_2", df::ZFB_CALLBACK_URL_2);
  read("ZFB_RETURNSHOW_URL", df::ZFB_RETURNSHOW_URL);
  read("SHARE_MATCH_BOTTOM_RES", df::SHARE_MATCH_BOTTOM_RES);
  read("URL_SHARE", df::URL_SHARE);
  read("ServicePhone", df::ServicePhone);
  read("ServicePhoneShow", df::ServicePhoneShow);
  read("ServiceQQ", df::ServiceQQ);
  read("ServiceUrl", df::ServiceUrl);
  read("TeaHouseVersion", df::TeaHouseVersion);
  read("TeaHouseConfig", df::TeaHouseConfig);
  read("BaseEnsureSupport", df::BaseEnsureSupport);
  read("RedeemCodeSupport", df::RedeemCodeSupport);
  read("LuckyRollSupport", df::LuckyRollSupport);
  read("ActiveSupport", df::ActiveSupport);
  read("RegistSupport", df::RegistSupport);
  read("AccountSupport", df::AccountSupport);
  read("HUAWEI_REVIEW", df::HUAWEI_REVIEW);
  read("StationSupport", df::StationSupport);
  read("MoreGameSupport", df::MoreGameSupport);
  read("RankSupport", df::RankSupport);
  read("MatchSupport", df::MatchSupport);
  read("OtherVedioSupport", df::OtherVedioSupport);
  read("GameGpsSupport", df::GameGpsSupport);
  read("HuaWeiRechargeSupport", df::HuaWeiRechargeSupport);
  read("HuaWeiProductID", df::HuaWeiProductID);
  read("ServiceWeChat", df::ServiceWeChat);
  read("ItemSupport", df::ItemSupport);
  read("AliPaySupport", df::AliPaySupport);
  read("WechatPaySupport", df::WechatPaySupport);
  read("RoomCardSupport", df::RoomCardSupport);
  read("ReviewSupport", df::ReviewSupport);
  read("XianLiaoSupport", df::XianLiaoSupport);
  read("MoStoneSupport", df::MoStoneSupport);
  read("ImplSupport", df::ImplSupport);
  read("ZipDownSupport", df::ZipDownSupport);
  read("TEST_SERVER", df::TEST_SERVER);
  read("FACE_X", df::FACE_X);
  read("FACE_Y", df::FACE_Y);
}

// Entries of the upper value override the lower one's; null removes a setting.
void lay(const Value& upper, Value& over) {
  for (auto& [name, value] : upper.entries()) {
    if (value.entries().empty()) {
      over.at(name) = value;
    } else {
      lay(value, over.at(name));
    }
  }
}

Value readProfile(const std::string& file, int bases = 0) {
  static constexpr int MostBases = 8;
  static const std::set<std::string> Outermost{"base",          "platform",      "server",    "appdf",
                                               "appdf windows", "appdf android", "appdf ios", "df",
                                               "df windows",    "df android",    "df ios"};
  auto text = readFile(file);
  if (!text) return refuse("cannot be read", file), Value();
  if (int line = jsonFault(*text)) return refuse("broken in line " + std::to_string(line), file), Value();
  Value own = Value::fromJson(*text);
  for (auto& [name, value] : own.entries())
    if (!Outermost.contains(name)) refuse("nobody reads \"" + name + "\"", file);
  if (!own["base"]) return own;
  if (bases == MostBases) return refuse("\"base\" leads in a circle", file), Value();
  Value whole = readProfile(file.substr(0, file.rfind('/') + 1) + own["base"].text(), bases + 1);
  lay(own, whole);
  return whole;
}

std::string pageOf(const std::string& host, const std::string& page) {
  bool hasScheme = host.find("://") != host.npos;
  return (hasScheme ? "" : appdf.SecureLinks ? "https://" : "http://") + host + "/" + page;
}

std::string clubSharePage() {
  if (!df::TEST_SERVER && appdf.STATION_ID != MainStation) return serviceUrl("WxGroupShare.aspx");
  auto& host = df::TEST_SERVER ? appdf.TestHost : appdf.MobileHost;
  return host.empty() ? "" : pageOf(host, "Mobile/WxGroupShare.aspx");
}

void chooseSharePictures() {
  df::SHARE_RES = df::SHARE_BOTTOM_RES = df::SHARE_KVMJ_LOGO = {};
  if (df::TEST_SERVER || appdf.STATION_ID != MainStation) return;
  df::SHARE_RES = {"share_image.png", "share_image_2.png"};
  df::SHARE_BOTTOM_RES = {"frame_share.png", "frame_share_2.png", "frame_share_3.png", "frame_share_4.png", "frame_share_5.png"};
  df::SHARE_KVMJ_LOGO = {"share_logo_1.png", "share_logo_2.png", "share_logo_3.png", "share_logo_4.png", "share_logo_5.png"};
}

}  // namespace

static void useProfile(const std::string& platform) {
  static const std::map<std::string, Platform> Platforms{
      {"windows", Platform::Windows}, {"android", Platform::Android}, {"ios", Platform::iOS}};
  auto found = Platforms.find(platform);
  if (found == Platforms.end()) return refuse("there is no platform \"" + platform + "\"");
  for (std::string table : {"appdf", "df"}) lay(Value(profile[table + " " + platform]), profile.at(table));
  appdf = {};
  appdf.platform = found->second;
  readBuild({profile["appdf"], server});
  loadEdition();
  if (appdf.ServiceHost.empty()) refuse("ServiceHost is missing");
  if (!appdf.STATION_ID) refuse("STATION_ID is missing");
  if (df::PRIVATEKEY.empty()) refuse("PRIVATEKEY is missing");
  if (!df::CLIENT_VERSION) refuse("CLIENT_VERSION is missing");
}

bool loadProfile(const StartOptions& start) {
  source = start.profile.empty() ? shipped("profiles/edition.json") : start.profile;
  fault.clear();
  profile = readProfile(source);
  if (!start.data.empty()) writableFolder() = std::filesystem::absolute(start.data);  // findFile() finds only full paths there
  server = start.server.empty() ? profile["server"].text() : start.server;
  if (fault.empty()) useProfile(start.platform.empty() ? profile["platform"].text() : start.platform);
  if (!fault.empty()) say("Profile", fault);
  return fault.empty();
}

void loadEdition() {
  readEdition({profile["df"], server});
  df::URL_TEAHOUSE_SHARE = clubSharePage();
  chooseSharePictures();
}

void useServerAddresses() {
  df::LOGONSERVER = appdf.DomainGetLogon;
  df::LOGONPORT = appdf.PortGetLogon;
  df::WEBADDRESS = appdf.WebAddress;
  df::URL_RECHARGE_CARD = df::WEBADDRESS + "/Ashx/ProService.ashx";
  df::ZFB_CALLBACK_URL = df::WEBADDRESS + "/ZFB/App/notify_url.aspx";
}

std::string serviceUrl(const std::string& page) { return pageOf(appdf.ServiceHost, page); }
std::string trialUrl(const std::string& page) { return df::TEST_SERVER ? pageOf(appdf.TestHost, page) : serviceUrl(page); }

std::string installed(const std::string& file) { return writable((appdf.platform == Platform::Windows ? "tmp/" : "") + file); }
std::string lobbyList() { return installed("plaza/res/filemd5List.json"); }
