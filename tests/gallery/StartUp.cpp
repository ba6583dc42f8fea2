#include "client/Profile.h"
#include "client/UpdateDialog.h"
#include "client/WelcomeScene.h"
#include "tests/gallery/Gallery.h"

static Exhibit startUp{"start-up", "client/WelcomeScene.cpp", [](Driver& run) {
                         loadProfile({.platform = "android"});
                         struct Still : WelcomeScene {
                           void arrived() override { show("同步资源中，请稍候...", 60); }
                         };
                         run.show<Still>();
                         run.pass(.5);  // the logo shines brightest at two seconds
                       }};
static Exhibit newVersion{"new-version", "client/UpdateDialog.h", [](Driver& run) {
                            auto& scene = run.show<Scene>();
                            scene.add<Sprite>(Middle, "background");
                            scene.add<UpdateDialog>(UpdateDialog::NewVersion, scene.bind([](bool) {}));
                          }};
