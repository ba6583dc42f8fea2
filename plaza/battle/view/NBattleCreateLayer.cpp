/*
 * Lets the player pick a game, fill in its form and confirm, which either hands a preset to the
 * club or asks for a new table. Requests go through frame(), the club's frame if the parameters
 * carry one and the page's own otherwise, and the answers arrive in the onSocketCallBack and
 * onEvent methods. The disabled confirm button marks a table request under way, and endRequest
 * enables it again. mayOwnTable_ outlasts a request that may have created a table, and makes the
 * next confirmation ask first.
 */
#include "plaza/battle/view/NBattleCreateLayer.h"

#include "client/QueryDialog.h"
#include "floor/widget/Toast.h"
#include "plaza/battle/view/SubGameListView.h"
#include "plaza/kit/WealthCounter.h"
#include "plaza/link/club/CTeaHouseFrame.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PageHead.h"
#include "plaza/user/GlobalUserItem.h"
#include "plaza/user/ServerManage.h"

static constexpr Point PanelMiddle{851, 372};
static constexpr char Failed[] = "操作失败!";

// frame() can return ownFrame_ and reads param_, so both have to stay declared ahead of entries_
// in the class.
NBattleCreateLayer::NBattleCreateLayer(ClientScene& scene, BattleCreateParam param)
    : scene_(scene), param_(std::move(param)), entries_(createEntries(param_, frame())) {
  addPageHead(*this, editsPreset() ? "Battle/title_preset" : "ui/title_create", BT_BACK, [this] { scene_.onKeyBack(); });
  add<Label>(at(556, 705), "平台仅供休闲娱乐！请健康游戏，严禁赌博！", 20, GoldText);
  if (!param_.frame) {  // the way back from the shop would lead past this page, to the club
    add<WealthCounter>(at(956, 705), Wealth::Diamonds).leadsToShop(BT_INGOT_ADD);
    add<WealthCounter>(at(1200, 705), Wealth::RoomCards).leadsToShop(BT_ROOMCARD_ADD);
  }
  add<Sprite>(at(PanelMiddle), "Battle/form_panel");
  price_ = &add<LabelRow>(at(792, 48, Right));
  addButtons();
  // Done before the early return, so a page without games is registered too; leaving() releases it
  // again.
  if (param_.frame) param_.frame->setViewFrame(this);
  if (entries_.empty()) {
    add<Sprite>(at(PanelMiddle), "Battle/no_games");
    return;
  }
  add<SubGameListView>(at(180, 648, Top), entries_, [this](std::size_t entry) { selectGame(entry); });
  // The game list reports only a change of selection, so the first form has to be opened from
  // here.
  selectGame(0);
}

void NBattleCreateLayer::addButtons() {
  // Without the rooms button between them, the rules button moves right, from 876 to 1050, towards
  // the confirm button.
  bool listsRooms = param_.mode == BattleCreateParam::Normal;
  add<Button>(at(listsRooms ? 876 : 1050, 46).tagged(BT_RULE), "Battle/bt_rules", [this] {
    if (selected_) Dialogs::open(*this, NOTICE, {NoticeArgs::GameRules, selected_->id});
  });
  if (listsRooms)
    add<Button>(at(1028, 46).tagged(BT_LIST), "Battle/bt_my_rooms", [this] { scene_.onChangeToDstView(SCENE_BATTLE_LIST); });
  confirm_ = &add<Button>(at(1226, 46).tagged(editsPreset() ? BT_SET_CONFIRM : BT_CREATE),
                          editsPreset() ? "Battle/bt_set_confirm" : "ui/bt_create", [this] { onConfirm(); });
}

void NBattleCreateLayer::leaving() {
  if (param_.frame) param_.frame->releaseViewFrame(*this);
}

bool NBattleCreateLayer::editsPreset() const {
  return param_.mode == BattleCreateParam::MODE_TH_SET || param_.mode == BattleCreateParam::MODE_TH_MODIFY;
}

BattleFrame& NBattleCreateLayer::frame() { return param_.frame ? static_cast<BattleFrame&>(*param_.frame) : ownFrame_; }

void NBattleCreateLayer::selectGame(std::size_t entry) {
  // Points into entries_, which therefore must not be changed or reallocated after the
  // constructor.
  selected_ = &entries_[entry];
  CreateForm form(selected_->optionInfo, ServerManage.GetBattleOptionSpecial(selected_->id), selected_->recordInfo, frame());
  if (form_) form_->remove();
  form_ = &add<CCreateConfigView>(at(PanelMiddle), std::move(form), [this] { onConfigChangeEvent(); });
  if (param_.mode == BattleCreateParam::MODE_TH_CREATE && !param_.battleConfig.empty()) form_->cover();
  onConfigChangeEvent();
}

void NBattleCreateLayer::onConfigChangeEvent() {
  // onSocreUpdate comes here too, and a page without games has no form to price.
  if (!form_) return;
  price_->clear();
  auto words = [this](const char* text) { price_->label(text, 24, LightText).outlined(3); };
  auto amount = [&](const char* before, int64_t number, const char* after) {
    words(before);
    price_->label(std::to_string(number), 24, GoldText).strong().outlined(3);
    words(after);
  };
  auto price = form_->price();
  if (price.lBaseScore) amount("当前游戏为 ", *price.lBaseScore, " 底分,");
  if (price.lRoomCard) {
    amount("对局记录需 ", *price.lRoomCard, " 房卡，您当前尚有 ");
    amount("", GlobalUserItem.lUserRoomCard, " 房卡");
  }
  if (price.lDiamond) {
    amount("对局需 ", *price.lDiamond, " 钻石，您当前尚有 ");
    amount("", GlobalUserItem.lUserIngot, " 钻石");
  }
  // The row ends at 792, so a width of 780 keeps its start at 12 or further right, however long
  // the text.
  fitWidth(*price_, 780);
}

