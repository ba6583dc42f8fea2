// The start-up screen: unpacks the files, fetches the server addresses, runs the updates and enters the lobby.
#pragma once
#include <optional>
#include <string>

#include "client/ClientUpdate.h"
#include "client/ServerInfo.h"
#include "floor/stage/Stage.h"
#include "floor/stage/Steps.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"

class WelcomeScene : public Scene {
 public:
  WelcomeScene();
  void arrived() override { prepare(); }

  void show(const std::string& tip, int percent);  // a negative percent shows no number
  void showPart(int percent);

 private:
  Steps prepare();      // asks for the phone's permissions
  Steps unpackOwn();    // the files the client came with
  Steps findServers();  // addresses and versions
  Steps checkProgram();
  Steps checkPlaza();
  Steps updatePlaza(Update);
  void EnterClient();

  answer<bool> pause(double seconds);
  answer<bool> askMarket();
  answer<bool> unpack(std::string archive);
  answer<bool> ask(std::string question);
  void showEdition();

  Label* tip_;
  Sprite* bar_;
  Label* percent_;
  std::optional<ClientUpdate> update_;
};
