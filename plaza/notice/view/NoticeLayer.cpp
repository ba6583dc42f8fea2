#include "plaza/notice/view/NoticeLayer.h"

#include "client/GameListInfo.h"
#include "client/Profile.h"
#include "client/Web.h"
#include "floor/store/Files.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/notice/view/HtmlModuleLayer.h"
#include "plaza/user/ServerManage.h"

namespace {
struct Kind {
  const char* title;     // none: no frame either
  const char* document;  // a file, or a web page that asks for the station
  const char* query = nullptr;
};
constexpr const char *Notify = "GameNotice.aspx?StationID=", *Match = "GameMatch.aspx?PlazaStation=";
constexpr Kind Kinds[] = {
    {"ui/dialog_notice", Notify, "&TypeID=1&KindID=0"},
    {"ui/dialog_rules", nullptr},
    {"ui/dialog_agreement", "plaza/res/info/agreement.html"},
    {nullptr, Notify, "&TypeID=1&KindID=0"},
    {nullptr, Notify, "&TypeID=2&KindID=1"},
    {"ui/dialog_rules", "plaza/res/info/roll_help"},
    {"ui/dialog_match_rules", Match, "&TypeID=1&MatchID="},
    {"General/title_user_agree", "plaza/res/info/user_agreement.html"},
    {"ui/dialog_minors", "plaza/res/info/anti_indulgence.html"},
};

std::string addressOf(NoticeArgs notice) {
  auto [type, id] = notice;
  auto& kind = Kinds[type - 1];
  if (kind.query) {
    auto page = serviceUrl(kind.document) + std::to_string(appdf.STATION_ID) + kind.query;
    return type == NoticeArgs::MatchRules ? page + std::to_string(id) : page;
  }
  if (type != NoticeArgs::GameRules && type != NoticeArgs::WheelRules) return kind.document;
  if (type == NoticeArgs::GameRules && !id) return {};
  auto rule = kind.document ? kind.document : GameListInfo.getGameRulePath(id);
  auto page = installed(rule + ".html");
  return NoticeLayer::onGetHtmlFile(findFile(rule + ".vert"), page) ? page : "";
}

DialogStyle styleOf(NoticeArgs notice) {
  auto* title = Kinds[notice.type - 1].title;
  if (!title) return {.back = BackKey::ToPage, .dim = 0};  // a tab's content
  return {.frame = "ui/panel_notice", .title = title, .at = {667, 358}};
}
}  // namespace

NoticeLayer::NoticeLayer(NoticeArgs notice) : Dialog(styleOf(notice)), noticetype_(notice.type) {
  if (style.frame)
    frame.add<HtmlModuleLayer>(at(frame.middle() - Point{0, 3}), addressOf(notice), Size{1020, 550});
  else
    frame.add<HtmlModuleLayer>(at(667, 315), addressOf(notice), Size{1200, 540});
}

// On the home page the day's events follow the station's notices.
void NoticeLayer::dismiss() {
  auto* scene = noticetype_ == NoticeArgs::Notices ? above<ClientScene>() : nullptr;
  if (close() && scene && scene->shows(df::SCENE_GAMELIST) && !ServerManage.GetRecordActive()) scene->onShowActive();
}

bool NoticeLayer::onGetHtmlFile(const std::string& src, const std::string& dst) {
  auto document = funex::markedText(readFile(src).value_or(""));
  return writeFile(dst, document) && !document.empty();
}

static const bool known = Dialogs::announce<NoticeLayer>(NOTICE);
