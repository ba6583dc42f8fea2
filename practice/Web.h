// The platform's web host: desks add their actions, and each can be given a Misfortune by its name.
#pragma once
#include <functional>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "practice/HttpServer.h"
#include "practice/Misfortune.h"
#include "practice/world/Accounts.h"

inline constexpr char BadSignature[] = "签名有误！";

class Web {
 public:
  Web(Misfortunes&, unsigned seed, Accounts&);
  uint16_t open(uint16_t port) { return port_ = http_.open(port); }
  void close() { http_.close(); }
  std::string host() const;
  uint16_t port() const { return port_; }

  using Action = std::function<HttpAnswer(const HttpRequest&)>;
  using PlayerAction = std::function<HttpAnswer(const HttpRequest&, Account&)>;
  void on(const std::string& name, Action action) { actions_[name] = std::move(action); }  // "?action=name", or a page's name
  void onPlayer(const std::string& name, PlayerAction);  // only with the right "userid" and "password"
  void onFolder(const std::string& folder, Action action) { folders_[folder] = std::move(action); }  // as in "/heads/"

  // Is the token the digest of these fields in this order? For "privatekey" the servers take their own.
  static bool isSigned(const HttpRequest&, const std::vector<const char*>& keys);
  static HttpAnswer yes(Value data = {}, const std::string& message = {});  // {"Result", "Message", "Data"}
  static HttpAnswer no(const std::string& message);
  static HttpAnswer json(const Value&);
  static HttpAnswer missing() { return {404, "text/plain", "nothing here"}; }

  std::vector<std::string> notices{"欢迎来到青岚棋舟苑！", "适度游戏益脑，沉迷游戏伤身。"};

 private:
  void asked(const HttpRequest&, const HttpServer::Guest&);
  HttpAnswer answer(const HttpRequest&);

  Misfortunes& luck_;
  std::mt19937 chance_;
  Accounts& accounts_;
  uint16_t port_ = 0;
  std::map<std::string, Action> actions_, folders_;
  HttpServer http_;
};
