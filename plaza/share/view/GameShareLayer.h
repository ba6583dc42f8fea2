// Shares a picture of what is on the screen: the page is prepared (`pose`), captured and restored, and the picture goes to a
// messaging app.
//
//   add<GameShareLayer>(*this, ScreenShare{.file = "scale_tmp_share_score.jpg", .pose = bind(…), .restore = bind(…)});
//   shareScreen(*this, ShareHelp::Moments, {…});   // without the chooser
//
// The page is restored as soon as its picture is taken, so an app that never reports back leaves no button hidden. The player is
// told of every outcome by a toast.
#pragma once
#include <string>
#include <vector>

#include "client/Dialog.h"
#include "plaza/share/ShareHelp.h"

struct ScreenShare {
  std::string file;  // in the writable folder
  double scale = .5;
  int kind = 0;            // the game whose icon goes with it
  Reply<> pose = {};       // hide buttons, show logo and code
  Reply<> restore = {};    // follows every pose
  Reply<> cancelled = {};  // the chooser was closed without a choice
  Reply<bool> done = {};   // was it shared?
};

// What is captured needs a size, and must draw its own background: else pass the scene.
void shareScreen(Node& what, ShareHelp::Channel, const ScreenShare&);

class GameShareLayer : public Dialog {
 public:
  // It offers WeChat's two channels and the others that are given: ShareHelp::otherChannels() for all of the edition.
  GameShareLayer(Node& what, ScreenShare, const std::vector<ShareHelp::Channel>& others = {});

 private:
  void dismiss() override;
  ScreenShare share_;
};

// The foot of a shared picture: one of these mottos, and the download code.
void addShareFoot(Node& parent, const std::vector<std::string>& mottos);
