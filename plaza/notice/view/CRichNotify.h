// The home page's marquee: notices cross it from right to left.
//
//   notify_ = &add<CRichNotify>(at(594, 632));
//   void serverNotifyChange(const std::vector<std::string>& notices) override { notify_->onChangeNotify(notices); }
//   void pushNotifyChange() override { notify_->onChangePushNotify(ServerNotify.ListPushNotify); }
#pragma once
#include "floor/widget/Sprite.h"
#include "plaza/notice/NoticeRoll.h"

class CRichNotify : public Sprite {
 public:
  static constexpr double Pass = 5;  // seconds, however long the line

  CRichNotify();
  void onChangeNotify(std::vector<std::string> msgList);
  void onChangePushNotify(const std::vector<PushNotify>& messageList) { roll_.onChangePushNotify(messageList); }

 private:
  void onUpdateNotify();
  NoticeRoll roll_{stationNotices()};
  Node& window_;
};
