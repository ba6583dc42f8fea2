#include "client/PackageUpdate.h"

#include "client/Application.h"
#include "client/Profile.h"
#include "client/UpdateDialog.h"
#include "phone/Phone.h"

static void quit(bool) { MyApp::quit(); }

PackageUpdate::PackageUpdate(Show show, std::function<void()> returned) : show_(std::move(show)), returned_(std::move(returned)) {
  anchor = BottomLeft;
  upDateBaseApp();
}

void PackageUpdate::ask(std::string question, std::function<void(bool)> then, QueryDialog::Mode mode) {
  add<FirmQuery>(question, bind(std::move(then)), mode);
}

void PackageUpdate::upDateBaseApp() {
  show_("", percent_ = 0);
  if (appdf.platform == Platform::Windows) return ask("请前往官网下载最新版本!", quit);
  if (appdf.platform == Platform::iOS) return upDateBaseAppByWeb();
  auto heard = bind([this](Value event) { onBaseDownNotify(Value::fromJson(event.text())); });
  auto download = android(MainActivity, "onUpDateBaseApp", {appdf.URL_APP, heard});
  if (download.made) return;
  ask("下载调用失败，错误代码：" + download.value.text("nil") + ",是否前往官网下载?",
      [this](bool yes) { yes ? upDateBaseAppByWeb() : MyApp::quit(); });
}

// The browser takes over. If the player returns without the new version, he is asked again.
void PackageUpdate::upDateBaseAppByWeb() {
  phone().background = bind([this](bool back) {
    if (!back) return;
    remove();
    returned_();
  });
  auto opened = either(android(MainActivity, "OnLoadWeb", {appdf.URL_APP}), ios("jumpTo", {{"url", appdf.URL_APP}}));
  if (!opened.made) ask("加载地址失败！", quit, QueryDialog::ConfirmAlone);
}

void PackageUpdate::onBaseDownNotify(const Value& event) {
  auto status = event["status"].text();
  if (status == "pending") show_("准备中...", percent_);
  if (status == "pause") show_("暂停中...", percent_);
  if (status == "run" && event["msg"].number(-1) >= 0) show_("下载中...", percent_ = int(event["msg"].number()));
  if (status == "fail")
    add<UpdateDialog>(UpdateDialog::Failed, bind([this](bool again) { again ? upDateBaseApp() : MyApp::quit(); }));
  if (status == "success")
    add<UpdateDialog>(UpdateDialog::Ready,
                      bind([this, package = event["msg"].text()](bool yes) { yes ? install(package) : MyApp::quit(); }));
}

void PackageUpdate::install(const std::string& package) {
  if (android(MainActivity, "onStepApk", {package}).made) return MyApp::quit();
  ask("调用安装失败！", quit);
}
