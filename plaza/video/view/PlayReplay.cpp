#include "plaza/video/view/PlayReplay.h"

#include "client/GameListInfo.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/view/ClientScene.h"

static bool playCached(ClientScene& scene, VideoItem video) {  // a copy: the row that holds it goes with its page
  auto data = VideoControl.GetVideoData(video.VideoNumber);
  bool forget = data && scene.onStartGameVideo(video.wKindID, *data) == ClientScene::ReplayFile::Forget;
  if (forget) VideoControl.forget(video.VideoNumber);
  return data.has_value();
}

void playReplay(Node& owner, const VideoItem& video, std::function<void(const std::string&)> failed) {
  auto* scene = ClientScene::current();
  if (!scene) return;
  if (!GameListInfo.isVideoSupport(video.wKindID)) return showToast(scene, "当前客户端版本不支持此游戏录像！", 1.5);
  if (playCached(*scene, video)) return;
  auto download = [&](Reply<bool> ended) {
    if (!VideoControl.DownLoadVideoData(video.VideoNumber, ended)) ended(false);
  };
  waitFor<bool>(owner, download, [=](bool) {
    static constexpr char Words[] = "获取回放数据失败！";
    if (!playCached(*scene, video)) failed ? failed(Words) : showToast(scene, Words);
  });
}
