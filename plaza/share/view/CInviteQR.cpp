/*
 * Draws an invitation card off the screen, saves it as a picture and sends that to a WeChat
 * friend. onInvited builds the card, saveQR writes the file through the loop's worker, and
 * sendCard hands it over a moment later or reports the failure. Every card goes to the same path,
 * so a new invitation replaces the last picture.
 */
#include "plaza/share/view/CInviteQR.h"

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/Text.h"
#include "floor/base/Log.h"
#include "floor/draw/Raster.h"
#include "floor/loop/Loop.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"
#include "floor/widget/Label.h"
#include "floor/widget/Toast.h"
#include "phone/IntentHelp.h"
#include "plaza/share/ShareHelp.h"
#include "plaza/share/view/QRCodeNode.h"

CInviteQR::CInviteQR(const Invitation& room, const std::string& rule) : Sprite("Battle/invite_back") {
  auto fact = [this](double x, double y, const std::string& text) {
    add<Label>(at(x, y, Left), textOr(text, "- -"), 20, StrongInk).strong();
  };
  fact(100, 315, room.title());
  fact(100, 260, std::to_string(room.dwMappedNum));
  fact(100, 205, room.settleText());
  // A base score of 0 or less is passed as an empty text, which the card shows as dashes.
  fact(275, 205, room.lBaseScore > 0 ? std::to_string(room.lBaseScore) : "");
  add<Label>(at(100, 162, TopLeft), textOr(rule, "无特殊规则"), 20, Ink).boxed({295, 115}, TopLeft);
  add<QRCodeNode>(at(443.5, 138.5, BottomLeft), room.link()).fit(186);
}

std::string CInviteQR::getShareFilePath() { return writable(SAVE_FILE); }

void CInviteQR::saveQR(Reply<bool> done) {
  Picture::drop(getShareFilePath());
  // The picture is taken while the lambda is built, so the work needs only the picture and the
  // path, not the card.
  Loop::the().work<bool>([card = pictureOf(*this), file = getShareFilePath()] { return saveImage(card, file); }, std::move(done));
}

static void copyRoomNumber(const Invitation& room) {
  static constexpr char Copied[] = "信息复制成功！";
  IntentHelp::copyAndConfirm(" 房号：" + std::to_string(room.dwMappedNum), Copied, Copied);
}

static void sendCard(Node& scene, bool saved) {
  if (!saved) return showToast(&scene, "分享失败");
  auto shareResult = [](const Value& outcome) {
    showToast(nullptr, outcome.text() == "succeed" ? "分享邀请成功" : "分享邀请失败");
  };
  ShareHelp::shareBmpByWeChat(ShareHelp::Friends, CInviteQR::getShareFilePath(), scene.bind(shareResult));
}

void ShareHelp::onInvited(const Invitation& room, const std::string& message) {
  Node* scene = Stage::the().scene();
  if (!scene || !GameListInfo.isGameSupport(room.wKindID)) return say("ShareHelp", "no invitation for the game", room.wKindID);
  if (appdf.HUAWEI_SDK) return copyRoomNumber(room);
  // The card is a temporary that dies with this statement, so the reply is bound to the scene
  // instead.
  CInviteQR(room, message).saveQR(scene->bind([scene](bool saved) { scene->after(.1, [=] { sendCard(*scene, saved); }); }));
}
