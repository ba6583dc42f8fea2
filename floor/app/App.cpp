#include "floor/app/App.h"

#include <SDL.h>
#include <poll.h>
#if __has_include(<malloc.h>)
#include <malloc.h>
#endif

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <ctime>
#include <thread>

#include "floor/app/Canvas.h"
#include "floor/base/Log.h"
#include "floor/loop/Loop.h"
#include "floor/sound/Sound.h"
#include "floor/store/Settings.h"
#include "floor/widget/Desktop.h"

static bool ending = false;
static constexpr double FrameTime = 1. / 60, OrnamentFrameTime = 1. / 20;
static constexpr double WheelStep = 90;    // how far one notch scrolls
static constexpr double SharpFrom = 1.15;  // pixels for one unit, from which the large pictures are drawn

static double sinceBoot() {  // runs on while the phone sleeps
  timespec now;
  clock_gettime(CLOCK_BOOTTIME, &now);
  return double(now.tv_sec) + double(now.tv_nsec) / 1e9;
}

// Where the stage lies in a window. A phone stretches it over the screen; a desktop window of another shape gets bars.
static Rect stageIn(int w, int h) {
  std::string_view system = SDL_GetPlatform();
  if (system == "Android" || system == "iOS") return {0, 0, double(w), double(h)};
  double scale = std::min(w / Screen.w, h / Screen.h);
  double x = std::floor((w - Screen.w * scale) / 2), y = std::floor((h - Screen.h * scale) / 2);
  return {x, y, w - 2 * x, h - 2 * y};
}

struct App::Inside {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  std::unique_ptr<Canvas> canvas;
  double began = sinceBoot();
  Frame now, shown, old;
  bool again = true;  // the window must be redrawn even if the tree is unchanged
  double lastFade = 0, lastFrame = 0;

  // Wakes SDL's event wait when the loop has something ready, then waits until that was handled.
  std::thread watcher;
  std::atomic<bool> stop = false;
  std::mutex lock;
  std::condition_variable handed;
  bool ready = false;

  double clock() const { return sinceBoot() - began; }
  void watch() {
    while (!stop) {
      pollfd one{Loop::the().descriptor(), POLLIN, 0};
      if (::poll(&one, 1, -1) <= 0) continue;
      std::unique_lock guard(lock);
      ready = true;
      SDL_Event wake{};
      wake.type = SDL_USEREVENT;
      SDL_PushEvent(&wake);
      handed.wait(guard, [this] { return !ready || stop; });
    }
  }
  void watchOn() {
    std::lock_guard guard(lock);
    ready = false;
    handed.notify_all();
  }
  void endWatch() {
    {
      std::lock_guard guard(lock);
      stop = true;
    }
    handed.notify_all();
    Loop::the().post([] {});  // wakes the thread if it is still waiting
    if (watcher.joinable()) watcher.join();
  }

  const Node* typing = nullptr;  // the field that the keyboard is open for
  void handOn(Stage&, const SDL_Event&, const AppEvents&);
  void listenForText(Stage&);
  double due(const Agenda&) const;
  void show(Stage&);
  Rect place() const {  // in the units of the mouse
    int w = 1, h = 1;
    SDL_GetWindowSize(window, &w, &h);
    return stageIn(w, h);
  }
  Point onStage(int x, int y) const {
    Rect in = place();
    return {(x - in.x) * Screen.w / in.w, Screen.h - (y - in.y) * Screen.h / in.h};
  }
};

// Without a display SDL falls back to an off-screen driver; that is accepted only when asked for.
static bool displayed() {
  std::string_view driver = SDL_GetCurrentVideoDriver();
  return SDL_getenv("SDL_VIDEODRIVER") || (driver != "offscreen" && driver != "dummy");
}

