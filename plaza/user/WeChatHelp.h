// Asks WeChat who the player is: the app gives a code, the web API trades it for tokens, and with them it names the user.
// The phone keeps the tokens, so later starts need no new authorization.
#pragma once
#include <cstdint>
#include <string>

#include "floor/base/Life.h"
#include "floor/store/Value.h"

struct WeChatUser {
  std::string szNickName = {}, szHeadImage = {};
  std::string szUin = {};  // whoever knows it can log on as him: it is never logged, and kept only enciphered
  int cbGender = 0;        // 1 male, 2 female, 0 not given
};

struct WeChatResult {
  bool ok = false;  // the user fields hold a fresh user
  std::string message = {};
  bool lastUser = false;  // only the web request failed, and the tokens are those of the user whom loadOldInfo() finds
};

class WeChatAccount : public WeChatUser {
 public:
  using Done = Reply<WeChatResult>;

  void onInitWeChat();              // loads the tokens
  bool getWeChatInfo(const Done&);  // false: nothing could start, and no answer comes. It stops when nobody listens any more.
  bool loadOldInfo();               // the last user into the user fields; false: there is none
  void reSetInfo();                 // forgets the tokens: WeChat is asked again
  // His picture as a file of face size: its path, or why not. Nothing in this edition asks for it.
  void getUserHead(Reply<bool, std::string>) const;

 private:
  bool getWeChatCode(const Done&);
  void getWeChatToken(const std::string& szCode, const Done&);
  void flushWeChatToken(const Done&);
  void getWeChatUserInfo(const Done&);
  bool takeTokens(const Value& answer);
  void saveTokens() const;
  void saveInfo() const;

  std::string szOpenID, szToken, szReFlushToken;
  int64_t lTokenRecordTime = 0, lTokenSpaceTime = 0;  // when the tokens came, and for how many seconds they hold
};
inline WeChatAccount WeChatHelp;
