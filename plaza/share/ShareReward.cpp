// What sharing asks of the web handlers: the day's reward, and the address to which invitations lead.
#include "client/Profile.h"
#include "floor/stage/Stage.h"
#include "floor/widget/Toast.h"
#include "phone/Phone.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/share/ShareHelp.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/WebActions.h"

using namespace funex;

// Claims the reward for the day's share and, as a separate request, fetches the address to which
// invitations lead. The reward's answer passes through takeReward, which copies the new balances
// into GlobalUserItem; unless coins and diamonds can both be read it changes nothing, while room
// cards may be missing. The invitation address lands in df::URL_SHARE.
static void takeReward(const Value& purse) {
  auto coins = readBalance(purse["Score"]), diamonds = readBalance(purse["Ingot"]);
  if (!coins || !diamonds) return;
  GlobalUserItem.setWealth(Wealth::Coins, *coins);
  GlobalUserItem.setWealth(Wealth::Diamonds, *diamonds);
  if (auto cards = readBalance(purse["RoomCard"])) GlobalUserItem.setWealth(Wealth::RoomCards, *cards);
}

void ShareHelp::getShareParentByMoments() {
  static constexpr double AfterShareToast = 3;
  Node* scene = Stage::the().scene();
  if (!scene) return;
  auto answered = [scene, asker = GlobalUserItem.dwUserID](const WebResult& answer) {
    if (asker != GlobalUserItem.dwUserID) return;  // another player has logged on meanwhile
    if (answer.Result) takeReward(answer.Data);
    // Without an answer the reward may have been booked all the same, so the lobby has to refresh
    // its balances.
    if (auto* lobby = ClientScene::current(); lobby && !answer.answered) lobby->refreshBalances();
    auto words = answer.answered ? answer.Message : "网络连接失败，分享奖励可能已经到账，请先核对！";
    // The wait lets the share's own toast be read first.
    scene->after(AfterShareToast, [scene, words] { showToast(scene, words); });
  };
  auto form = sign({machineid(), password(), privatekey(), servertime(), userid()});
  onHttpJsionTable(proService("SharePresent", form), scene->bind(answered));
}

void ShareHelp::updataShareInterface(int station) {
  auto query = "GameNotice.aspx?stationid=" + std::to_string(station ? station : appdf.STATION_ID) + "&typeid=5&kindid=1";
  onHttpJsionTable({serviceUrl(query)}, Always.bind([](const WebResult& answer) {
    // An answer without an address keeps the present one.
    if (answer.Result) df::URL_SHARE = answer.Data["url"].text(df::URL_SHARE);
  }));
}
