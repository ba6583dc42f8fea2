// Replays on the web: the hands of a private room, those behind a playback code, and their files, which are fetched once.
#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "client/Web.h"
#include "plaza/media/CachedDownload.h"

struct VideoItem {  // one recorded hand
  std::string VideoNumber;
  uint16_t wKindID = 0;
  uint32_t MappedNum = 0;
  std::string PlayBackCode, RecordDateStr;
};
using VideoList = std::vector<VideoItem>;

struct VideoAnswer {
  VideoList list;         // empty: none was found
  bool answered = false;  // did the web answer at all?
  std::string message;
};

class VideoService {
 public:
  void onInitData();

  // A result of false means that nothing was sent and no callback follows: the service is off, or the number is invalid.
  const VideoList* GetVideoList(uint32_t dwMappedNum) const;  // as fetched before, since the lobby began
  bool LoadVideoInfoByHttp(uint32_t dwMappedNum, uint16_t wKindID, Reply<VideoAnswer>);
  bool LoadShortVideoInfoByHttp(const std::string& code, Reply<VideoAnswer>) const;

  std::optional<std::string> GetVideoData(const std::string& number) const;  // the whole file, from the cache
  bool DownLoadVideoData(const std::string& number, Reply<bool> arrived);
  void forget(const std::string& number) const;  // a file that turned out to be no replay

  void ShareGameVideo(const std::string& title, const std::string& message, const VideoItem&) const;

 private:
  static bool holdsHead(const std::string& file);
  bool serves(const std::string& number) const;
  bool bServer = false;
  CachedDownload files_{"videodata", holdsHead, 0};
  std::map<uint32_t, VideoList> VideoListInfo;
};
inline VideoService VideoControl;
