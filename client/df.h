// The lobby's definitions: what pages, links and games agree on. Codes and widths of the servers' records lie in wire/.
#pragma once
#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "wire/Codes.h"

namespace wiring {
class Reader;
}

namespace df {

// Views and actions of the log-on page.
enum LogonMode {
  MODE_CHOOSE = 1,
  MODE_ACCOUNT,
  MODE_REGISTER,
  MODE_PHONE,
  MODE_RESET,
  MODE_WECHAT,
  MODE_HUAWEI,
  MODE_OPTION,
  MODE_SERVICE,
  MODE_STATION,
};

// Quick chat: phrase n is sent as "#n", emoticon n as "#-n".
inline constexpr std::array CHAT_WORD{
    "大家好，很高兴见到各位。",           "和你合作实在是太愉快了。",
    "快点吧，我等的花都谢了。",           "你的牌打得也太好了。",
    "不要吵不要吵专心玩游戏吧。",         "怎么又断线了，网络怎么这么差啊。",
    "各位真是不好意思，我得离开一会儿。", "不要走，决战到天亮!",
    "再见啦，我会想念大家的。",
};
inline constexpr int CHAT_IMAGES = 15;
struct QuickChat {
  std::string text, picture;  // one of the two
};
std::string CHAT_WORD_CODE(int phrase);                       // from 0
std::string CHAT_IMAGE(int emoticon);                         // from 1
std::string CHAT_IMAGE_PATH(int emoticon);                    // from 1
std::optional<QuickChat> quickChat(const std::string& code);  // nothing: the code is ordinary typed text

std::string readScoreString(wiring::Reader&);  // the next eight bytes of a message; nothing in this edition reads them so

std::string getLevelDescribe(int64_t score);  // the title that goes with a player's coins
int getMemberLv(int order);
std::string getMemberDescribe(int order);
int getExperienceLevel(int64_t experience);
std::string getExpImgDescribe(int64_t experience, int maxCount);  // badges: "3" is ten levels, "2" five, "1" one

// Server addresses: set at start-up, kept current by the links.
inline std::string LOGONSERVER, WEBADDRESS;
inline uint16_t LOGONPORT = 0;
inline std::optional<int> STATION_ID;
inline std::string URL_RECHARGE_CARD, ZFB_CALLBACK_URL;  // host and path, without scheme
inline std::string URL_TEAHOUSE_SHARE;                   // the page that invites into a club; empty: there is none
inline std::string GAME_RES;                             // folder of the running game's pictures and sounds

// The edition and its switches, from the profile.
inline std::string PLATFORM_NAME;
inline std::string platformTitle() { return PLATFORM_NAME + "棋舟苑"; }
inline std::string PublicationText, PublisherText;  // at the foot of the first screen
inline uint32_t CLIENT_VERSION = 0, APP_VERSION = 0;
inline std::string LUA_VERSION;
inline std::string PRIVATEKEY;                   // signs web requests
inline std::string SUBSIDY_WORD, AUTHCODE_WORD;  // prefixes of the texts that proof() digests
inline std::string WECHAT_APPID, WECHAT_SECRET, ZFB_PARTNER, ZFB_SELLER, ZFB_PAYKEY, ZFB_APPID, ZFB_CALLBACK_URL_2,
    ZFB_RETURNSHOW_URL;
inline std::string URL_SHARE, ServicePhone, ServicePhoneShow, ServiceQQ, ServiceUrl, TeaHouseVersion;
inline bool BaseEnsureSupport, RedeemCodeSupport, LuckyRollSupport, ActiveSupport;  // tabs of the benefits hub
inline bool RegistSupport, AccountSupport, HUAWEI_REVIEW, StationSupport;           // log-on
inline bool MoreGameSupport, RankSupport, MatchSupport, OtherVedioSupport, GameGpsSupport;
inline bool ItemSupport, AliPaySupport, WechatPaySupport, RoomCardSupport, ReviewSupport;  // shop
inline bool HuaWeiRechargeSupport;  // diamonds are sold by the market, not by order
inline std::vector<std::string> HuaWeiProductID;
inline std::string ServiceWeChat;
inline bool XianLiaoSupport, MoStoneSupport, ImplSupport;  // sharing
inline bool ZipDownSupport;                                // a game's first install comes as one archive
inline bool TEST_SERVER;
inline std::map<int, bool> TeaHouseConfig;  // by station: does it offer clubs? Empty: TeaHouseVersion decides
inline int FACE_X = 0, FACE_Y = 0;          // downloaded heads are scaled to this

// Pictures for sharing, by name. A page picks one at random: anyOf(SHARE_RES, "share_image.png").
inline std::vector<std::string> SHARE_RES, SHARE_BOTTOM_RES, SHARE_KVMJ_LOGO, SHARE_MATCH_BOTTOM_RES;
std::string anyOf(const std::vector<std::string>& pictures, const std::string& otherwise);

}  // namespace df
