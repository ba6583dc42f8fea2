// Updates a folder from the download host's file list: new, changed or damaged files are fetched, checked against their digests,
// and moved into place once all have arrived. After a failure the next update goes on from the files that are there.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "client/FileList.h"
#include "client/Web.h"
#include "floor/base/Life.h"

class ClientUpdate {
 public:
  struct Places {
    std::string newfileurl;      // the new list; an address without "json" answers with a marked page
    std::string savepath;        // temporary folder for the downloads
    std::string curfile;         // the installed list
    std::string downUrl;         // a file is fetched from downUrl + path + name
    std::string movepath;        // a file is installed at movepath + path + name
    std::string exinfo;          // query string of every download; empty: a unique one, to bypass caches
    Value name = {}, kind = {};  // the new list must not name another game
  };
  struct Result {
    bool good = false;
    std::string message = {};
    bool movefail = false;  // all files arrived, but could not be moved into place
  };
  static constexpr double TIME_DELAY = 5;    // seconds without data before the list fails
  static constexpr double FileTimeout = 60;  // seconds without data before a download fails
  static constexpr int Attempts = 4;         // for the list and for each file

  explicit ClientUpdate(Places places) : places_(std::move(places)) {}
  void upDateClient(Reply<int, std::string> progress, Reply<Result>);  // percent of the whole, name of the file
  void StopCheck();                                                    // cancels; no callback follows

 private:
  void fetchList();
  void takeList(const std::string& answer);
  void UpdateFile();
  void fetchFile();
  void tryAgain(void (ClientUpdate::*fetch)(), const char* trouble);
  void verify(std::function<void()> otherwise);  // goes on to the next file if this one is there, complete
  void moveDownFileTo();
  void end(Result);
  std::string address(const FileList::File&) const;

  Places places_;
  Reply<int, std::string> progress_;
  Reply<Result> result_;
  std::string _response;
  std::vector<FileList::File> _downList;
  std::size_t next_ = 0;
  int attempts_ = 0;
  int64_t _allSize = 0, _curSize = 0;
  Life work_;
};
