// What a game's engine does in a replay. It derives from this beside GameModel, and is registered as the kind's replay engine.
#pragma once
#include <any>
#include <cstdint>
#include <string>

struct VideoStep {           // one recorded packet of the game
  uint16_t wSendVideoChair;  // to whom it was sent
  std::any item;             // the game's parsed form of the packet
};

struct VideoScene {  // a recorded scene of the table, as the game has read it
  std::any item;
};

class VideoGame {
 public:
  virtual ~VideoGame() = default;

  // Every game packet, once, before the replay starts. An empty answer is no step.
  virtual std::any onGameVideoMessage(uint16_t sub, const std::string& body, uint16_t chair) = 0;
  virtual std::any onSceneVideoMessage(const std::string& /*body*/) { return {}; }  // likewise a scene; it takes no time
  virtual void onVideoSceneMessage(const VideoScene&) {}                            // its turn has come
  virtual int getGameStartCmdCount() const = 0;                                     // the first steps, which are played at once
  virtual int getGameEndCmdCount() const = 0;  // the last steps, of which only the first is played

  virtual void onStartVideoInit() {}
  virtual bool BeginVideoAction(const VideoStep&) = 0;  // true: the game calls BeginNextStep when it is done

  // A jump or a change of seat: the table is cleared, the steps up to the target run without animation, and the result is drawn.
  virtual void ResetVideoGameView() = 0;
  virtual void BeginVideoActionData(const VideoStep&) = 0;
  virtual void UpdateVideoView() = 0;

  virtual bool onVideoExit() { return false; }  // true: the game has asked its own question
};
