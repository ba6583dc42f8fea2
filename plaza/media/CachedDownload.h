// Files that come once and stay, such as heads and replays: in the cache, or a download that says when it has arrived. What fails
// is tried again at once, a few times; then it rests until somebody asks anew.
#pragma once
#include <functional>
#include <map>
#include <string>

#include "floor/base/Life.h"

class CachedDownload {
 public:
  struct Wish {
    std::string file, part;                           // its name in the cache, and while it comes
    std::function<void(Reply<std::string>)> address;  // nothing: there is none
    std::function<void()> arrived, failed = {};
  };
  using Check = bool (*)(const std::string& file);  // is it worth keeping? Asked off the thread
  static bool isPicture(const std::string& file);
  explicit CachedDownload(std::string folder, Check keeps = isPicture, int retries = 3)
      : folder_(std::move(folder)), keeps_(keeps), retries_(retries) {}
  void begin();  // with every lobby: what was under way is forgotten, the cache stays
  bool good() const { return good_; }
  std::string find(const Wish&);  // the file's path, or nothing yet
  void download(const Wish&);     // if it is on its way already, the newer wish hears of it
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
