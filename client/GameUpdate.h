// Checks that a game is installed, intact and current before it starts, and downloads it if not. The callback runs once.
#pragma once
#include <map>
#include <string>

#include "client/ClientUpdate.h"
#include "client/GameListInfo.h"
#include "floor/base/Life.h"

class GameUpdate {
 public:
  struct Host {  // what the lobby scene shows meanwhile
    virtual ~Host() = default;
    virtual void showWait(Reply<> cancel) = 0;  // without `cancel` the wait layer cannot be closed
    virtual void changeWait(const std::string& text) = 0;
    virtual void endWait() = 0;
    virtual void tell(const std::string& text) = 0;
    virtual void ask(const std::string& question, Reply<bool> answer) = 0;
    virtual void onExitClient() = 0;  // start-up runs again and updates program and lobby
  };
  explicit GameUpdate(Host& host) : host_(host) {}

  void StartCheck(int kind, Reply<bool> callback);  // true: the game may start now
  void onStopDown(int kind);                        // the player has cancelled the download

 private:
  struct Job {
    Reply<bool> callback;
    std::unique_ptr<ClientUpdate> files;  // null: the game comes as one archive
    Life life;
  };
  bool refused(int kind);
  void fetchFiles(const GameEntry&, Job&);
  void fetchArchive(const GameEntry&, Job&);
  void unpack(int kind);
  void verify(int kind, const std::string& words);
  void end(int kind, bool good, const std::string& words);

  Host& host_;
  std::map<int, Job> jobs_;
  Life life_;
};
