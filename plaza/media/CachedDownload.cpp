/*
 * Fetches files into a cache folder, with one errand for each file name. An errand asks for its
 * address, downloads to a temporary file, has it checked on a worker thread and moves it into the
 * cache; a failure on the way leads to failed(), which tries again or gives up. The callbacks are
 * bound to life_, and later steps rely on their errand still being in the map.
 */
#include "plaza/media/CachedDownload.h"

#include "client/Profile.h"
#include "floor/draw/Image.h"
#include "floor/loop/Loop.h"
#include "floor/net/Http.h"
#include "floor/stage/Stage.h"
#include "floor/store/Files.h"

static constexpr int MostPixels = 1 << 21;  // a page may show many heads, each as large as its player sent it

std::string CachedDownload::cached(const std::string& file) const { return installed(folder_ + "/" + file); }
std::string CachedDownload::coming(const std::string& part) const { return installed(folder_ + "/tmpdown/" + part); }

void CachedDownload::begin() {
  // Renewing the life cuts off callbacks of the earlier start; one that still ran after the clear
  // would look up an errand that is gone, and at() would throw.
  life_.renew();
  errands_.clear();
  removeDirectory(coming({}));
  good_ = createDirectory(coming({}));
}

std::string CachedDownload::find(const Wish& wish) {
  if (!good_) return {};
  if (fileExists(cached(wish.file))) return cached(wish.file);
  download(wish);
  return {};
}

void CachedDownload::download(const Wish& wish) {
  auto [errand, fresh] = errands_.try_emplace(wish.file);
  // A running errand keeps its address and its count of failures; only the wish is exchanged.
  errand->second.wish = wish;
  if (fresh) fetch(wish.file);
}

void CachedDownload::fetch(const std::string& file) {
  errands_.at(file).wish.address(life_.bind([=, this](std::string url) {
    errands_.at(file).url = url;
    url.empty() ? failed(file) : fetchFrom(file);
  }));
}

bool CachedDownload::isPicture(const std::string& file) {
  auto bytes = readFile(file).value_or("");
  // The end marker is sought after the last start of scan, so that of an embedded thumbnail does
  // not count. A JPEG without a scan counts as cut too.
  bool cutJpeg = bytes.starts_with("\xff\xd8") && bytes.find("\xff\xd9", bytes.rfind("\xff\xda")) == bytes.npos;
  auto size = imageSize(file);
  return !cutJpeg && size.w * size.h <= MostPixels && loadImage(file);  // the decoder would fill the rest of a cut JPEG with grey
}

void CachedDownload::fetchFrom(const std::string& file) {
  auto& errand = errands_.at(file);
  auto part = coming(errand.wish.part);
  httpDownload(errand.url, part, life_.bind([=, this](const Answer& answer) {
    if (!answer.good()) return failed(file);
    Loop::the().work<bool>([keeps = keeps_, part] { return keeps(part); }, life_.bind([=, this](bool worthIt) {
      if (!worthIt || !moveFile(part, cached(file))) return failed(file);
      // The callback is copied because erasing destroys the errand that holds it. Erasing first
      // lets the callback ask for the same file anew.
      auto arrived = errands_.at(file).wish.arrived;
      errands_.erase(file);
      arrived();
    }));
  }));
}

void CachedDownload::failed(const std::string& file) {
  auto& errand = errands_.at(file);
  // With 3 retries the first three failures see 0, 1 and 2 and try again; the fourth sees 3 and
  // gives up. Failures to get an address count as well.
  if (errand.failCount++ < retries_) {
    // An empty address means that the first step failed, so it is asked for again; otherwise only
    // the download is repeated.
    auto again = [=, this] { errands_.at(file).url.empty() ? fetch(file) : fetchFrom(file); };
    return Stage::the().agenda.add(life_.token(), RetryPause, false, again);
  }
  auto tell = errand.wish.failed;
  errands_.erase(file);
  if (tell) tell();
}
