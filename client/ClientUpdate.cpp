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
  if (!createDirectory(places_.savepath)) {
    Reply<> later = work_.bind([this] { end({false, "创建文件夹失败！"}); });
    return Loop::the().post(later);
  }
  attempts_ = 0;
  fetchList();
}

void ClientUpdate::StopCheck() { work_.renew(); }

void ClientUpdate::end(Result result) {
  StopCheck();
  result_(std::move(result));
}

void ClientUpdate::tryAgain(void (ClientUpdate::*fetch)(), const char* trouble) {
  if (++attempts_ == Attempts) return end({false, trouble});
  Stage::the().agenda.add(work_.token(), RetryPause, false, [this, fetch] { (this->*fetch)(); });
}

void ClientUpdate::fetchList() {
  auto came = [this](const Answer& answer) {
    if (answer.silent) return end({false, "overtime"});
    if (!answer.status) return tryAgain(&ClientUpdate::fetchList, "同步服务器资源失败！");
    takeList(answer.good() ? answer.text : "");
  };
  httpGet(places_.newfileurl, work_.bind(came), TIME_DELAY);
}

static bool contradicts(const Value& told, const Value& expected) { return told && expected && told != expected; }

void ClientUpdate::takeList(const std::string& answer) {
  _response = answer;
  auto list = FileList::read(_response, places_.curfile);
  if (!list && places_.newfileurl.find("json") == std::string::npos)
    list = FileList::read(_response = funex::markedText(answer), places_.curfile);
  if (!list) return end({false, "同步服务器资源失败！"});
  if (contradicts(list->name, places_.name) || contradicts(list->kind, places_.kind))
    return end({false, "对比更新文件信息错误！"});
  if (!list->safe) return end({false, "同步文件损坏！"});

  auto compare = [list = *list, places = places_] { return list.missing(places.movepath, FileList::load(places.curfile)); };
  Loop::the().work<std::vector<FileList::File>>(compare, work_.bind([this](std::vector<FileList::File> missing) {
    say("ClientUpdate", missing.size(), "files to fetch");
    _downList = std::move(missing);
    next_ = 0;
    _allSize = _curSize = 0;
    for (auto& file : _downList) _allSize += file.size;
    UpdateFile();
  }));
}

void ClientUpdate::UpdateFile() {
  if (next_ == _downList.size()) return moveDownFileTo();
  auto& file = _downList[next_];
  _curSize += file.size;
  progress_(_allSize > 0 ? int(std::clamp<int64_t>(_curSize * 100 / _allSize, 0, 100)) : 0, file.name);
  attempts_ = 0;
  verify([this] { fetchFile(); });  // an earlier update may have fetched it
}

void ClientUpdate::fetchFile() {
  auto& file = _downList[next_];
  auto came = [this](const Answer& answer) {
    if (!answer.good()) return tryAgain(&ClientUpdate::fetchFile, "同步文件失败");
    verify([this] { end({false, "同步文件损坏！"}); });
  };
  say("ClientUpdate", "开始下载：", address(file));
  httpDownload(address(file), places_.savepath + file.place(), work_.bind(came), {}, FileTimeout, LongestUpdate);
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

void ClientUpdate::verify(std::function<void()> otherwise) {
  auto& file = _downList[next_];
  auto digest = [come = places_.savepath + file.place()] { return getFileMd5(come); };
  Loop::the().work<std::string>(digest, work_.bind([this, otherwise](std::string found) {
    if (found.empty() || found != _downList[next_].md5) return otherwise();
    next_++;
    UpdateFile();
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
  auto move = [places = places_, files = _downList, list = _response] { return moveAll(places, files, list); };
  Loop::the().work<bool>(move, work_.bind([this](bool moved) { end({moved, "", !moved}); }));
}
