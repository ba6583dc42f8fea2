// Brings a folder up to date with the file list of the download host: what is new, changed or damaged is fetched, proved
// by its digest and moved into place when everything has come.
#pragma once
#include <string>
#include <vector>

#include "client/FileList.h"
#include "client/Web.h"
#include "floor/base/Life.h"
#include "floor/stage/Timer.h"

class ClientUpdate {
 public:
  struct Places {
    std::string newfileurl;      // the new list; an address without "json" answers with a marked page
    std::string savepath;        // what has come waits here
    std::string curfile;         // the installed list
    std::string downUrl;         // a file is fetched from here + path + name
    std::string movepath;        // and lands at here + path + name
    std::string exinfo;          // the query of every file's address; empty: one that no cache knows
    Value name = {}, kind = {};  // what the new list must not contradict
  };
  struct Result {
    bool good = false;
    std::string message = {};
    bool movefail = false;  // everything came, but could not be put into place
  };
  static constexpr double TIME_DELAY = 5;  // seconds to wait for the list
  static constexpr double Patience = 60;   // seconds of silence within a file
  static constexpr int Attempts = 4;       // for each file

  explicit ClientUpdate(Places places) : places_(std::move(places)) {}
  void upDateClient(Reply<int, std::string> progress, Reply<Result>);  // percent of the whole, name of the file
  void StopCheck();                                                    // nothing more is heard of this run

 private:
  void takeList(const std::string& answer);
  void fetch();
  void prove();
  void moveDownFileTo();
  void end(Result);
  std::string address(const FileList::File&) const;

  Places places_;
  Reply<int, std::string> progress_;
  Reply<Result> result_;
  std::string response_;
  std::vector<FileList::File> downList_;
  std::size_t next_ = 0;
  int attempts_ = 0;
  int64_t allSize_ = 0, curSize_ = 0;
  Timer clock_;
  Life work_;
};
