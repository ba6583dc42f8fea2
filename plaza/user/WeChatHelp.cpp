/*
 * Finds out who the player is at WeChat through a chain of asynchronous steps: the app's code is
 * traded for tokens, and the tokens for the user. Kept tokens shorten the chain: fresh ones lead
 * straight to the user request, ageing ones are renewed first, and a failed renewal falls back to
 * asking the app. Each step hands the same done on to the next, and the one that ends the chain
 * calls it. The steps share the token fields, which takeTokens() must have filled before the user
 * is asked for. Tokens and user are saved only when the user request has succeeded.
 */
#include "plaza/user/WeChatHelp.h"

#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "client/Web.h"
#include "floor/base/Log.h"
#include "floor/draw/Image.h"
#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "floor/store/Secret.h"
#include "floor/store/Settings.h"
#include "phone/Phone.h"
#include "plaza/user/GlobalUserItem.h"

using funex::WebResult;

static constexpr int64_t RenewalMargin = 300;  // seconds before the access token expires
static int64_t now() { return int64_t(Stage::the().wall()); }

// ---- What the phone keeps

static constexpr const char* Secrets = "wechat_account.plist";

void WeChatAccount::onInitWeChat() {
  *this = {};
  szOpenID = setting("openid").text();
  szToken = readByDecrypt(Secrets, "token_wx");
  szReFlushToken = readByDecrypt(Secrets, "retoken_wx");
  lTokenRecordTime = setting("gettime").number();
  lTokenSpaceTime = setting("spacetime").number();
}

void WeChatAccount::saveTokens() const {
  keepSetting("openid", szOpenID);
  saveByEncrypt(Secrets, "token_wx", szToken);
  saveByEncrypt(Secrets, "retoken_wx", szReFlushToken);
  keepSetting("gettime", lTokenRecordTime);
  keepSetting("spacetime", lTokenSpaceTime);
}

// The only place that writes "oldopenid", together with the user it belongs to.
// getWeChatUserInfo() relies on that pairing when it decides whether the last user may stand in.
void WeChatAccount::saveInfo() const {
  saveTokens();
  saveByEncrypt(Secrets, "oldopenid", szOpenID);
  saveByEncrypt(Secrets, "olduin", szUin);
  keepSetting("oldnickname", szNickName);
  keepSetting("oldimage", szHeadImage);
  keepSetting("oldgender", cbGender);
}

bool WeChatAccount::loadOldInfo() {
  WeChatUser last{setting("oldnickname").text(), setting("oldimage").text(), readByDecrypt(Secrets, "olduin"),
                  int(setting("oldgender").number())};
  // The record is read into a copy and checked first, so on failure the current user fields stay
  // as they were.
  if (last.szUin.empty() || last.szNickName.empty()) return false;
  // Assigns the user part alone; the tokens in the same object are left untouched.
  static_cast<WeChatUser&>(*this) = last;
  return true;
}

void WeChatAccount::reSetInfo() {
  *this = {};
  // Writes the emptied token fields over the kept ones. The entries of the last user stay, so
  // loadOldInfo() can still find him.
  saveTokens();
}

// ---- The four steps

bool WeChatAccount::getWeChatInfo(const Done& done) {
  if (szOpenID.empty() || szToken.empty() || szReFlushToken.empty()) return getWeChatCode(done);
  // A token that holds for 7200 seconds counts as fresh up to an age of 6900; at 6901 it is
  // renewed. Without a recorded time or duration it is renewed too.
  bool fresh = lTokenRecordTime > 0 && lTokenSpaceTime > 0 && now() - lTokenRecordTime <= lTokenSpaceTime - RenewalMargin;
  fresh ? getWeChatUserInfo(done) : flushWeChatToken(done);
  return true;
}

bool WeChatAccount::getWeChatCode(const Done& done) {
  // Android answers with JSON as text, which has to be parsed; iOS answers with a value that can
  // be read directly.
  auto onAndroid = [=, this](const Value& text) {
    Value answer = Value::fromJson(text.text());
    bool granted = answer["result"] && answer["result"] != Value(false) && !answer["code"].text().empty();
    granted ? getWeChatToken(answer["code"].text(), done) : done({false, answer["msg"].text()});
  };
  auto onIos = [=, this](const Value& answer) {
    auto code = answer["code"].text();
    if (code == "-1") return done({false, "微信调用失败"});
    // An empty code ends the chain with a plain failure that has no message.
    code.empty() ? done({}) : getWeChatToken(code, done);
  };
  return either(android(MainActivity, "onWeChatLogon", {done.bind(onAndroid)}),
                ios("weChatLogon", {{"handler", done.bind(onIos)}}))
      .made;
}

