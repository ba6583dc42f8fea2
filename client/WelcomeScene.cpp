#include "client/WelcomeScene.h"

#include <algorithm>

#include "client/Application.h"
#include "client/HuaWei.h"
#include "client/PackageUpdate.h"
#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "client/QueryDialog.h"
#include "client/Start.h"
#include "client/UpdateDialog.h"
#include "client/df.h"
#include "floor/store/Archive.h"
#include "floor/store/Files.h"
#include "phone/Device.h"
#include "phone/Phone.h"

static constexpr double BarWidth = 663, BarHeight = 30;
static constexpr Colour Cream{255, 251, 234, 255}, Mist{238, 247, 238, 255}, Bark{76, 42, 16, 255};

WelcomeScene::WelcomeScene() {
  auto brought = findFile(installed("plaza/general/welcome_bg.png"));  // an update may replace the picture
  if (brought.empty()) {
    auto& view = add<Sprite>(Middle, "background");
    double cover = std::max(Screen.w / std::max(view.width(), 1.), Screen.h / std::max(view.height(), 1.));
    view.scale = {cover, cover};
  } else {
    add<Sprite>(at(0, Screen.h, TopLeft), brought);  // the screen's edges cut it
  }

  auto& logo = add<Sprite>(Middle, "general/res/logo_name_00");
  logo.opacity = 0;
  logo.run(fadeTo(255, 2), forever(fadeTo(128, 2), fadeTo(255, 2)));

  add<Sprite>(at(667, 150), "progress_frame");
  bar_ = &add<Sprite>(at(667 - BarWidth / 2, 150, Left), Picture("progress_image"), Size{1, BarHeight}, Caps{15, 15, 0, 0});
  percent_ = &add<Label>(at(667, 150), "", 22, Cream).outlined(4).strong();
  percent_->outlineColour = Bark;
  tip_ = &add<Label>(at(667, 196), "", 26, Cream).outlined(4);
  showEdition();
}

void WelcomeScene::showEdition() {
  double y = 26;
  for (auto& line :
       {df::PublicationText, df::PublisherText,
        std::string(
            "抵制不良游戏，拒绝盗版游戏。注意自我保护，谨防受骗上当。适度游戏益脑，沉迷游戏伤身。合理安排时间，享受健康生活")}) {
    add<Label>(at(667, y), line, 18, Mist).outlined(3);
    y += 21;
  }
  auto version = std::string("V.") + appdf.letter() + "." + appdf.APP_VERSION + "." + appdf.BASE_LOGIC_VERSION + "." +
                 appdf.BASE_RES_VERSION;
  add<Label>(at(8, 12, Left), version, 16).outlined(3);
}

void WelcomeScene::show(const std::string& tip, int percent) {
  tip_->text = tip;
  showPart(percent);
}

void WelcomeScene::showPart(int percent) {
  bar_->size.w = std::max(1., BarWidth * std::min(percent, 100) / 100);
  percent_->text = percent < 0 ? "" : std::to_string(percent) + "%";
}

answer<bool> WelcomeScene::pause(double seconds) {
  return {*this, [this, seconds](Reply<bool> done) { after(seconds, [done] { done(true); }); }};
}

answer<bool> WelcomeScene::ask(std::string question) {
  return {*this, [this, question](Reply<bool> done) { add<FirmQuery>(question, done); }};
}

answer<bool> WelcomeScene::unpack(std::string archive) {
  return {*this, [this, archive](Reply<bool> done) {
            unZipAsync(findFile(archive), writable(), done, bind([this](double part) { showPart(int(part * 100)); }));
          }};
}

// The market may show the player an update first.
answer<bool> WelcomeScene::askMarket() {
  return {*this, [this](Reply<bool> done) {
            bool asked = HuaWei.init() && HuaWei.checkUpdate(bind([done] { done(true); }));
            if (!asked) after(0, [done] { done(false); });
          }};
}

Steps WelcomeScene::prepare() {
  co_await answer<bool>(*this, [this](Reply<bool> done) { dc::initPermissions(bind([done] { done(true); })); });
  if (appdf.platform == Platform::Android) {
    show("检测华为市场升级信息,请稍候...", -1);
    co_await askMarket();
  }
  unpackOwn();
}

Steps WelcomeScene::unpackOwn() {
  bool known = Value::load(installed("version.plist")) == ownVersions(), unpacked = known;
  while (!unpacked && appdf.platform != Platform::Windows) {
    show("解压大厅文件，请稍候...", -1);
    unpacked = co_await unpack("plaza.zip");
    if (unpacked) {
      showPart(100);
      co_await pause(.5);
      show("解压游戏文件，请稍候...", -1);
      unpacked = co_await unpack("game.zip");
    }
    if (!unpacked) {
      bool again = co_await ask("解压失败，是否重试?");
      if (!again) co_return MyApp::quit();
      continue;
    }
    showPart(100);
    co_await pause(.5);
  }
  if (!known) ownVersions().save(installed("version.plist"));
  findServers();
}

Steps WelcomeScene::findServers() {
  show("获取服务器信息...", 20);
  bool found = co_await answer<bool>(*this, [](Reply<bool> done) { ServerInfo.ReLoadHttpInfo(done); });
  if (!found) ServerInfo.getLocalLogonInfo();
  showPart(40);
  bool known = co_await answer<bool>(*this, [](Reply<bool> done) { ServerInfo.onGetVersionInfo(done); });
  if (!known) co_return EnterClient();
  checkProgram();
}

Steps WelcomeScene::checkProgram() {
  show("程序版本对比，请稍候...", 45);
  auto update = ServerInfo.checkBaseUpdate();
  if (update == Update::None) {
    co_await pause(.5);
  } else {
    bool yes = co_await answer<bool>(*this, [this](Reply<bool> done) { add<UpdateDialog>(UpdateDialog::NewVersion, done); });
    if (yes) {
      add<PackageUpdate>([this](const std::string& tip, int percent) { show(tip, percent); }, [this] { checkProgram(); });
      co_return;
    }
    if (update == Update::Forced) co_return MyApp::quit();
  }
  checkPlaza();
}

Steps WelcomeScene::checkPlaza() {
  show("游戏大厅版本对比，请稍候...", 60);
  auto update = co_await answer<Update>(*this, [](Reply<Update> done) { ServerInfo.checkPlazaUpdate(done); });
  if (update == Update::None) {
    co_await pause(.5);
    EnterClient();
  } else {
    updatePlaza(update);
  }
}

Steps WelcomeScene::updatePlaza(Update kind) {
  show("同步资源中，请稍候...", 0);
  for (;;) {
    update_.emplace(ServerInfo.plazaPlaces());
    auto result = co_await answer<ClientUpdate::Result>(*this, [this](Reply<ClientUpdate::Result> done) {
      update_->upDateClient(bind([this](int percent, std::string file) { show(file, percent); }), done);
    });
    if (result.good) show("同步完成，请稍后!", 100);
    if (result.good || (kind == Update::Offered && !result.movefail)) break;
    bool again = co_await ask("更新失败，是否重新更新?");
    if (!again) co_return MyApp::quit();
  }
  co_await pause(.5);
  EnterClient();
}

void WelcomeScene::EnterClient() {
  removeDirectory(writable("tmpdown"));
  Picture::dropAll();  // new files may have come
  showPart(100);
  after(1.5, PlazaConfig::Load);
}

static const bool known = MyApp::announce("WelcomeScene", [] { return std::make_unique<WelcomeScene>(); });
