// One question to the log-on server, or to a gateway, for each connection: it connects, asks, takes the answer, closes and
// reports.
#pragma once
#include <optional>

#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"

class ServiceFrame : public BaseFrame {
 public:
  using BaseFrame::BaseFrame;

 protected:
  // Refused while another one is under way.
  bool ask(CCmd_Data question);         // a fail-over asks again
  bool askOnce(CCmd_Data question);     // it changes something: a server that falls silent may have done it already
  bool askGateway(CCmd_Data question);  // each gateway of the list is tried once, from the first
  const CCmd_Data& question() const { return question_; }
  void changesNow() { once_ = true; }                                 // from the coming message on
  void onConnectCompeleted() override { sendSocketData(question_); }  // again after every fail-over
  void onSocketEvent(const CCmd_Data&) override;
  bool onReConnect(LinkState before) override;

  virtual void onForeign(FrameResult complaint) { finish(std::move(complaint)); }  // a message that answers nothing

  MessageTable answers_;

 private:
  bool begin(CCmd_Data question, bool once);
  bool connectGateway(std::size_t index);
  CCmd_Data question_;
  std::optional<std::size_t> gateway_;  // the one that is being asked
  bool once_ = false;
};
