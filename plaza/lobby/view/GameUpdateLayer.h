// The view of a GameUpdate: the wait layer with the download's progress, questions and toasts.
#pragma once
#include "client/GameUpdate.h"
#include "floor/stage/Node.h"

class ClientScene;

class GameUpdateLayer : public Node, private GameUpdate::Host {
 public:
  explicit GameUpdateLayer(ClientScene& scene) : scene_(scene), update_(*this) { anchor = BottomLeft; }
  void StartCheck(int kind, Reply<bool> mayStart) { update_.StartCheck(kind, std::move(mayStart)); }

 private:
  void showWait(Reply<> cancel) override;
  void changeWait(const std::string& text) override;
  void endWait() override;
  void tell(const std::string& text) override;
  void ask(const std::string& question, Reply<bool> answer) override;
  void onExitClient() override;

  ClientScene& scene_;
  GameUpdate update_;
};
