// A link for one request to the log-on server or a gateway: it connects, sends, reads the answer, closes and reports.
#pragma once
#include <optional>

#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"

class ServiceFrame : public BaseFrame {
 public:
  using BaseFrame::BaseFrame;

 protected:
  // These return false while another request is running.
  bool ask(CCmd_Data question);         // sent again after a fail-over
  bool askOnce(CCmd_Data question);     // never sent twice: a silent server may have carried it out
  bool askGateway(CCmd_Data question);  // each gateway of the list is tried once, from the first
  const CCmd_Data& question() const { return question_; }
  void changesNow() { once_ = true; }   // like askOnce, from the next message on
  void onConnectCompeleted() override;  // sends the question, again after every fail-over
  void onSocketEvent(const CCmd_Data&) override;
  bool onReConnect(LinkState before) override;
  double patience() const override { return once_ ? LongWait : BaseFrame::patience(); }  // never sent again, so it gets its time

  virtual void onForeign(FrameResult complaint) { finish(std::move(complaint)); }  // for an unexpected message

  MessageTable answers_;

 private:
  bool begin(CCmd_Data question, bool once);
  bool connectGateway(std::size_t index);
  CCmd_Data question_;
  std::optional<std::size_t> gateway_;  // index of the gateway being asked
  bool once_ = false;
  uint32_t player_ = 0;  // who was logged on when the request began
};
