#include "gallery/Gallery.h"
#include "plaza/notice/view/CRichNotify.h"
#include "plaza/notice/view/TopInfoView.h"

static Exhibit marquees{"marquees", "plaza/notice/view/CRichNotify.cpp", [](Driver& run) {
                          auto& scene = run.show<Scene>();
                          scene.add<Sprite>(Middle, "ui/lobby");
                          scene.add<TopInfoView>(at(667, 704));
                          scene.add<CRichNotify>(at(594, 632));
                          auto& pushed = scene.add<CRichNotify>(at(594, 500));
                          pushed.onChangePushNotify({{0, noticePieces("恭喜#0xFF4030#青岚听雨客#自摸清一色，赢得#0xFFE060#28,800#金币！"), 1}});
                          run.pass(6.2);
                        }};