App::App(const std::string& title, double zoom) : in_(new Inside) {
#ifdef __GLIBC__
  mallopt(M_MMAP_THRESHOLD, 1 << 20);  // the memory of a large picture goes back to the system when it is freed,
  mallopt(M_TRIM_THRESHOLD, 4 << 20);  // and that of small ones waits for the next page's
#endif
  SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
  if (SDL_Init(SDL_INIT_VIDEO) != 0 || !displayed()) return;
  SDL_StopTextInput();
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
  in_->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, int(Screen.w * zoom),
                                 int(Screen.h * zoom), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (in_->window) in_->context = SDL_GL_CreateContext(in_->window);
  if (!in_->context) {
    say("App", "no window:", SDL_GetError());
    return;
  }
  SDL_GL_SetSwapInterval(0);  // paced here: vertical sync may be missing
  in_->canvas = std::make_unique<Canvas>();
  in_->watcher = std::thread([in = in_.get()] { in->watch(); });
}

App::~App() {
  in_->endWatch();
  if (in_->context) SDL_GL_DeleteContext(in_->context);
  if (in_->window) SDL_DestroyWindow(in_->window);
  useSoundDevice(false);
  SDL_Quit();
}

bool App::good() const { return in_->context != nullptr; }
void App::show(Stage& other) { in_->show(other); }
void App::quit() { ending = true; }
bool App::openAddress(const std::string& url) {
  for (auto scheme : {"https://", "http://", "tel:"})  // the desktop would start a program for any other
    if (url.starts_with(scheme)) return SDL_OpenURL(url.c_str()) == 0;
  say("App", "does not open", url);
  return false;
}
bool App::copy(const std::string& text) { return SDL_SetClipboardText(text.c_str()) == 0; }

static void press(Stage& stage, const SDL_KeyboardEvent& key) {
  switch (key.keysym.sym) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return stage.keyBack();
    case SDLK_BACKSPACE:
      return stage.press(Key::Backspace);
    case SDLK_DELETE:
      return stage.press(Key::Delete);
    case SDLK_LEFT:
      return stage.press(Key::Left);
    case SDLK_RIGHT:
      return stage.press(Key::Right);
    case SDLK_HOME:
      return stage.press(Key::Home);
    case SDLK_END:
      return stage.press(Key::End);
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return stage.press(Key::Return);
    case SDLK_TAB:
      return focusNextField(key.keysym.mod & KMOD_SHIFT ? -1 : 1);
    case SDLK_v:
      if (key.keysym.mod & KMOD_CTRL)
        if (char* text = SDL_GetClipboardText()) {
          stage.type(text);
          SDL_free(text);
        }
  }
}

void App::Inside::handOn(Stage& stage, const SDL_Event& e, const AppEvents& events) {
  switch (e.type) {
    case SDL_QUIT:
      ending = true;
      break;
    case SDL_MOUSEBUTTONDOWN:
      if (e.button.button == SDL_BUTTON_LEFT) stage.touch({Touch::Began, onStage(e.button.x, e.button.y)});
      break;
    case SDL_MOUSEMOTION:
      if (e.motion.state & SDL_BUTTON_LMASK) stage.touch({Touch::Moved, onStage(e.motion.x, e.motion.y)});
      break;
    case SDL_MOUSEBUTTONUP:
      if (e.button.button == SDL_BUTTON_LEFT) stage.touch({Touch::Ended, onStage(e.button.x, e.button.y)});
      break;
    case SDL_MOUSEWHEEL:
      scrollUnder(onStage(e.wheel.mouseX, e.wheel.mouseY), (e.wheel.preciseX - e.wheel.preciseY) * WheelStep);
      break;
    case SDL_KEYDOWN:
      press(stage, e.key);
      break;
    case SDL_TEXTINPUT:
      stage.type(e.text.text);
      break;
    case SDL_TEXTEDITING:
      stage.compose(e.edit.text);
      break;
    case SDL_WINDOWEVENT:
      again = true;
      if (e.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) Atlas::the().empty();  // glyphs are rendered anew for every size
      break;
    case SDL_RENDER_DEVICE_RESET:
      again = true;
      canvas->forget();
      break;
    case SDL_APP_DIDENTERBACKGROUND:
      if (events.paused) events.paused();
      saveSettings();  // the phone may kill the app without notice
      break;
    case SDL_APP_DIDENTERFOREGROUND:
      again = true;
      if (events.resumed) events.resumed();
  }
}

