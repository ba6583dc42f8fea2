// Message handlers by main and sub code. Each is called with the record already read.
#pragma once
#include <functional>
#include <map>
#include <utility>

#include "wire/CmdData.h"

class MessageTable {
 public:
  enum Taken { Nobody, Unreadable, Handled };

  template <class T, class F>
  void on(unsigned main, unsigned sub, F handler) {
    rows_[{main, sub}] = [handler](const CCmd_Data& message) { return handed(readRecord<T>(message.body), handler); };
  }
  template <class T, class F>
  void onList(unsigned main, unsigned sub, F handler) {  // a body of the wrong length is Unreadable
    rows_[{main, sub}] = [handler](const CCmd_Data& message) { return handed(readList<T>(message.body), handler); };
  }
  void on(unsigned main, unsigned sub, std::function<void()> handler) {  // ignores the body
    rows_[{main, sub}] = [handler = std::move(handler)](const CCmd_Data&) { return handler(), true; };
  }
  Taken take(const CCmd_Data& message) const {
    auto row = rows_.find({message.main, message.sub});
    return row == rows_.end() ? Nobody : row->second(message) ? Handled : Unreadable;
  }

 private:
  static bool handed(const auto& record, auto& handler) {
    if (record) handler(*record);
    return record.has_value();
  }
  std::map<std::pair<unsigned, unsigned>, std::function<bool(const CCmd_Data&)>> rows_;
};
