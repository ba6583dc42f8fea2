// The vote to dissolve a table, on the room link: its requests, and who has answered what.
#pragma once
#include <map>

#include "plaza/room/RoomPart.h"
#include "wire/RoomRecords.h"

using DismissStates = std::map<uint16_t, df::DismissVote>;  // by chair; a missing chair has not voted

struct DismissEvents {
  virtual ~DismissEvents() = default;
  virtual void onEventDismissNotify(const DismissNotify&, const DismissStates&) = 0;
  virtual void onEventDismissBallot(const DismissStates&) = 0;
  virtual void onDismissSuccess() = 0;
};

class DismissLink : public RoomPart {
 public:
  explicit DismissLink(GameFrameEngine&);
  bool sendLaunchDismiss();
  bool sendBallotDismiss(bool agree);
  bool sendTableDismiss(uint16_t wTableID);  // for the owner, without a vote; no page of this edition offers it

 private:
  void onConnected() override { m_dismissState.clear(); }
  void note(uint32_t dwUserID, bool agrees);
  void onSocketDismissNotify(const DismissNotify&);
  void onSocketDismissBallot(const DismissBallot&);
  void onSocketDismissSuccess();
  void onSocketUserDismissResult(const UserDismissResult&);

  DismissStates m_dismissState;
};
