// Pictures that come once and stay: a file in the cache, or a download that says when it has arrived. What fails is tried again
// at once, three times; then it rests until somebody asks anew.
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
    std::function<void()> arrived;
  };
  explicit CachedDownload(std::string folder) : folder_(std::move(folder)) {}
  void begin();  // with every lobby: what was under way is forgotten, the cache stays
  bool good() const { return good_; }
  std::string find(const Wish&);  // the picture's path, or nothing yet

 private:
  struct Errand {
    Wish wish;
    std::string url;
    int failCount = 0;
  };
  void fetch(const std::string& file);
  void fetchFrom(const std::string& file);
  void failed(const std::string& file);
  std::string cached(const std::string& file) const;
  std::string coming(const std::string& part) const;

  std::string folder_;
  bool good_ = false;
  std::map<std::string, Errand> errands_;
  Life life_;
};
