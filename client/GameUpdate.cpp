#include "client/GameUpdate.h"

#include "client/Profile.h"
#include "client/ServerInfo.h"
#include "client/df.h"
#include "floor/base/Log.h"
#include "floor/draw/Picture.h"
#include "floor/loop/Loop.h"
#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/store/Archive.h"
#include "floor/store/Files.h"

static std::string downloads(const GameEntry& game) { return writable("tmpdown/game/" + game.path + "/"); }
static std::string archive(const GameEntry& game) { return downloads(game) + game.name + ".zip"; }

// Caches keep a file for as long as its version lasts.
static std::string version(const GameEntry& game) {
  for (auto& newest : ServerInfo.VersionInfo["game"].list())
    if (newest["id"].text() == std::to_string(game.id)) return newest["logic"].text("00") + "_" + newest["res"].text("00");
  return {};
}
static std::string versionOrTime(const GameEntry& game) {
  auto known = version(game);
  return known.empty() ? std::to_string(int64_t(Stage::the().wall())) : known;
}

void GameUpdate::StartCheck(int kind, Reply<bool> callback) {
  if (refused(kind)) return;
  auto& game = *GameListInfo.find(kind);
  if (game.checking) return GameListInfo.onCheckGame(game, life_.bind([=, this] { StartCheck(kind, callback); }));
  auto state = game.step ? GameListInfo.isGameNeedUpdate(kind) : GameState::Missing;
  if (state == GameState::Current) return Loop::the().post([callback] { callback(true); });

  bool running = jobs_.contains(kind);
  auto& job = jobs_[kind];
  job.callback = std::move(callback);
  if (running) return host_.tell("同步组件调用失败！");
  if (state == GameState::Missing && df::ZipDownSupport) return fetchArchive(game, job);
  fetchFiles(game, job);
}

bool GameUpdate::refused(int kind) {
  if (!GameListInfo.isGameSupport(kind)) {
    host_.endWait();
    host_.tell("当前版本不支持此游戏");
    return true;
  }
  bool base = GameListInfo.isBaseNeedUpdate();
  if (!base && !GameListInfo.isPlazaNeedUpdate()) return false;
  host_.endWait();
  host_.ask(base ? "程序需要更新，是否现在更新?" : "游戏大厅需要更新，是否现在更新?", life_.bind([this](bool yes) {
    if (yes) host_.onExitClient();
  }));
  return true;
}

void GameUpdate::fetchFiles(const GameEntry& game, Job& job) {
  int kind = game.id;
  host_.showWait(life_.bind([this, kind] { onStopDown(kind); }));
  std::string root = appdf.URL_LUA + "script/game/" + game.path + "/";
  job.files = std::make_unique<ClientUpdate>(ClientUpdate::Places{
      .newfileurl = root + game.name + "/res/filemd5List" + (appdf.VERT ? ".vert" : ".json") + "?" + versionOrTime(game),
      .savepath = downloads(game),
      .curfile = game.listFile(),
      .downUrl = root,
      .movepath = game.folder(),
      .exinfo = version(game),
      .name = game.name,
      .kind = std::to_string(kind)});
  auto progress = [this](int percent, std::string) { host_.changeWait("当前游戏下载进度 " + std::to_string(percent) + "%"); };
  job.files->upDateClient(job.life.bind(progress), job.life.bind([this, kind](ClientUpdate::Result result) {
    result.good ? verify(kind, result.message) : end(kind, false, result.message);
  }));
}

void GameUpdate::fetchArchive(const GameEntry& game, Job& job) {
  int kind = game.id;
  host_.showWait(life_.bind([this, kind] { onStopDown(kind); }));
  auto url = appdf.URL_LUA + "script/gamezip/" + game.path + "/" + game.name + ".zip?" + versionOrTime(game);
  auto progress = [this](double part) { host_.changeWait("当前游戏下载进度 " + std::to_string(int(part * 100)) + "%"); };
  httpDownload(url, archive(game), job.life.bind([this, kind](Answer answer) {
    if (!answer.good()) return end(kind, false, "同步文件失败！");
    unpack(kind);
  }),
               job.life.bind(progress), WebTimeout, LongestUpdate);
}

void GameUpdate::unpack(int kind) {
  auto& game = *GameListInfo.find(kind);
  auto& job = jobs_[kind];
  host_.showWait({});  // unpacking cannot be cancelled: it would leave half a game
  auto progress = [this](double part) { host_.changeWait("解压游戏文件 " + std::to_string(int(part * 100)) + "%"); };
  unZipAsync(archive(game), game.folder(),
             job.life.bind([this, kind](bool good) { good ? verify(kind, "解压完成！") : end(kind, false, ""); }),
             job.life.bind(progress));
}

// The files decide: a game that does not match its own list is not installed, whatever the way it came.
void GameUpdate::verify(int kind, const std::string& words) {
  Picture::dropAll();  // pictures of the older version may be cached
  GameListInfo.onCheckGame(*GameListInfo.find(kind), jobs_[kind].life.bind([=, this] {
    bool intact = GameListInfo.find(kind)->md5;
    end(kind, intact, intact ? words : "同步文件损坏！");
  }));
}

void GameUpdate::end(int kind, bool good, const std::string& words) {
  auto job = jobs_.extract(kind);
  if (!good || !job.mapped().files) host_.endWait();  // the wait for an archive has no close button
  if (!words.empty()) host_.tell(words);
  job.mapped().callback(good);
}

void GameUpdate::onStopDown(int kind) { jobs_.erase(kind); }
