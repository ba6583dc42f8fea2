#include "plaza/media/CachedDownload.h"

#include "floor/net/Http.h"
#include "floor/store/Files.h"

static constexpr int Retries = 3;

std::string CachedDownload::cached(const std::string& file) const { return writable(folder_ + "/" + file); }
std::string CachedDownload::coming(const std::string& part) const { return writable(folder_ + "/tmpdown/" + part); }

void CachedDownload::begin() {
  life_.renew();
  errands_.clear();
  removeDirectory(coming({}));
  good_ = createDirectory(coming({}));
}

std::string CachedDownload::find(const Wish& wish) {
  if (!good_) return {};
  if (fileExists(cached(wish.file))) return cached(wish.file);
  if (errands_.try_emplace(wish.file, Errand{wish, {}}).second) fetch(wish.file);
  return {};
}

void CachedDownload::fetch(const std::string& file) {
  errands_.at(file).wish.address(life_.bind([=, this](std::string url) {
    errands_.at(file).url = url;
    url.empty() ? failed(file) : fetchFrom(file);
  }));
}

static bool isPicture(const std::string& file) {
  auto bytes = readFile(file);
  return bytes && (bytes->starts_with("\x89PNG") || bytes->starts_with("\xff\xd8\xff"));
}

void CachedDownload::fetchFrom(const std::string& file) {
  auto& errand = errands_.at(file);
  auto part = coming(errand.wish.part);
  httpDownload(errand.url, part, life_.bind([=, this](const Answer& answer) {
    if (!answer.good() || !isPicture(part) || !moveFile(part, cached(file))) return failed(file);
    auto arrived = errands_.at(file).wish.arrived;
    errands_.erase(file);
    arrived();
  }));
}

void CachedDownload::failed(const std::string& file) {
  auto& errand = errands_.at(file);
  if (errand.failCount++ == Retries)
    errands_.erase(file);
  else if (errand.url.empty())
    fetch(file);
  else
    fetchFrom(file);
}
