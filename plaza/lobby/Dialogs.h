// Dialogs that any page can open by tag, without including their headers.
//
//   static const bool known = Dialogs::announce<NoticeLayer>(NOTICE);     // at the end of the dialog's own file
//   Dialogs::open(*this, NOTICE, {NoticeArgs::GameRules, kind});         // on any page
#pragma once
#include <any>
#include <functional>
#include <memory>
#include <type_traits>

#include "floor/stage/Node.h"
#include "plaza/lobby/SceneTag.h"
#include "wire/MatchRecords.h"

template <class Args = Nothing>
struct DialogTag {
  const char* name;
};
struct NoticeArgs {
  enum Type { Notices = 1, GameRules, Agreement, NoticesTab, QuestionsTab, WheelRules, MatchRules, UserAgreement, Minors };
  Type type = Notices;
  int id = 0;  // the game kind or the match whose rules are shown
};
struct ReplayCodeArgs {
  std::string code;
};
struct ChoiceArgs {
  Reply<bool> done;  // true: the phone is bound now; for STATION: the station has changed
};
struct MatchRemindArgs {
  MatchRemind match;
  Reply<> enter = {};  // without it the reminder can only be closed
};
inline constexpr DialogTag<MatchRemindArgs> MATCH_REMIND{"CMatchRemind"};
inline constexpr DialogTag<NoticeArgs> NOTICE{"NoticeLayer"};
inline constexpr DialogTag<ReplayCodeArgs> REPLAY_CODE{"OtherVideoDlg"};
inline constexpr DialogTag<ChoiceArgs> BIND_PHONE{"BindPhoneLayer"}, STATION{"CStationConfirm"};
inline constexpr DialogTag<> EVENTS{"ActiveLayer"}, OPTIONS{"OptionLayer"}, POP_SHOP{"PopupShopLayer"};

namespace Dialogs {
using Make = std::function<std::unique_ptr<Node>(const std::any& args)>;
bool announce(const std::string& name, Make);
Node& open(Node& parent, const std::string& name, const std::any& args, Place);

template <class D, class A>
bool announce(DialogTag<A> tag) {
  return announce(tag.name, [](const std::any& args) -> std::unique_ptr<Node> {
    if constexpr (std::is_constructible_v<D, A>)
      return std::make_unique<D>(std::any_cast<A>(args));
    else
      return std::make_unique<D>();
  });
}
template <class A>
Node& open(Node& parent, DialogTag<A> tag, std::type_identity_t<A> args = {}, Place place = at(0, 0, BottomLeft)) {
  return open(parent, tag.name, std::any(std::move(args)), place);
}
bool close(Node& parent, int tag);  // the one with this tag; false: it was not open
}  // namespace Dialogs