// The keyboard comes with a field and goes with it; an input method opens beside it, and a phone keeps it in sight.
void App::Inside::listenForText(Stage& stage) {
  if (typing && !SDL_IsTextInputActive()) stage.focusOn(nullptr);  // the player has put the phone's keyboard away
  if (typing == stage.focus()) return;
  typing = stage.focus();
  if (!typing) return SDL_StopTextInput();
  Rect in = place();
  double kx = in.w / Screen.w, ky = in.h / Screen.h;
  Point low = typing->toStage({0, 0}), high = typing->toStage({typing->width(), typing->height()});
  SDL_Rect field{int(in.x + low.x * kx), int(in.y + (Screen.h - high.y) * ky), int((high.x - low.x) * kx),
                 int((high.y - low.y) * ky)};
  SDL_SetTextInputRect(&field);
  SDL_StartTextInput();
}

// When the loop must wake if nothing comes from outside.
double App::Inside::due(const Agenda& agenda) const {
  if (agenda.lively()) return lastFrame + FrameTime;
  if (agenda.moving()) return std::clamp(agenda.next(), lastFrame + FrameTime, lastFrame + OrnamentFrameTime);
  return agenda.next();
}

void App::Inside::show(Stage& stage) {
  int w, h;
  SDL_GL_GetDrawableSize(window, &w, &h);
  Rect pixels = stageIn(w, h);
  Point scale{pixels.w / Screen.w, pixels.h / Screen.h};
  Atlas::the().serve(Atlas::Reader::Window);
  Picture::useSharp(scale.y >= SharpFrom);
  auto tree = [&](Scene* scene, Frame& into) {
    Painter painter(into, scale);
    if (scene) painter.tree(*scene);
    into.era = Atlas::the().era();
  };
  Atlas::the().keepPacked([&] {
    tree(stage.fading(), old);
    tree(stage.scene(), now);
  });
  lastFrame = clock();  // also when what moves changes nothing in sight
  if (!again && now == shown && lastFade == stage.fade) return;
  canvas->draw(old, now, stage.fade, pixels);
  SDL_GL_SwapWindow(window);
  if (shown.corners.empty()) say("App", "first picture");
  std::swap(shown, now);
  lastFade = stage.fade;
  again = false;
}

int App::run(AppEvents events) {
  if (!good()) return 1;
  useSoundDevice(true);
  Inside& in = *in_;
  while (!ending) {
    double sleep = std::clamp(in.due(stage.agenda) - in.clock(), 0., 3600.);
    SDL_Event e;
    // Touches made during the last turn belong to its time, however long it took: the player had not seen its picture yet.
    SDL_PumpEvents();
    for (; SDL_PeepEvents(&e, 1, SDL_GETEVENT, SDL_MOUSEMOTION, SDL_MOUSEBUTTONUP) > 0; sleep = 0) in.handOn(stage, e, events);
    bool any = in.again && in.shown.corners.empty() ? SDL_PollEvent(&e) : SDL_WaitEventTimeout(&e, int(sleep * 1000 + .999));
    stage.turn(in.clock());  // before the touches, so that one after a pause has the current time
    for (; any; any = SDL_PollEvent(&e))
      if (e.type == SDL_USEREVENT)
        in.watchOn();
      else
        in.handOn(stage, e, events);
    stage.turnEnded();
    in.listenForText(stage);
    bool tooSoon = stage.agenda.moving() && in.clock() < in.lastFrame + FrameTime;
    if (stage.scene() && !tooSoon) in.show(stage);
  }
  saveSettings();
  return 0;
}
