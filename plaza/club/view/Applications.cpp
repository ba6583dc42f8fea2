/*
 * Two dialogs show applications in the same kind of table: those that the club's owner decides on,
 * and those that the player has sent. Each fills its list from the club in setMessageData(), first
 * at the end of its constructor. Buttons pass the decision to the club and leave the list alone,
 * so it changes when setMessageData() runs again. In requests to the club, 0 in place of a message
 * ID stands for all messages.
 */
#include "plaza/club/view/Applications.h"

#include <algorithm>

#include "client/Text.h"
#include "floor/base/Number.h"
#include "plaza/club/view/CTeaHouseTableView.h"
#include "plaza/club/view/ClubStyles.h"
#include "plaza/kit/Fields.h"
#include "plaza/media/view/HeadImage.h"

static constexpr double Width = 1016, Half = 558, Foot = 76;

// ---- The owner's list

struct CTeaHouseApplyList::Row : TableRow {
  using Item = tagIMApplyMessage;
  static constexpr double Height = 80;
  static constexpr Column Columns[] = {{"玩家", 112, Left}, {"申请时间", 500}, {"操作", 856}};
  HeadImage& head = add<HeadImage>(at(62, 40), HeadOwner(), 56, HeadImage::Round);
  Label& name = add<Label>(in(Columns[0], 14), "", 24, StrongInk).strong();
  Label& id = add<Label>(in(Columns[0], -16), "", 20, CaptionInk);
  Label& date = cell(Columns[1]);
  Item message;

  Row() : TableRow(Height) {
    add<Button>(at(788, 39).tagged(BT_REFUSE), "club/bt_refuse", [this] { decide(df::APPLY_STATUS_REFUSE); });
    add<Button>(at(924, 39).tagged(BT_AGREE), "club/bt_agree", [this] { decide(df::APPLY_STATUS_AGREE); });
  }
  // The dialog is looked up among the row's ancestors, so this works only while the row is in the
  // dialog's tree.
  CTeaHouseApplyList& dialog() const { return *above<CTeaHouseApplyList>(); }
  void decide(uint8_t status) { dialog().club_.applyMessageOperate(message.dwMessageID, message.dwApplyerID, status); }
  void fill(const Item& item) {
    // The buttons take their IDs from this copy, so they act on the item that was filled in last.
    message = item;
    // Marks the row that the last search found. The mark is set only here, so a new search result
    // needs a refresh to appear.
    marked = index == dialog().found_;
    HeadOwner applicant;
    applicant.dwUserID = item.dwApplyerID, applicant.dwCustomID = item.dwApplyerCustomID;
    head.show(applicant);
    // The cut is measured with the label's own text size, 24, so the two numbers must change
    // together.
    name.text = cutToWidth(item.szApplyerNickName, 160, 24);
    id.text = "ID:" + std::to_string(item.dwApplyerGameID);
    date.text = item.ApplyDateTime.date().text("%Y/%-m/%-d %-H:%-M:%-S");
  }
};

CTeaHouseApplyList::CTeaHouseApplyList(CTeaHouse& club)
    : Dialog(clubDialog("club/title_applications")),
      club_(club),
      count_(frame.add<Label>(at(66, 566, Left), "", 26, StrongInk).strong()),
      search_(addInput(frame, at(838, 566).tagged(EDIT_SEARCH), {.hint = "ID搜索", .limit = 10, .keys = TextField::Number})),
      list_(frame.add<CTeaHouseTableView<Row>>(at(Half, 528, Top), 400., "club/no_applications", Width).list) {
  frame.add<Button>(at(1020, 566).tagged(BT_SEARCH), "ui/round_search", [this] { onSeach(); });
  search_.returned = [this] { onSeach(); };
  frame.add<Button>(at(Half - 150, Foot).tagged(BT_REFUSE_ALL), "club/bt_refuse_all",
                    [this] { decideAll("是否确定全部拒绝？", df::APPLY_STATUS_REFUSE); });
  frame.add<Button>(at(Half + 150, Foot).tagged(BT_AGREE_ALL), "club/bt_agree_all",
                    [this] { decideAll("是否确定全部通过？", df::APPLY_STATUS_AGREE); });
  // This comes last because it writes to the count label and the list, which must exist by then.
  setMessageData();
}

void CTeaHouseApplyList::setMessageData() {
  auto pending = club_.getRespondMessage();
  // The size has to be read before the next statement moves the applications into the list.
  count_.text = "当前申请：" + std::to_string(pending.size()) + "人";
  list_.update(std::move(pending));
}

void CTeaHouseApplyList::decideAll(const char* question, uint8_t status) {
  // The question is asked only if there is something to decide. The status is captured by value
  // because the answer may come after this method has returned.
  if (!list_.items.empty()) club_.showAlertDlgCall(bind([=, this] { club_.applyMessageOperate(0, 0, status); }), question);
}

