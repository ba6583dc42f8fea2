// Notices of the station and of the gateway, for whichever page shows a running line.
#pragma once
#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "floor/base/Life.h"

struct NoticePiece {
  std::optional<uint32_t> dwColor;  // 0xRRGGBB; none: the page's own
  std::string szMessage;
  bool operator==(const NoticePiece&) const = default;
};
std::vector<NoticePiece> noticePieces(std::string_view text);  // "0xFF0000#red words#words"

struct PushNotify {
  uint8_t cbType = 0;
  std::vector<NoticePiece> szMessageContent;
  int id = 0, showCount = 0;
};

struct StationNotify {
  std::vector<std::string> info;
  int64_t count = 0, id = 0;
};

struct NoticeBoard {
  static constexpr int PushShowLimit = 3;

  Reply<StationNotify> serverNotifyChange;  // the lobby passes it on to its current page
  Reply<std::vector<PushNotify>> pushNotifyChange;

  void updataTopNotify(int station);  // from the web, once for each station
  std::vector<std::string> getServerNotifyInfo(int station) const;
  void addPushNotify(PushNotify);
  void notifyPushDataChange() const { pushNotifyChange(ListPushNotify); }
  bool pushDataShowed(int id);  // true: shown for the last time, and removed

  std::map<int, StationNotify> ListStationNotify;
  std::vector<PushNotify> ListPushNotify;

 private:
  int PushID = 1;
  Life web_;
};
inline NoticeBoard ServerNotify;
