// Implements RoomHost, the room link's interface to the lobby scene.
#pragma once
#include "plaza/room/RoomHost.h"

class ClientScene;

class SceneHost : public RoomHost {
 public:
  explicit SceneHost(ClientScene& scene) : scene_(scene) {}
  bool showsGame() const override;
  void openGame() override;
  void leaveGame(Way, uint32_t group) override;
  void toast(const std::string&) override;
  void showPopWait(std::function<void()> cancel) override;
  void dismissPopWait() override;
  void showDistribute() override;
  void dismissDistribute() override;
  bool isDistributing() const override;

 private:
  ClientScene& scene_;
};