void CTeaHouseApplyList::onSeach() {
  if (list_.items.empty() || search_.text.empty()) return;
  // Text that gives no number leaves the optional empty. That equals no ID, so the search ends in
  // the message for no match.
  auto row = std::ranges::find(list_.items, asNumber<uint32_t>(search_.text), &tagIMApplyMessage::dwApplyerGameID);
  if (row == list_.items.end()) return club_.showAlertDlg("抱歉，未找到匹配用户！");
  // found_ must be set before the refresh, since fill() compares each row's index with it. Only
  // then is the list scrolled to the row.
  found_ = int(row - list_.items.begin());
  list_.refresh();
  list_.revealAtEnd(found_);
}

// ---- The player's own

static bool isPending(const tagIMApplyMessage& message) { return message.cbMessageStatus == df::APPLY_STATUS_NONE; }

struct CTeaHouseMessage::Row : TableRow {
  using Item = tagIMApplyMessage;
  static constexpr double Height = 80;
  static constexpr Column Columns[] = {{"", 36, Left}, {"申请时间", 390}, {"状态", 690}, {"操作", 924}};
  // The texts are indexed by cbMessageStatus, so their order must follow the status values.
  static constexpr const char* TEXT_RESULT[] = {"正在审核中", "审核通过，成功加入", "申请被拒绝，加入失败", "已撤销"};
  Label& name = add<Label>(in(Columns[0], 14), "", 24, StrongInk).strong();
  Label& id = add<Label>(in(Columns[0], -16), "", 20, CaptionInk);
  Label& date = cell(Columns[1]);
  ScoreChip& status = add<ScoreChip>(in(Columns[2]), 260., 22.);
  // Both buttons share one place in the last column; fill() shows exactly one of them.
  Button& withdraw =
      add<Button>(in(Columns[3], -1).tagged(BT_CANCEL), "club/bt_withdraw", [this] { club().cancelMessage(message); });
  Button& erase = add<Button>(in(Columns[3], -1).tagged(BT_DELETE), "club/bt_delete",
                              [this] { club().deleteMessage(message, df::APPLY_MSG_TYPE_REQUEST); });
  // The buttons read this ID when they are pressed, not when they are created, so it may start as
  // 0 until fill() sets it.
  uint32_t message = 0;

  Row() : TableRow(Height) {}
  CTeaHouse& club() const { return above<CTeaHouseMessage>()->club_; }
  void fill(const Item& item) {
    message = item.dwMessageID;
    name.text = item.szGroupName;
    // The name is fitted after its text is set, because the width depends on the text.
    fitWidth(name, 220);
    id.text = "ID:" + std::to_string(item.dwGroupID);
    date.text = item.ApplyDateTime.date().text();
    // A status beyond the four texts hides the chip; without this check the lookup would read past
    // the end of the array.
    status.visible = item.cbMessageStatus < std::size(TEXT_RESULT);
    if (status.visible) status.show(TEXT_RESULT[item.cbMessageStatus], ChipYellow);
    // A pending application can only be withdrawn, a settled one only deleted.
    withdraw.visible = isPending(item);
    erase.visible = !isPending(item);
  }
};

CTeaHouseMessage::CTeaHouseMessage(CTeaHouse& club)
    : Dialog(clubDialog("club/title_my_applications")),
      club_(club),
      list_(frame.add<CTeaHouseTableView<Row>>(at(Half, 588, Top), 460., "club/no_own_applications", Width).list) {
  frame.add<Button>(at(Half - 150, Foot).tagged(BT_CANCEL_ALL), "club/bt_withdraw_all", [this] { cancelAll(); });
  frame.add<Button>(at(Half + 150, Foot).tagged(BT_DELETE_ALL), "club/bt_delete_all", [this] { deleteAll(); });
  setMessageData();
}

void CTeaHouseMessage::setMessageData() {
  auto& own = club_.getRequestMessage();
  std::vector<tagIMApplyMessage> newestFirst;
  // Walking backwards through the club's messages puts the last entry at the top of the list.
  for (auto one = own.rbegin(); one != own.rend(); ++one) newestFirst.push_back(one->second);
  list_.update(std::move(newestFirst));
}

void CTeaHouseMessage::cancelAll() {
  // One pending application is enough for the question; settled ones alone leave nothing to
  // withdraw.
  if (std::ranges::any_of(list_.items, isPending))
    club_.showAlertDlgCall(bind([this] { club_.cancelMessage(0); }), "是否确定全部撤销？");
}

void CTeaHouseMessage::deleteAll() {
  // Here the status does not matter: any entry in the list leads to the question.
  if (!list_.items.empty())
    club_.showAlertDlgCall(bind([this] { club_.deleteMessage(0, df::APPLY_MSG_TYPE_REQUEST); }), "是否确定全部删除？");
}
