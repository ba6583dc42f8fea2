/*
 * Plays a sample replay up to a chosen moment and pauses it there, so the picture is the same
 * however long the test waits afterwards. The moment is a step number or a text on the screen.
 */
#include "tests/gallery/Gallery.h"
#include "tests/support/SampleReplay.h"

static constexpr char Bar[] = "plaza/table/view/VideotapeLayer.cpp";

static VideoPlayback& watch(Driver& run, const std::function<bool(VideoPlayback&)>& until) {
  auto& scene = sampleLobby(run);
  scene.onStartGameVideo(57, sampleReplay(4));
  auto& playback = replayBar(run, scene)->playback();
  run.until([&] { return until(playback); }, 200);
  playback.onVideoPause();
  return playback;
}

static Exhibit playing{"replay", Bar, [](Driver& run) { watch(run, [](auto& at) { return at.step() == 30; }); }};
static Exhibit offer{"replay-offer", Bar, [](Driver& run) { watch(run, [&](auto&) { return run.sees("过"); }); }};
static Exhibit folded{"replay-folded", Bar, [](Driver& run) {
                        // Stops two steps before the end, then changes seats and taps the spread
                        // button.
                        watch(run, [](auto& at) { return at.step() == at.steps() - 2; }).changeSeat(1, 3);
                        run.tap(VideotapeLayer::BT_SPREAD);
                      }};
static Exhibit ended{"replay-end", Bar, [](Driver& run) { watch(run, [&](auto&) { return run.sees("自己"); }); }};
