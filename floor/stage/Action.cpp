#include "floor/stage/Action.h"

#include <algorithm>
#include <cmath>

#include "floor/stage/Motion.h"

Action::Action(std::unique_ptr<Motion> m) : motion(std::move(m)) {}
Action::Action(Action&&) noexcept = default;
Action::~Action() = default;

namespace {
struct Span : Motion {  // lasts for a time and may change the node on the way
  double seconds, start = 0;
  std::function<Change(Node&)> make;
  Change change;
  Curve curve = [](double part) { return part; };
  Span(double s, std::function<Change(Node&)> m) : seconds(std::max(s, 0.)), make(std::move(m)) {}
  void begin(Node& n, double at) override {
    start = at;
    if (make) change = make(n);
  }
  double step(Node&, double now) override {
    bool over = now >= due();
    if (change) change(over ? 1 : curve((now - start) / seconds));
    return over ? due() : Never;
  }
  double due() const override { return start + seconds; }
  bool smooth() const override { return bool(make); }
};

struct Call : Motion {
  std::function<void(Node&)> fn;
  double at = 0;
  explicit Call(std::function<void(Node&)> f) : fn(std::move(f)) {}
  void begin(Node&, double t) override { at = t; }
  double step(Node& n, double) override {
    auto keep = fn;  // the call may stop the steps it belongs to
    keep(n);
    return at;
  }
  double due() const override { return at; }
};

struct Row : Motion {  // one after the other, some times over
  std::vector<Action> all;
  int times, left = 0;
  std::size_t at = 0;
  double roundBegan = 0;
  Row(int n, std::vector<Action> a) : all(std::move(a)), times(n) {}
  void begin(Node& n, double t) override {
    left = times;
    at = 0;
    roundBegan = t;
    if (!all.empty()) all[0].motion->begin(n, t);
  }
  double step(Node& n, double now) override {
    if (all.empty() || times == 0) return now;
    auto alive = n.token();
    for (;;) {
      double ended = all[at].motion->step(n, now);
      if (ended == Never || alive.expired()) return Never;
      if (++at == all.size()) {
        if (left > 0 && --left == 0) return ended;
        at = 0;
        if (ended <= roundBegan) ended = now + 1. / 60;  // a round without length must not spin
        roundBegan = ended;
      }
      all[at].motion->begin(n, ended);
      if (all[at].motion->due() > now && !all[at].motion->smooth()) return Never;
    }
  }
  double due() const override { return all.empty() ? 0 : all[at].motion->due(); }
  bool smooth() const override { return !all.empty() && all[at].motion->smooth(); }
  bool calm() const override { return times < 0 || (!all.empty() && all[at].motion->calm()); }
};

struct Ornament : Row {
  using Row::Row;
  bool calm() const override { return true; }
};

struct Side : Motion {  // all at once, until the last has ended
  std::vector<Action> all;
  std::vector<double> ends;
  explicit Side(std::vector<Action> a) : all(std::move(a)) {}
  void begin(Node& n, double t) override {
    ends.assign(all.size(), Never);
    for (auto& a : all) a.motion->begin(n, t);
  }
  double step(Node& n, double now) override {
    double last = 0;
    for (std::size_t i = 0; i < all.size(); ++i) {
      if (ends[i] == Never) ends[i] = all[i].motion->step(n, now);
      last = std::max(last, ends[i]);
    }
    return last;
  }
  double due() const override {
    double first = Never;
    for (std::size_t i = 0; i < all.size(); ++i)
      if (ends[i] == Never) first = std::min(first, all[i].motion->due());
    return first;
  }
  bool smooth() const override {
    for (std::size_t i = 0; i < all.size(); ++i)
      if (ends[i] == Never && all[i].motion->smooth()) return true;
    return false;
  }
};

Point between(Point a, Point b, double part) { return a + (b - a) * part; }
Action now(std::function<void(Node&)> fn) { return Action(std::make_unique<Call>(std::move(fn))); }
}  // namespace

Action change(double seconds, std::function<Change(Node&)> begin) {
  return Action(std::make_unique<Span>(seconds, std::move(begin)));
}
Action change(double seconds, Change how) {
  return change(seconds, [how = std::move(how)](Node&) { return how; });
}
double easeOut(double part) { return 1 - std::pow(1 - part, 3); }
double easeInOut(double part) { return part < .5 ? 4 * std::pow(part, 3) : 1 - 4 * std::pow(1 - part, 3); }
Action eased(Action action, Curve curve) {
  if (auto* span = dynamic_cast<Span*>(action.motion.get())) span->curve = curve;
  return action;
}
Action wait(double seconds) { return change(seconds, std::function<Change(Node&)>()); }
Action call(std::function<void()> fn) {
  return now([fn = std::move(fn)](Node&) { fn(); });
}
Action moveTo(Point to, double s) {
  return change(s, [to](Node& n) -> Change { return [&n, from = n.pos, to](double part) { n.pos = between(from, to, part); }; });
}
Action moveBy(Point by, double s) {
  return change(s, [by](Node& n) -> Change { return [&n, from = n.pos, by](double part) { n.pos = from + by * part; }; });
}
Action scaleTo(Point to, double s) {
  return change(s,
                [to](Node& n) -> Change { return [&n, from = n.scale, to](double part) { n.scale = between(from, to, part); }; });
}
Action scaleTo(double to, double s) { return scaleTo({to, to}, s); }
Action fadeTo(int opacity, double s) {
  return change(s, [opacity](Node& n) -> Change {
    return [&n, from = n.opacity, opacity](double part) { n.opacity = from + int(std::lround((opacity - from) * part)); };
  });
}
Action fadeIn(double s) { return fadeTo(255, s); }
Action fadeOut(double s) { return fadeTo(0, s); }
Action rotateBy(double degrees, double s) {
  return change(s, [degrees](Node& n) -> Change {
    return [&n, from = n.rotation, degrees](double part) { n.rotation = std::fmod(from + degrees * part, 360); };
  });
}
Action spin(double s) { return repeat(std::numeric_limits<int>::max(), rotateBy(360, s)); }
Action hide() {
  return now([](Node& n) { n.visible = false; });
}
Action removeSelf() {
  return now([](Node& n) { n.remove(); });
}
Action togetherOf(std::vector<Action> all) { return Action(std::make_unique<Side>(std::move(all))); }
Action repeatOf(int times, std::vector<Action> all) { return Action(std::make_unique<Row>(times, std::move(all))); }
Action ornamentOf(std::vector<Action> all) { return Action(std::make_unique<Ornament>(1, std::move(all))); }
