// One question to the log-on server a connection: it connects, asks, takes the answer, closes and reports.
#pragma once
#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"

class ServiceFrame : public BaseFrame {
 public:
  using BaseFrame::BaseFrame;

 protected:
  // Refused while another one is under way.
  bool ask(CCmd_Data question);        // a fail-over asks again
  bool askOnce(CCmd_Data question);    // it changes something: a server that falls silent may have done it already
  void changesNow() { once_ = true; }  // from the coming message on
  void onConnectCompeleted() override { sendSocketData(question_); }  // again after every fail-over
  void onSocketEvent(const CCmd_Data&) override;
  bool onReConnect(LinkState before) override { return !(once_ && before == Connected) && BaseFrame::onReConnect(before); }

  MessageTable answers_;

 private:
  bool begin(CCmd_Data question, bool once);
  CCmd_Data question_;
  bool once_ = false;
};
