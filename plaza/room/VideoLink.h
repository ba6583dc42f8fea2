// The room link in a replay: the recorded packets as a list of actions, and the recorded players in place of the room's users.
#pragma once
#include <map>
#include <variant>

#include "plaza/room/ClientUserItem.h"
#include "plaza/room/RoomPart.h"
#include "plaza/room/VideoFile.h"
#include "plaza/room/VideoGame.h"

// A step of the game, or a frame action: one that the link applies itself.
using VideoAction = std::variant<VideoStep, VideoScene, std::vector<TableGradeItem>, VideoUserEnter, UserScore, UserStatus>;

class VideoLink : public RoomPart {
 public:
  using RoomPart::RoomPart;

  void load(VideoFile);
  bool isWhole() const { return m_VideoData.whole; }
  void onVideoAnalysis(VideoGame&);  // makes the actions
  const std::vector<VideoAction>& getVideoAction() const { return m_VideoCmd; }
  int getVideoGameCmdCount() const;

  bool StartVideoFrameAction(const VideoAction&);  // false: it is a step of the game
  void rewind();                                   // the players as they are before the first action

  // The chair that the hand is seen from.
  uint16_t getVideoChair() const { return m_wVideoChair; }
  void setVideoChair(uint16_t chair) { m_wVideoChair = chair; }
  const ClientUserItem* getTableUserItem(uint16_t chair) const;  // nullptr: no action has seated anybody there yet
  bool hasPlayerAt(uint16_t chair) const;                        // seated, or named in the file's list of players

 private:
  void onCleanRoom() override;
  ClientUserItem* getVideoUserItem(uint32_t dwUserID);
  void apply(const VideoStep&) {}
  void apply(const VideoScene&);
  void apply(const std::vector<TableGradeItem>&);
  void apply(const VideoUserEnter&);
  void apply(const UserScore&);
  void apply(const UserStatus&);

  VideoFile m_VideoData;
  std::vector<VideoAction> m_VideoCmd;
  std::map<uint32_t, ClientUserItem> m_VideoUser;
  uint16_t m_wVideoChair = df::INVALID_CHAIR;
};
