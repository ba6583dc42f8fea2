// Which line a marquee shows next. What the gateway pushes goes first, until each was shown often enough; then the station's
// own notices come round in turn. Both lists share one index, and a push waits until the current pass ends.
#pragma once
#include <string>
#include <vector>

#include "plaza/link/ServerNotify.h"

std::vector<std::string> stationNotices();  // of the player's station, else of the build's, else a welcome

class NoticeRoll {
 public:
  static constexpr uint32_t Gold = 0xFFBF7B;

  explicit NoticeRoll(std::vector<std::string> notices) : m_listNotifyData(std::move(notices)) {}
  const std::vector<NoticePiece>& next();  // the line of the coming pass
  void finished();                         // and its end

  bool onChangeNotify(std::vector<std::string>);  // true: the new notices begin at once
  void onChangePushNotify(const std::vector<PushNotify>& queue);

 private:
  std::vector<std::string> m_listNotifyData;
  std::vector<PushNotify> m_listPushData;
  std::vector<NoticePiece> line_;
  std::size_t m_nCurIndex = 0;
  bool pushed_ = false;  // the running line is one of the pushed
};
