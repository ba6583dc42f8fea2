/*
 * Answers at once with a picture's path for a player or a match, and lets CachedDownload fetch
 * what is missing. Heads ask a web page for their address and fall back on an earlier picture or a
 * stock face; a match's picture has an address built from its number, and an empty path until it
 * is there. Arrivals are announced, and the caller then asks again for the path.
 */
#include "plaza/media/HeadControl.h"

#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "client/df.h"
#include "floor/net/Http.h"

void HeadService::onInit() {
  downloads_.begin();
  last_.clear();
}

std::string HeadService::getFaceRes(uint8_t gender, int face) {
  // Only the last digit of the face counts, so 13 gives picture 3; a gender other than
  // GENDER_MANKIND uses the second set of ten.
  return std::string("Head/face_x_") + (gender == df::GENDER_MANKIND ? "0" : "1") + std::to_string(face % 10);
}

std::string HeadService::getMemberRes(int order) {
  if (order <= 0) return {};
  return std::string("Benefit/diamond_type_") + (order <= 8 ? "6" : order <= 11 ? "9" : order <= 14 ? "12" : "15");
}

// The service cuts ".jpg" to ".jp"; and an address that ends in "0" means full size, where 96 pixels will do.
static std::string mended(std::string url) {
  // A reply without an address in it becomes empty, which CachedDownload treats as a failure and
  // tries again.
  if (url.find("http") == std::string::npos) return {};
  if (url.ends_with("0")) return url.replace(url.size() - 1, 1, "96");
  return url.ends_with(".jp") ? url + "g" : url;
}

static void askAddress(uint32_t user, int32_t custom, const Reply<std::string>& found) {
  auto page = trialUrl("CustomFace.aspx?UserID=") + std::to_string(user) + "&CustomID=" + std::to_string(custom);
  httpGet(page + "&TypeID=1", found.bind([found](const Answer& answer) { found(answer.good() ? mended(answer.text) : ""); }));
}

HeadPath HeadService::getHeadPath(const HeadOwner& user) {
  if (!user.dwUserID) return {getFaceRes(df::GENDER_SECRET, 0)};
  HeadPath face{getFaceRes(user.cbGender, user.wFaceID)};
  if (!user.dwCustomID) return face;
  auto id = user.dwUserID;
  // As a signed number the unknown picture reads -1 in the file's name and in the query, not
  // 4294967295; listeners get the unsigned form back.
  auto custom = int32_t(user.dwCustomID);  // -1: a new picture whose number is unknown
  auto name = std::to_string(id) + "_" + std::to_string(custom) + "ex";
  auto path = downloads_.find({.file = name + ".jpg",
                               .part = name + ".head",
                               .address = [=](const Reply<std::string>& found) { askAddress(id, custom, found); },
                               .arrived = [=, this] { arrivals_(id, uint32_t(custom)); }});
  // The number is part of the file's name, so a changed picture misses the cache at first. Until
  // it arrives last_ still yields the player's earlier one, and only a player with none there gets
  // the stock face.
  if (!path.empty()) last_[id] = path;
  auto own = last_.find(id);
  return own == last_.end() ? face : HeadPath{own->second, true};
}

std::string MatchPictures::getImagePath(uint32_t dwMatchID) {
  if (!dwMatchID) return {};
  auto id = std::to_string(dwMatchID);
  // The search starts behind the double slash of the scheme, so the next slash ends the host and
  // the path is cut off. If there is no further slash the whole text is kept.
  auto host = appdf.URL_LUA.substr(0, appdf.URL_LUA.find('/', appdf.URL_LUA.find("//") + 2));
  auto url = host + "/loader/kvgame/app/Image/Match_" + id + ".png";
  return downloads_.find({.file = id + "_ex.png",
                          .part = id + "_" + id + "ex.image",
                          .address = [url](const Reply<std::string>& found) { found(url); },
                          .arrived = [this, dwMatchID] { onDownloadInfo(dwMatchID); }});
}

// The initialiser runs with the program's static set-up and hands over both starts; the second is
// handed over only if the first call returns true.
static const bool begins = PlazaConfig::step("HeadControl", [] { HeadControl.onInit(); }) &&
                           PlazaConfig::step("ImageDownload", [] { ImageDownload.onInit(); });
