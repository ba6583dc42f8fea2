// Changes of the player's profile. Confirmed ones stand in GlobalUserItem.
#pragma once
#include "plaza/link/ServiceFrame.h"
#include "wire/AccountRecords.h"

class ModifyFrame : public ServiceFrame {
 public:
  explicit ModifyFrame(Reply<FrameResult>);  // code 1: done
  bool onModifyUserInfo(uint8_t gender);
  bool onModifyLogonPass(const std::string& szOld, const std::string& szNew);  // as typed
  bool onModifySystemFace(uint16_t index);
  bool onModifyCutstomFace(const FacePixels&);  // facePixels() reads them from a picture

 private:
  bool change(CCmd_Data question, std::function<void()> confirmed);
  std::function<void()> confirmed_;  // what the server's yes changes here
};
