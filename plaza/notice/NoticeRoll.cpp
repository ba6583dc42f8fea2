#include "plaza/notice/NoticeRoll.h"

#include <algorithm>

#include "client/Profile.h"
#include "client/df.h"
#include "plaza/user/GlobalUserItem.h"

std::vector<std::string> stationNotices() {
  auto notices = ServerNotify.getServerNotifyInfo(int(stationID()));
  if (notices.empty()) notices = ServerNotify.getServerNotifyInfo(appdf.STATION_ID);
  if (notices.empty()) notices = {"欢迎您进入" + df::platformTitle() + ",祝您游戏愉快！"};
  return notices;
}

const std::vector<NoticePiece>& NoticeRoll::next() {
  pushed_ = m_nCurIndex < m_listPushData.size();
  if (pushed_)
    line_ = m_listPushData[m_nCurIndex].szMessageContent;
  else if (m_nCurIndex < m_listNotifyData.size())
    line_ = {{Gold, m_listNotifyData[m_nCurIndex]}};
  else
    line_.clear();
  return line_;
}

void NoticeRoll::finished() {
  if (pushed_ && ServerNotify.pushDataShowed(m_listPushData[m_nCurIndex].id))
    m_listPushData.erase(m_listPushData.begin() + std::ptrdiff_t(m_nCurIndex));
  else
    ++m_nCurIndex;
  if (m_nCurIndex >= (pushed_ ? m_listPushData.size() : m_listNotifyData.size())) m_nCurIndex = 0;
}

bool NoticeRoll::onChangeNotify(std::vector<std::string> notices) {
  if (notices.empty()) return false;
  m_listNotifyData = std::move(notices);
  if (!m_listPushData.empty()) return false;
  m_nCurIndex = 0;
  return true;
}

void NoticeRoll::onChangePushNotify(const std::vector<PushNotify>& queue) {
  for (auto& item : queue) {
    bool held = std::ranges::any_of(m_listPushData, [&](auto& one) { return one.id == item.id; });
    if (!held && !item.szMessageContent.empty()) m_listPushData.push_back(item);
  }
}
