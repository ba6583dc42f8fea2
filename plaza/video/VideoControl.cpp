/*
 * Fetches lists of recorded games, downloads the recordings and shares links to them. onInitData()
 * decides in bServer whether the service can be used at all, and the requests, file access and
 * sharing refuse to work without it. Lists found by table number are remembered in VideoListInfo,
 * while recordings are files named after their number, managed by files_. Requests return false
 * when nothing was started, and in that case done is not called.
 */
#include "plaza/video/VideoControl.h"

#include <cstdio>

#include "client/GameListInfo.h"
#include "client/PlazaConfig.h"
#include "client/Profile.h"
#include "client/df.h"
#include "floor/base/Lookup.h"
#include "floor/net/Http.h"
#include "floor/store/Files.h"
#include "plaza/share/ShareHelp.h"
#include "plaza/user/WebActions.h"
#include "wire/VideoRecords.h"

void VideoService::onInitData() {
  VideoListInfo.clear();
  // The file store is started only if the build has a video version, and it must begin before
  // good() is asked on the next line.
  if (appdf.VideoVersion) files_.begin();
  bServer = appdf.VideoVersion && files_.good();
}

static std::string address(const std::string& action) {
  // The test server is reached at another host and through another handler than the regular video
  // service.
  if (df::TEST_SERVER) return funex::webUrl(appdf.WebAddress, "/Ashx/GroService.ashx?action=" + action);
  return funex::webUrl(appdf.VideoHost, "/Ashx/ProService.ashx?action=" + action);
}

static funex::Form stamped(funex::Form form) {
  return std::move(form) + funex::Form{funex::servertime("ServerTime"), funex::stationid("StationID")};
}

// ---- Lists

static VideoAnswer readAnswer(const funex::WebResult& result) {
  VideoAnswer answer{{}, result.answered, result.Message};
  // A refusal leaves the list empty but keeps the server's message and the mark that it answered.
  if (!result.Result) return answer;
  answer.list = readEach(result.Data["list"], [](const Value& row) {
    return VideoItem{row["VideoNumber"].text(), uint16_t(row["KindID"].number()), uint32_t(row["MappedNum"].number()),
                     row["PlayBackCode"].text(), row["RecordDateStr"].text()};
  });
  return answer;
}

const VideoList* VideoService::GetVideoList(uint32_t dwMappedNum) const { return lookUp(VideoListInfo, dwMappedNum); }

bool VideoService::LoadVideoInfoByHttp(uint32_t dwMappedNum, uint16_t wKindID, Reply<VideoAnswer> done) {
  if (!bServer || !dwMappedNum) return false;
  auto form = stamped({funex::userid("UserID"), funex::password("Password"), {"MappedNum", dwMappedNum}});
  funex::onHttpJsionTable({address("GetVideoList"), form}, done.bind([=, this](const funex::WebResult& result) {
    auto answer = readAnswer(result);
    // The rows take the kind and table number that were asked for, whatever the answer says, so
    // they agree with the key they are stored under.
    for (auto& item : answer.list) item.wKindID = wKindID, item.MappedNum = dwMappedNum;
    // An empty answer does not wipe out a list that is already known.
    if (!answer.list.empty()) VideoListInfo[dwMappedNum] = answer.list;
    // After a successful answer the caller gets the remembered list, even if this answer had no
    // rows: three rows known and none sent still gives three. After a failure the list stays empty
    // and the message explains why.
    if (auto* known = GetVideoList(dwMappedNum); known && result.Result && result.Data) answer.list = *known;
    done(answer);
  }));
  return true;
}

// Here the rows keep the kind and table number that the server sent, as the caller has only the
// code. Nothing goes into VideoListInfo.
bool VideoService::LoadShortVideoInfoByHttp(const std::string& code, Reply<VideoAnswer> done) const {
  if (!bServer) return false;
  auto form = stamped({{"BackCode", code}});
  funex::onHttpJsionTable({address("GetVideoInfoList"), form}, done.bind([done](const funex::WebResult& result) {
    auto answer = readAnswer(result);
    if (!result.answered) answer.message = "查找录像信息失败！";
    // A successful answer without rows would otherwise look like silence; a message from the
    // server takes precedence.
    if (result.Result && result.Data && answer.list.empty() && answer.message.empty()) answer.message = "无此回放码录像信息！";
    done(answer);
  }));
  return true;
}

// ---- Files

bool VideoService::holdsHead(const std::string& file) { return readFile(file).value_or("").size() >= wireSize<VideoHead>; }

// The number comes from outside and names a file, so only digits will do.
bool VideoService::serves(const std::string& number) const {
  // "123" passes, while "12a", "../1" and an empty number do not.
  return bServer && !number.empty() && number.find_first_not_of("0123456789") == std::string::npos;
}

std::optional<std::string> VideoService::GetVideoData(const std::string& number) const {
  // Nothing can mean two things: the number was refused, or there is no such file yet.
  return serves(number) ? readFile(files_.cached(number + ".video")) : std::nullopt;
}

void VideoService::forget(const std::string& number) const {
  // The result is ignored, so forgetting a recording that was never downloaded does no harm.
  if (serves(number)) std::remove(files_.cached(number + ".video").c_str());
}

static void askAddress(const std::string& number, const Reply<std::string>& found) {
  funex::WebAction action{address("GetVideoInfo"), stamped({{"VideoNumber", number}})};
  httpGet(action.url + action.body(), found.bind([found](const Answer& answer) {
    // The reply's text is itself the address. One without "video" in it, such as an error text, is
    // passed on as empty.
    found(answer.good() && answer.text.find("video") != std::string::npos ? answer.text : "");
  }));
}

bool VideoService::DownLoadVideoData(const std::string& number, Reply<bool> arrived) {
  if (!serves(number)) return false;
  // The part has its own ending, and GetVideoData() reads only ".video", so it does not take the
  // part for a recording.
  files_.download({.file = number + ".video",
                   .part = number + ".tmpv",
                   .address = [number](const Reply<std::string>& found) { askAddress(number, found); },
                   .arrived = [arrived] { arrived(true); },
                   .failed = [arrived] { arrived(false); }});
  return true;
}

// ---- Links

void VideoService::ShareGameVideo(const std::string& title, const std::string& message, const VideoItem& video) const {
  // A link needs kind, playback code and table number; if one is missing, nothing is shared and
  // nobody is told.
  if (!bServer || !video.wKindID || video.PlayBackCode.empty() || !video.MappedNum) return;
  // "VideoNum" carries the playback code here, not the VideoNumber that names the files.
  funex::WebAction page{
      serviceUrl("WXVideoShare.aspx?"),
      {funex::stationid("StationID"), {"VideoNum", video.PlayBackCode}, {"MapID", video.MappedNum}, {"KindID", video.wKindID}}};
  ShareHelp::shareUrlByWeChat({title, message, page.url + page.bare().body(), GameListInfo.getShareIconPath(video.wKindID)});
}

static const bool begins = PlazaConfig::step("VideoControl", [] { VideoControl.onInitData(); });
