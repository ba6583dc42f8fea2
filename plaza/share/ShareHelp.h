// Hands pictures, links and invitations to the messaging apps of the phone.
//
// A share returns false when the phone was not asked; its callback is then never called. A build or a phone that cannot share
// says so in a toast, while a second tap is dropped silently.
#pragma once
#include <string>
#include <vector>

#include "floor/base/Life.h"
#include "floor/store/Value.h"
#include "plaza/share/Invitation.h"

namespace ShareHelp {
enum Channel { Friends, Moments, XianLiao, Impl, MoStone };  // the first two are WeChat's
enum Mode { LinkMode, PictureMode };
enum Reward { NoReward, AskReward };

void reset();                          // forgets the last share, so that the next one is not taken for a second tap
std::vector<Channel> otherChannels();  // those beside WeChat that the edition offers

using Outcome = Reply<Value>;  // what the app reports: "succeed" or 0, else "fail", another number, or words
bool succeeded(const Value& outcome);
std::string outcomeText(const Value& outcome);  // for the player
void tellCallFailed();                          // for a share that returned false; the refusal's own toast can be read first

struct Link {
  std::string title, message, url;
  std::string picture;  // the thumbnail, by its name or its path
};

// WeChat
bool shareBmpByWeChat(Channel, const std::string& picture, Outcome, Reward = NoReward);
bool shareUrlByWeChat(const Link&, Outcome = {});  // to one friend
bool shareUrlByWeChatEx(Channel, Mode, const Link&, Outcome = {});

// XianLiao
void onInvitedSG(const Invitation&, const std::string& message, Outcome = {});
bool onSGShareImage(const std::string& picture, int percent, Outcome);
bool onSGShareText(const std::string& message, Outcome);  // nothing in this edition shares words alone

// MoStone and Impl report no outcome.
using AuthCode = Reply<std::string, std::string, std::string>;  // authcode, state, message
bool getMoStoneAuthCode(AuthCode);                              // for logging on by MoStone, which this edition does not offer
struct MoStoneGame {
  enum Opens { TheApp, ThePage, Both } opens;
  std::string title, content, picture;
  std::string androidJump, iosJump;  // what the app is told
  std::string page;
};
void onShareByMoStoneGame(const MoStoneGame&);
void onInvitedMS(const Invitation&, const std::string& message);
bool onShareByMoStoneImage(const std::string& picture);
bool onInvitedImpl(const Invitation&, const std::string& message);
bool onImplShareImage(const std::string& picture, int kind);

// The reward for the day's share with everybody.
void getShareParentByMoments();
void updataShareInterface(int station = 0);  // for other editions: asks where invitations lead; 0: the build's own station
}  // namespace ShareHelp
