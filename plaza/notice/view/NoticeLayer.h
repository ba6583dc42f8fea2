// A document over the page: rules, agreements, the station's notices.
//
//   Dialogs::open(*this, NOTICE, {NoticeArgs::GameRules, kind});
#pragma once
#include <string>

#include "client/Dialog.h"
#include "plaza/lobby/Dialogs.h"

class NoticeLayer : public Dialog {
 public:
  explicit NoticeLayer(NoticeArgs);  // those for tabs have no frame of their own

  static bool onGetHtmlFile(const std::string& src,
                            const std::string& dst);  // copies the text between the markers; false: there is none

 private:
  void dismiss() override;
  NoticeArgs::Type noticetype_;
};