static void askWeChat(const std::string& pathAndQuery, Reply<WebResult> answered) {
  auto& host = appdf.WeChatHost;
  funex::onHttpJsionTable({(host.find("://") == std::string::npos ? "https://" : "") + host + pathAndQuery}, std::move(answered));
}

void WeChatAccount::getWeChatToken(const std::string& szCode, const Done& done) {
  auto query = "?appid=" + df::WECHAT_APPID + "&secret=" + df::WECHAT_SECRET + "&code=" + percentEncoded(szCode);
  auto answered = [=, this](const WebResult& answer) { takeTokens(answer.json) ? getWeChatUserInfo(done) : done({}); };
  askWeChat("/sns/oauth2/access_token" + query + "&grant_type=authorization_code", done.bind(answered));
}

void WeChatAccount::flushWeChatToken(const Done& done) {
  auto query = "?appid=" + df::WECHAT_APPID + "&grant_type=refresh_token&refresh_token=" + percentEncoded(szReFlushToken);
  auto answered = [=, this](const WebResult& answer) {
    if (takeTokens(answer.json)) return getWeChatUserInfo(done);
    say("WeChatHelp", "reflush token fail");
    // getWeChatInfo() has already returned true, so the caller is waiting for an answer. If the
    // app cannot be asked either, it has to be given here, or none would come.
    if (!getWeChatCode(done)) done({});
  };
  askWeChat("/sns/oauth2/refresh_token" + query, done.bind(answered));
}

bool WeChatAccount::takeTokens(const Value& answer) {
  // An answer with an error code or without an openid changes nothing, so the tokens held before
  // survive a failed renewal.
  if (answer["errcode"] || answer["openid"].text().empty()) return false;
  szOpenID = answer["openid"].text();
  szToken = answer["access_token"].text();
  szReFlushToken = answer["refresh_token"].text();
  // The age is counted from the answer's arrival on this device's clock, the same one that
  // getWeChatInfo() compares with.
  lTokenRecordTime = now();
  lTokenSpaceTime = answer["expires_in"].number();
  return true;
}

void WeChatAccount::getWeChatUserInfo(const Done& done) {
  auto answered = [=, this](const WebResult& answer) {
    auto& user = answer.json;
    if (user["errcode"] || user["unionid"].text().empty())
      return done({false, user["errmsg"].text("获取用户信息失败！"), szOpenID == readByDecrypt(Secrets, "oldopenid")});
    static_cast<WeChatUser&>(*this) = {user["nickname"].text(), user["headimgurl"].text(), user["unionid"].text(),
                                       int(user["sex"].number())};
    saveInfo();
    done({true});
  };
  askWeChat("/sns/userinfo?access_token=" + percentEncoded(szToken) + "&openid=" + percentEncoded(szOpenID), done.bind(answered));
}

// ---- His picture

void WeChatAccount::getUserHead(Reply<bool, std::string> done) const {
  if (!createDirectory(installed("tmpdown"))) return done(false, "创建保存路径失败！");
  // Player and second make the name, so pictures fetched at different seconds do not overwrite
  // each other.
  auto file = installed("tmpdown/" + std::to_string(GlobalUserItem.dwUserID) + "_" + std::to_string(now()));
  auto arrived = [=](const Answer& answer) {
    if (!answer.good()) return done(false, "下载头像失败！" + std::to_string(answer.status) + "#" + answer.trouble);
    Image head = loadImage(file + ".jpg");
    // Scaling and saving are tried only if the download could be read as an image.
    bool made = head && saveImage(scaled(head, df::FACE_X, df::FACE_Y), file + "_ex.png");
    done(made, made ? file + "_ex.png" : "转换头像失败！");
  };
  // The address ends in the picture's size, "0" for the full one.
  auto small = szHeadImage.substr(0, szHeadImage.size() - 1) + "64";
  httpDownload(small, file + ".jpg", done.bind(arrived));
}

static const bool begins = PlazaConfig::step("WeChatHelp", [] { WeChatHelp.onInitWeChat(); });
