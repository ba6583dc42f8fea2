// Files that are downloaded once and then cached, such as heads and replays. A failed download is retried a few times, and
// after that only when it is requested again.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "floor/base/Life.h"

class CachedDownload {
 public:
  struct Wish {
    std::string file, part;                           // its name in the cache, and its temporary name
    std::function<void(Reply<std::string>)> address;  // nothing: there is none
    std::function<void()> arrived, failed = {};
  };
  using Check = bool (*)(const std::string& file);  // is the file valid? Runs on a worker thread
  static bool isPicture(const std::string& file);
  explicit CachedDownload(std::string folder, Check keeps = isPicture, int retries = 3)
      : folder_(std::move(folder)), keeps_(keeps), retries_(retries) {}
  void begin();  // at every start of the lobby: drops running downloads, keeps the cache
  bool good() const { return good_; }
  std::string find(const Wish&);  // the file's path, or nothing yet
  void download(const Wish&);     // if it is already running, the newer callbacks replace the older
  std::string cached(const std::string& file) const;

 private:
  struct Errand {
    Wish wish;
    std::string url;
    int failCount = 0;
  };
  void fetch(const std::string& file);
  void fetchFrom(const std::string& file);
  void failed(const std::string& file);
  std::string coming(const std::string& part) const;

  std::string folder_;
  Check keeps_;
  int retries_;
  bool good_ = false;
  std::map<std::string, Errand> errands_;
  Life life_;
};
