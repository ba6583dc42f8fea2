/*
 * Pictures the running notices and the notice pages. The helper loads a profile and makes a scene
 * with the lobby backdrop. Notice pages are fetched from practice servers started for that
 * exhibit, except the lost one, which is pointed at a host that should not answer.
 */
#include "client/Profile.h"
#include "floor/store/Files.h"
#include "plaza/notice/view/CRichNotify.h"
#include "plaza/notice/view/NoticeLayer.h"
#include "plaza/notice/view/TopInfoView.h"
#include "practice/PracticeServers.h"
#include "tests/gallery/Gallery.h"

static Scene& lobby(Driver& run) {
  loadProfile({.platform = "ios"});
  auto& scene = run.show<Scene>();
  scene.add<Sprite>(Middle, "ui/lobby");
  return scene;
}

static Exhibit marquees{
    "marquees", "plaza/notice/view/CRichNotify.cpp", [](Driver& run) {
      auto& scene = lobby(run);
      scene.add<TopInfoView>(at(667, 704));
      scene.add<CRichNotify>(at(594, 632));
      auto& pushed = scene.add<CRichNotify>(at(594, 500));
      // Hash signs split the text, and a colour stands before the piece it applies to: the name
      // gets 0xFF6050, the sum 0xFFE060.
      pushed.onChangePushNotify({{0, noticePieces("恭喜#0xFF6050#青岚听雨客#自摸清一色，赢得#0xFFE060#28,800#金币！"), 1}});
      // Lets the lines run well into their course before the picture.
      run.pass(6.2);
    }};
static Exhibit notice(const char* name, NoticeArgs::Type type, int id = 0) {
  return {name, "plaza/notice/view/NoticeLayer.cpp", [=](Driver& run) {
            auto& scene = lobby(run);
            // The servers live only until this function returns, so the page and its pictures must
            // be loaded by then; hence the waits below.
            PracticeServers servers({.media = shipped("media")});
            appdf.ServiceHost = servers.host();
            scene.add<NoticeLayer>(at(0, 0, BottomLeft), NoticeArgs{type, id});
            run.until([&] { return !run.sees("正在打开…"); });
            run.pass(1);  // for its pictures
          }};
}
static Exhibit news = notice("notice-station", NoticeArgs::Notices), rules = notice("notice-rules", NoticeArgs::GameRules, 57),
               agreement = notice("notice-agreement", NoticeArgs::UserAgreement),
               minors = notice("notice-minors", NoticeArgs::Minors);
static Exhibit lost{"notice-lost", "plaza/notice/view/HtmlModuleLayer.cpp", [](Driver& run) {
                      auto& scene = lobby(run);
                      appdf.ServiceHost = "127.0.0.1:1";
                      scene.add<NoticeLayer>(at(0, 0, BottomLeft), NoticeArgs{});
                      // The opening text also goes away on failure, which leaves the error state
                      // to be pictured.
                      run.until([&] { return !run.sees("正在打开…"); });
                    }};
