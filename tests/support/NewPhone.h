// A phone on which the client was never started, the package it comes in, and the servers.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>

#include "client/Application.h"
#include "client/FileList.h"
#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "client/Start.h"
#include "client/WelcomeScene.h"
#include "floor/base/Log.h"
#include "floor/drive/Driver.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"
#include "practice/PracticeServers.h"
#include "tests/support/Pack.h"
#include "tests/support/TestFolder.h"

using Files = std::vector<Packed>;

// Splits each name behind its last slash: "plaza/res/tip.txt" gives the path "plaza/res/" and the
// name "tip.txt". The size and md5 are taken from the text itself, so a list always fits the files
// it was made from.
inline std::string listOf(const Files& files, const char* logic, const char* res) {
  Value list;
  list.at("logic") = logic;
  list.at("res") = res;
  for (auto& file : files) {
    auto slash = file.name.rfind('/') + 1;
    list.at("listdata")
        .add(Value::Map{{"path", file.name.substr(0, slash)},
                        {"name", file.name.substr(slash)},
                        {"md5", md5(file.text)},
                        {"size", file.text.size()}});
  }
  // The closing entry is no file: it holds the number of files before it.
  list.at("listdata").add(Value::Map{{"allcount", files.size()}});
  return list.toJson();
}

// A package with a small lobby in it, a fresh phone, and the servers.
struct NewPhone : testing::Test {
  Driver run;
  TestFolder data, package;
  Files lobby{{"plaza/res/tip.txt", "old"}, {"plaza/res/a.txt", "same"}}, game{{"game/chess/sparrowkvmj/res/g.txt", "g"}};
  std::vector<std::string> folders = searchFolders();
  std::function<void()> quitBefore = MyApp::quit;
  // Must stay below package, whose path it takes, since members are built in the order of their
  // declaration.
  PracticeServers servers{{.media = package.path}};
  std::vector<std::string> tips;
  int quits = 0;

  NewPhone() {
    // The list is made before it is added to the files, so it does not name itself.
    lobby.push_back({"plaza/res/filemd5List.json", listOf(lobby, "7", "3")});
    // Here the listed path lacks the "game/chess/" with which the file lies in the package.
    game.push_back({"game/chess/sparrowkvmj/res/filemd5List.json", listOf({{"sparrowkvmj/res/g.txt", "g"}}, "2", "1")});
    for (auto* files : {&lobby, &game})
      for (auto& file : *files) writeFile(package / file.name, file.text);
    // The folder has to exist before pack, as zip_open creates the archive but not the folders
    // above it.
    createDirectory(package / "client/res");
    pack(package / "client/res/plaza.zip", lobby);
    pack(package / "client/res/game.zip", game);
    MyApp::quit = [this] { quits++; };
    use("ios");
  }
  ~NewPhone() override {
    logging::sink = nullptr;
    // The replacement captured this, so it must not outlive the test.
    MyApp::quit = quitBefore;
  }
  // May be called again to change the platform. The saved folders are added behind those that
  // prepareClient has left.
  void use(const std::string& platform) {
    prepareClient({.platform = platform, .server = servers.host(), .data = data.path}, package.path);
    searchFolders().insert(searchFolders().end(), folders.begin(), folders.end());  // the screens' own pictures
    ServerInfo.VersionInfo = {};
  }
  bool inLobby() { return run.stage.scene() && !dynamic_cast<WelcomeScene*>(run.stage.scene()); }
  // Gathers the texts on screen at every check, each once, so that read() also finds a tip that
  // has vanished since.
  bool reaches(const std::function<bool()>& place, double limit = 20) {
    return run.until(
        [&] {
          for (auto& text : run.texts())
            if (std::ranges::find(tips, text) == tips.end()) tips.push_back(text);
          return place();
        },
        limit);
  }
  bool startsInto(const std::function<bool()>& place, double limit = 20) {
    // Tips of an earlier start must not answer for this one.
    tips.clear();
    MyApp::run();
    return reaches(place, limit);
  }
  bool entersLobby(double limit = 20) {
    return startsInto([this] { return inLobby(); }, limit);
  }
  bool read(const std::string& text) const { return std::ranges::find(tips, text) != tips.end(); }
  // A missing file reads as "nothing", so tests can compare plain strings.
  std::string local(const std::string& file) { return readFile(installed(file)).value_or("nothing"); }
};
