#include "client/ClientUpdate.h"

#include <algorithm>

#include "floor/base/Chance.h"
#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/store/Digest.h"
#include "floor/store/Files.h"

void ClientUpdate::upDateClient(Reply<int, std::string> progress, Reply<Result> result) {
  StopCheck();
  progress_ = std::move(progress);
  result_ = std::move(result);
  if (!createDirectory(places_.savepath)) return timeout_.after(0, [this] { end({false, "创建文件夹失败！"}); });
  timeout_.after(TIME_DELAY, [this] { end({false, "overtime"}); });
  funex::onHttpJsionTable({places_.newfileurl}, work_.bind([this](funex::WebResult answer) { takeList(answer.text); }));
}

void ClientUpdate::StopCheck() {
  work_.renew();
  timeout_.stop();
}

void ClientUpdate::end(Result result) {
  StopCheck();
  result_(std::move(result));
}

static bool contradicts(const Value& told, const Value& expected) { return told && expected && told != expected; }

void ClientUpdate::takeList(const std::string& answer) {
  timeout_.stop();
  response_ = answer;
  auto list = FileList::read(response_);
  if (!list && places_.newfileurl.find("json") == std::string::npos) list = FileList::read(response_ = funex::markedText(answer));
  if (!list) return end({false, "同步服务器资源失败！"});
  if (contradicts(list->name, places_.name) || contradicts(list->kind, places_.kind))
    return end({false, "对比更新文件信息错误！"});
  if (!list->safe) return end({false, "同步文件损坏！"});

  auto compare = [list = *list, places = places_] { return list.missing(places.movepath, FileList::load(places.curfile)); };
  Loop::the().work<std::vector<FileList::File>>(compare, work_.bind([this](std::vector<FileList::File> missing) {
    say("ClientUpdate", missing.size(), "files to fetch");
    downList_ = std::move(missing);
    next_ = 0;
    attempts_ = 0;
    allSize_ = curSize_ = 0;
    for (auto& file : downList_) allSize_ += file.size;
    fetch();
  }));
}

void ClientUpdate::fetch() {
  if (next_ == downList_.size()) return moveDownFileTo();
  auto& file = downList_[next_];
  if (attempts_++ == 0) curSize_ += file.size;
  progress_(allSize_ > 0 ? int(std::clamp<int64_t>(curSize_ * 100 / allSize_, 0, 100)) : 0, file.name);
  auto came = [this](Answer answer) {
    if (answer.good()) return verify();
    if (attempts_ < Attempts) return fetch();
    end({false, "同步文件失败"});
  };
  httpDownload(address(file), places_.savepath + file.place(), work_.bind(came), {}, FileTimeout);
}

static std::string encodedPath(const std::string& place) {
  std::string path;
  for (char sign : place) path += sign == '/' ? "/" : percentEncoded({&sign, 1});
  return path;
}

std::string ClientUpdate::address(const FileList::File& file) const {
  auto query = places_.exinfo;
  if (query.empty())
    query = "rand=" + std::to_string(int64_t(Stage::the().wall() * 1000)) + "." + std::to_string(roll(0, 999'999));
  return places_.downUrl + encodedPath(file.place()) + "?" + query;
}

void ClientUpdate::verify() {
  auto& file = downList_[next_];
  auto digest = [come = places_.savepath + file.place()] { return getFileMd5(come); };
  Loop::the().work<std::string>(digest, work_.bind([this](std::string found) {
    if (found != downList_[next_].md5) return end({false, "同步文件损坏！"});
    next_++;
    attempts_ = 0;
    fetch();
  }));
}

static bool moveAll(const ClientUpdate::Places& places, const std::vector<FileList::File>& files, const std::string& list) {
  for (auto& file : files) {
    if (moveFile(places.savepath + file.place(), places.movepath + file.place())) continue;
    say("ClientUpdate", "cannot put", file.place(), "into place");
    return false;
  }
  if (!writeFile(places.curfile, list)) return false;
  removeDirectory(places.savepath);
  return true;
}

void ClientUpdate::moveDownFileTo() {
  auto move = [places = places_, files = downList_, list = response_] { return moveAll(places, files, list); };
  Loop::the().work<bool>(move, work_.bind([this](bool moved) { end({moved, "", !moved}); }));
}
