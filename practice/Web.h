// The platform's web handlers: addresses, versions, downloads, notices, heads, certification.
#pragma once
#include <functional>
#include <map>
#include <random>
#include <string>
#include <vector>

#include "practice/Accounts.h"
#include "practice/Downloads.h"
#include "practice/HttpServer.h"
#include "practice/Misfortune.h"

class Web {
 public:
  struct Addresses {
    uint16_t logon = 0, logonAgent = 0;
  };
  Web(Misfortunes&, unsigned seed, Accounts&, Downloads&);
  uint16_t open(uint16_t port, Addresses);
  void close() { http_.close(); }
  std::string host() const;
  uint16_t port() const { return port_; }

  std::vector<std::string> notices{"欢迎来到青岚棋舟苑！", "适度游戏益脑，沉迷游戏伤身。"};

 private:
  using Action = HttpAnswer (Web::*)(const HttpRequest&);
  void asked(const HttpRequest&, const HttpServer::Guest&);
  HttpAnswer answer(const HttpRequest&);
  HttpAnswer download(const HttpRequest&);
  HttpAnswer GetLogonServer(const HttpRequest&), GetLogonAgent(const HttpRequest&), getstationid(const HttpRequest&);
  HttpAnswer getaddress(const HttpRequest&), GameNotice(const HttpRequest&), CustomFace(const HttpRequest&);
  HttpAnswer GameMatch(const HttpRequest&);
  HttpAnswer UploadWxFace(const HttpRequest&), GetUserCertify(const HttpRequest&), UserCertify(const HttpRequest&);
  Account* known(const HttpRequest&);

  Misfortunes& luck_;
  std::mt19937 chance_;
  Accounts& accounts_;
  Downloads& downloads_;
  Addresses addresses_;
  uint16_t port_ = 0;
  std::map<std::string, Action> actions_;
  HttpServer http_;
};
