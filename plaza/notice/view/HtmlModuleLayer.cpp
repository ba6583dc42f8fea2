#include "plaza/notice/view/HtmlModuleLayer.h"

#include <algorithm>
#include <deque>
#include <utility>

#include "client/Profile.h"
#include "floor/draw/Image.h"
#include "floor/loop/Loop.h"
#include "floor/net/Http.h"
#include "floor/store/Files.h"
#include "floor/widget/HtmlView.h"
#include "floor/widget/Label.h"
#include "floor/widget/Sprite.h"
#include "phone/Phone.h"

static constexpr double Highest = 2000;
static constexpr int MostPictures = 6;     // of one page
static constexpr unsigned MostFiles = 16;  // more than the open pages show
static constexpr char PictureLost[] = "ui/picture_lost";

// A picture is decoded on the main thread whenever it is drawn, so it is made no larger than the page.
static bool fitPicture(const std::string& file, Size view) {
  auto image = loadImage(file);
  if (!image) return false;
  double share = std::min({1., view.w / image.w, Highest / image.h});
  if (share < 1) image = scaled(image, int(image.w * share), int(image.h * share));
  return saveImage(image, file);
}

// Reads one after the other, because a large JPEG takes 40 MB meanwhile. The answers come together, so that the page is laid out
// once for all.
static void fitInTurn(const std::string& file, Size view, const Reply<bool>& fitted) {
  static std::deque<std::function<void()>> fits, answers;
  fits.push_back([=] {
    Loop::the().work<bool>([=, wanted = bool(fitted)] { return wanted && fitPicture(file, view); }, Always.bind([=](bool good) {
      answers.push_back([=] { fitted(good); });
      fits.pop_front();
      if (!fits.empty()) return fits.front()();
      for (auto& answer : std::exchange(answers, {})) answer();
    }));
  });
  if (fits.size() == 1) fits.front()();
}

static void fetchPicture(const std::string& address, Size view, const Reply<Picture>& arrived) {
  static unsigned next = 0;
  auto file = writable("notice/" + std::to_string(next++ % MostFiles) + ".png");
  Reply<bool> fitted = arrived.bind([=](bool good) {
    Picture::drop(file);
    arrived(good ? file : PictureLost);
  });
  Reply<Answer> came = arrived.bind([=](const Answer& answer) { answer.good() ? fitInTurn(file, view, fitted) : fitted(false); });
  httpDownload(address, file, came);
}

HtmlModuleLayer::HtmlModuleLayer(const std::string& szUrl, Size view) : view_(view) {
  if (szUrl.empty() || appdf.platform == Platform::Windows) return;
  if (szUrl.starts_with("http"))
    load(szUrl);
  else
    show(readFile(findFile(szUrl)).value_or(""));
}

void HtmlModuleLayer::load(const std::string& address) {
  httpGet(address, bind([this](const Answer& page) { show(page.good() ? page.text : "", page.address); }));
  clear();
  add<Label>(at(0, 0).tagged(WEB_RECHARGE), "正在打开…", 24, HintInk);
}

void HtmlModuleLayer::show(const std::string& html, const std::string& address) {
  clear();
  auto fetch = [=, this, left = MostPictures](const std::string& source, const Reply<Picture>& arrived) mutable {
    auto picture = linkedAddress(address, source);
    picture.empty() || left-- <= 0 ? arrived(PictureLost) : fetchPicture(picture, view_, arrived);
  };
  auto& page = add<HtmlView>(at(0, 0).tagged(WEB_RECHARGE), view_, html, address.empty() ? HtmlView::Fetch() : fetch);
  page.linked = [=, this](const std::string& link) {
    auto next = linkedAddress(address, link);
    if (!next.empty() && !link.starts_with('#')) load(next);
  };
  if (page.good()) return;
  page.remove();
  add<Sprite>(at(0, 0).tagged(WEB_RECHARGE), html.empty() ? "ui/page_lost" : "ui/page_refused");
}
