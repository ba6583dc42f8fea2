// A document over the page: rules, agreements, the station's notices.
//
//   add<NoticeLayer>(at(0, 0, BottomLeft), NoticeLayer::GameRules, kind);
#pragma once
#include <string>

#include "widget/Modal.h"

class NoticeLayer : public Modal {
 public:
  enum Type { Notices = 1, GameRules, Agreement, NoticesTab, QuestionsTab, WheelRules, MatchRules, UserAgreement, Minors };
  enum { BT_CLOSE = 1 };
  explicit NoticeLayer(int noticetype, int id = 0);  // the game whose rules, or the match; the tabs have no frame of their own

  static bool onGetHtmlFile(const std::string& src, const std::string& dst);  // what stands between the markers; false: nothing
};