// ---- Sending

void NBattleCreateLayer::onConfirm() {
  if (!form_) return;
  if (mayOwnTable_) return askBeforeSecondTable();
  // Yields either a config or the text of an objection, which is shown and ends the attempt.
  auto result = form_->getConfigResult();
  if (auto* objection = std::get_if<std::string>(&result)) return void(add<FirmQuery>(*objection, Reply<bool>()));
  auto config = std::get<tagCreateConfig>(result);
  if (editsPreset()) return sendPreset(config);
  // The config and the preset's id are captured by value, since another game may be selected
  // before the check replies.
  scene_.StartCheck(config.wKindID, bind([this, config, preset = selected_->dwConfigID](bool ready) {
                      ready ? createTable(config, preset) : scene_.dismissPopWait();
                    }));
}

void NBattleCreateLayer::askBeforeSecondTable() {
  add<FirmQuery>("刚才的房间可能已经创建并扣费，是否确定再创建一个？", bind([this](bool again) {
                   if (!again) return;
                   // Cleared before confirming again, or onConfirm would come straight back to
                   // this question.
                   mayOwnTable_ = false;
                   onConfirm();
                 }));
}

// The answer goes to the club's page.
void NBattleCreateLayer::sendPreset(const tagCreateConfig& config) {
  // Both preset modes need a club frame in param_, as it is used here without a test.
  rememberConfig(config);
  if (param_.mode == BattleCreateParam::MODE_TH_SET)
    param_.frame->appendConfig(param_.dwGroupID, config);
  else
    param_.frame->modifyConfig(param_.dwGroupID, selected_->dwConfigID, config);
  scene_.onChangeView();
}

void NBattleCreateLayer::createTable(const tagCreateConfig& config, uint32_t dwConfigID) {
  // Tests and disables in one step, so a second call during a request is dropped before anything
  // is sent.
  if (!std::exchange(confirm_->enabled, false)) return;
  rememberConfig(config);
  // Started before the request goes out, so that an answer arriving at once finds it running and
  // can stop it.
  if (param_.frame) clubTimeout_.after(BaseFrame::LongWait, [this] { endWithoutAnswer(); });  // the club's link has no timeout
  frame().onNCreateTable(config, dwConfigID);
}

// ---- Answers

void NBattleCreateLayer::endRequest(const std::string& message) {
  confirm_->enabled = true;
  clubTimeout_.stop();
  scene_.dismissPopWait();
  showToast(&scene_, message, 2);
}

// For a request whose fate is unknown: the next confirmation will ask first, and the balances are
// fetched again because the table may have been charged.
void NBattleCreateLayer::endWithoutAnswer() {
  mayOwnTable_ = true;
  endRequest(OutcomeUnknown);
  scene_.refreshBalances();
}

void NBattleCreateLayer::onSocketCallBack(int code, const std::string& message) {
  // On a club's link the running timer is the sign that a request is out; the page's own frame is
  // asked directly.
  bool sent = param_.frame ? clubTimeout_.running() : ownFrame_.mayHaveCreated();
  if (code == -1 && sent) return endWithoutAnswer();
  if (param_.frame) return;  // nothing was sent, and the club's link returns by itself
  // The general failure text stands in only for code -1 without a message; other codes pass their
  // message on, even an empty one.
  endRequest(message.empty() && code == -1 ? Failed : message);
  if (code != BattleCreateFrame::OP_MODE_CREATETABLE) return;
  mayOwnTable_ = true;  // this page stays if the table's room cannot be reached
  scene_.onStartBattleGame();
}

void NBattleCreateLayer::onEventOperateFailure(int code, const std::string& message) {
  endRequest(message.empty() ? "操作失败，code：" + std::to_string(code) : message);
}

// The club frame reports everybody's new tables. A member sits down at his own; the club's owner only opens it for others.
void NBattleCreateLayer::onEventTableItem(const TH_TableInfo& table, const tagIMGroupProperty* ownClub) {
  bool asked = !confirm_->enabled;  // tables that the server opens by itself belong to the club's owner, too
  // Takes only a table that was asked for here, has a number and belongs to this player; other
  // reports leave the request waiting.
  if (!asked || !table.dwMappedNum || table.dwOwnerID != GlobalUserItem.dwUserID) return;
  endRequest(ownClub ? "创建房间成功!" : "");
  if (ownClub) return scene_.onChangeToDstView(SCENE_TEAHOUSE, {table.dwGroupID});
  mayOwnTable_ = true;
  ServerManage.SetCurBattleTable(table);
  scene_.onStartBattleGame(table.dwGroupID);
}

void NBattleCreateLayer::onEventMemberDelete(uint32_t group, uint32_t member, uint32_t currentGroup) {
  // Other members' removals, and removals from a club other than the current one, are ignored.
  if (member != GlobalUserItem.dwUserID || group != currentGroup) return;
  add<FirmQuery>("您已被踢出该茶馆", bind([this](bool) { scene_.onChangeView(); }));
}

static const bool known = ClientScene::registerPage<NBattleCreateLayer>(SCENE_BATTLE_CREATE);
