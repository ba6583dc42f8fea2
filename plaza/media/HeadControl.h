// Which picture is a player's head: one of twenty faces, or his own, which is fetched once. Pages use HeadImage.
#pragma once
#include <cstdint>
#include <map>
#include <string>

#include "floor/base/Signal.h"
#include "plaza/media/CachedDownload.h"

struct HeadOwner {  // any record of a player will do
  uint32_t dwUserID = 0, dwCustomID = 0;
  uint16_t wFaceID = 0;
  uint8_t cbGender = 0;
  HeadOwner() = default;
  template <class User>
    requires requires(const User& u) { u.dwUserID; }
  HeadOwner(const User& u) : dwUserID(u.dwUserID) {
    if constexpr (requires { u.dwCustomID; }) dwCustomID = uint32_t(u.dwCustomID);
    if constexpr (requires { u.wFaceID; }) wFaceID = uint16_t(u.wFaceID);
    if constexpr (requires { u.cbGender; }) cbGender = uint8_t(u.cbGender);
  }
};

struct HeadPath {
  std::string path;
  bool custom = false;  // the player's own
};

class HeadService {
 public:
  using Arrived = Reply<uint32_t, uint32_t>;  // whose, and the number of the picture

  void onInit();
  HeadPath getHeadPath(const HeadOwner&);  // returns at once; listeners are called when a download ends
  void listen(Arrived listener) { arrivals_.listen(std::move(listener)); }

  static std::string getFaceRes(uint8_t gender, int face);
  static std::string getMemberRes(int order);  // the badge, or nothing

 private:
  CachedDownload downloads_{"customImage"};
  std::map<uint32_t, std::string> last_;  // a player's earlier picture stays until the new one is here
  Signal<uint32_t, uint32_t> arrivals_;
};
inline HeadService HeadControl;

class MatchPictures {
 public:
  void onInit() { downloads_.begin(); }
  std::string getImagePath(uint32_t dwMatchID);  // nothing yet: the page shows its own
  Reply<uint32_t> onDownloadInfo;                // a match's picture has arrived

 private:
  CachedDownload downloads_{"downloadImage"};
};
inline MatchPictures ImageDownload;
