// Changes the player's profile. GlobalUserItem is updated once the server has confirmed a change.
#pragma once
#include "plaza/link/ServiceFrame.h"
#include "wire/AccountRecords.h"

class ModifyFrame : public ServiceFrame {
 public:
  explicit ModifyFrame(Reply<FrameResult>);  // code 1: done
  bool onModifyUserInfo(uint8_t gender);
  bool onModifyLogonPass(const std::string& szOld, const std::string& szNew);  // as typed
  bool onModifySystemFace(uint16_t index);
  bool onModifyCutstomFace(const FacePixels&);  // facePixels() reads them from a picture; no page of this edition offers it

 private:
  bool change(CCmd_Data question, std::function<void()> confirmed);
  std::function<void()> confirmed_;  // applies the change locally when the server confirms it
};
