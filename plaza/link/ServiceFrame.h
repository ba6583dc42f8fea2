// One question to the log-on server a connection: it connects, asks, takes the answer, closes and reports.
#pragma once
#include "plaza/link/BaseFrame.h"
#include "plaza/link/MessageTable.h"

class ServiceFrame : public BaseFrame {
 public:
  using BaseFrame::BaseFrame;

 protected:
  bool ask(CCmd_Data question);                                       // refused while another one is under way
  void finish(FrameResult);                                           // the last answer
  void onConnectCompeleted() override { sendSocketData(question_); }  // again after every fail-over
  void onSocketEvent(const CCmd_Data&) override;

  MessageTable answers_;

 private:
  CCmd_Data question_;
};
