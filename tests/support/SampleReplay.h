// A hand that computers have played, and the lobby that shows it as a replay.
#pragma once
#include "game/sparrowkvmj/engine/GameClientEngine.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/table/view/VideotapeLayer.h"
#include "practice/world/Replays.h"
#include "tests/support/SampleLobby.h"

inline constexpr uint32_t FirstViewer = 12;  // on chair 1

inline HandRecorder sampleRecorder(uint32_t seed, HouseRules rules = {}) {
  return HandRecorder(
      {{0, 11, 100592, 0, "一蓑烟雨", 9}, {1, FirstViewer, 100217, 0, "青岚听雨客", 1}, {2, 13, 100388, 0, "云间鹤", 4}},
      {.cell = 5, .seed = seed, .rules = rules});
}

inline std::string sampleReplay(uint32_t seed, df::CompressKind compression = df::COMPRESS_KIND_ZIP) {
  return replayFile(sampleRecorder(seed).play(), FirstViewer, compression);
}

// The bar of the running replay; nullptr: none has opened.
inline VideotapeLayer* replayBar(Driver& run, ClientScene& scene) {
  run.until([&] { return scene.shows(df::SCENE_GAME); }, .5);
  auto* table = dynamic_cast<GameModel*>(scene.getCurScene());
  return table ? table->control<VideotapeLayer>() : nullptr;
}
