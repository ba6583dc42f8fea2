// On the web: WeChat's API, and the check of a Huawei sign-in. Each authorization code is a WeChat user of its own; his tokens
// and identifiers are made from that code, so nothing has to be kept.
#include "floor/store/Digest.h"
#include "practice/PracticeServers.h"
#include "practice/Secrets.h"

namespace {

HttpAnswer refused(int errcode, const char* errmsg) { return Web::json(Value::Map{{"errcode", errcode}, {"errmsg", errmsg}}); }

std::string codeIn(const std::string& token, const std::string& prefix) {
  return token.starts_with(prefix) ? token.substr(prefix.size()) : "";
}

HttpAnswer tokensFor(const HttpRequest& request, const std::string& code) {
  if (request["appid"] != sharedSecret("WECHAT_APPID")) return refused(40013, "invalid appid");
  if (code.empty()) return refused(40029, "invalid code");
  return Web::json(Value::Map{{"openid", "open-" + md5(code)},
                              {"access_token", "access-" + code},
                              {"refresh_token", "refresh-" + code},
                              {"expires_in", 7200},
                              {"scope", "snsapi_userinfo"}});
}

HttpAnswer accessToken(const HttpRequest& request) {
  return request["secret"] == sharedSecret("WECHAT_SECRET") ? tokensFor(request, request["code"])
                                                            : refused(40125, "invalid appsecret");
}

HttpAnswer refreshToken(const HttpRequest& request) { return tokensFor(request, codeIn(request["refresh_token"], "refresh-")); }

HttpAnswer userInfo(const Web& web, const HttpRequest& request) {
  auto code = codeIn(request["access_token"], "access-");
  if (code.empty() || request["openid"] != "open-" + md5(code)) return refused(40001, "invalid credential");
  return Web::json(Value::Map{{"nickname", "湖上微友"},
                              {"sex", 1},
                              {"headimgurl", "http://" + web.host() + "/heads/2.png?user=" + md5(code)},
                              {"unionid", "union-" + code}});
}

HttpAnswer CheckLogon(const HttpRequest& request) {  // a signature is Base64: a blank in it was a "+" that nobody escaped
  auto& signature = request["playerssign"];
  bool good = !request["playerid"].empty() && !signature.empty() && signature.find(' ') == std::string::npos;
  return good ? Web::yes() : Web::no("华为账号验证失败，请重新登录！");
}

void openSignInDesk(PracticeServers& servers) {
  auto& web = servers.web;
  web.on("access_token", accessToken);
  web.on("refresh_token", refreshToken);
  web.on("userinfo", [&web](const HttpRequest& request) { return userInfo(web, request); });
  web.on("CheckLogon", CheckLogon);
}

const bool known = Desks<PracticeServers>::add(openSignInDesk);

}  // namespace
