#include "floor/drive/Driver.h"

#include "floor/draw/Raster.h"
#include "floor/loop/Loop.h"
#include "floor/store/Settings.h"

Driver::Driver() {
  stage.wall = [this] { return wall + stage.now(); };
}

Driver::Driver(double later) : Driver() { wall += later; }

Driver::~Driver() { saveSettings(); }

// Lets answers of local servers arrive before the clock moves.
bool Driver::listen() {
  Loop& loop = Loop::the();
  bool any = false;
  for (int quiet = 0; quiet < 2;) {
    bool inFlight = loop.watching() && (any || loop.changes() != settled_);  // most turns send nothing, and need no wait
    if (loop.turn(loop.busy() ? .01 : quiet && inFlight ? .0002 : 0)) {
      any = true;
      quiet = 0;
    } else if (!loop.busy()) {
      ++quiet;
    }
  }
  settled_ = loop.changes();
  stage.turnEnded();
  return any;
}

void Driver::pass(double seconds) {
  double end = stage.now() + seconds;
  until([&] { return stage.now() >= end; }, seconds);
}

bool Driver::until(const std::function<bool()>& reached, double limit) {
  double end = stage.now() + limit;
  for (;;) {
    listen();
    if (reached()) return true;
    if (stage.now() >= end) return false;
    stage.advance(std::min(std::max(stage.agenda.next(), stage.now()), end));
  }
}

bool Driver::press(Point p) {
  stage.touch({Touch::Began, p});
  pass(.05);
  stage.touch({Touch::Ended, p});
  listen();
  return true;
}

bool Driver::tap(Point p) {
  stage.lastTap_ = {};
  return press(p);
}

bool Driver::doubleTap(Point p, double apart) {
  tap(p);
  pass(apart);
  return press(p);
}

Node* Driver::search(Node& n, const std::function<bool(Node&)>& wanted) {
  if (!n.visible || n.opacity <= 0) return nullptr;
  auto& all = n.sorted();
  for (auto it = all.rbegin(); it != all.rend(); ++it)
    if (Node* found = search(**it, wanted)) return found;
  return wanted(n) ? &n : nullptr;
}

Node* Driver::find(int tag) {
  return stage.scene() ? search(*stage.scene(), [&](Node& n) { return n.tag == tag; }) : nullptr;
}
Node* Driver::find(std::string_view text) {
  if (!stage.scene() || text.empty()) return nullptr;
  if (Node* exact = search(*stage.scene(), [&](Node& n) { return n.reads() == text; })) return exact;
  return search(*stage.scene(), [&](Node& n) { return n.reads().find(text) != std::string_view::npos; });
}

bool Driver::tap(Node& n) { return tap(n.toStage(n.middle())); }
bool Driver::tap(int tag) {
  Node* n = find(tag);
  return n && tap(*n);
}
bool Driver::tap(std::string_view text) {
  Node* n = find(text);
  return n && tap(*n);
}
bool Driver::sees(std::string_view text) { return find(text) != nullptr; }
bool Driver::awaits(std::string_view text, double limit) {
  return until([&] { return sees(text); }, limit);
}

void Driver::drag(Point from, Point to, double seconds) {
  stage.lastTap_ = {};
  stage.touch({Touch::Began, from});
  for (int i = 1; i <= 8; ++i) {
    pass(seconds / 8);
    stage.touch({Touch::Moved, from + (to - from) * (i / 8.)});
  }
  stage.touch({Touch::Ended, to});
  listen();
}

std::vector<std::string> Driver::texts() {
  std::vector<std::string> all;
  if (stage.scene())
    search(*stage.scene(), [&](Node& n) {
      if (!n.reads().empty()) all.emplace_back(n.reads());
      return false;
    });
  return all;
}

std::size_t Driver::drawCalls() {
  Frame frame;
  if (stage.scene()) Atlas::the().keepPacked([&] { Painter(frame).tree(*stage.scene()); });
  return frame.runs.size();
}

Image Driver::look(double scale) { return stage.scene() ? pictureOf(*stage.scene(), scale) : Image(); }
bool Driver::shot(const std::string& file, double scale) { return saveImage(look(scale), file); }
