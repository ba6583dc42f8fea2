#include "floor/stage/Node.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "floor/stage/Motion.h"
#include "floor/stage/Stage.h"

Affine Affine::operator*(const Affine& in) const {
  return {a * in.a + c * in.b, b * in.a + d * in.b,     a * in.c + c * in.d,
          b * in.c + d * in.d, a * in.x + c * in.y + x, b * in.x + d * in.y + y};
}
Point Affine::back(Point p) const {
  double area = a * d - b * c;
  if (area == 0) return {Never, Never};  // shrunk to nothing: no point lies there
  double px = p.x - x, py = p.y - y;
  return {(d * px - c * py) / area, (a * py - b * px) / area};
}

Node::~Node() = default;

Size Node::box() const {
  if (size.w != 0 && size.h != 0) return size;
  Size own = natural();
  return {size.w != 0 ? size.w : own.w, size.h != 0 ? size.h : own.h};
}

Affine Node::frame() const {
  Size s = box();
  double turn = -rotation * std::numbers::pi / 180;
  double cos = rotation != 0 ? std::cos(turn) : 1, sin = rotation != 0 ? std::sin(turn) : 0;
  Affine m{cos * scale.x, sin * scale.x, -sin * scale.y, cos * scale.y, pos.x, pos.y};
  Point shift = m({-anchor.x * s.w, -anchor.y * s.h});
  m.x = shift.x;
  m.y = shift.y;
  return m;
}

Point Node::toStage(Point p) const {
  for (const Node* n = this; n; n = n->parent_) p = n->frame()(p);
  return p;
}
Point Node::toLocal(Point p) const {
  if (parent_) p = parent_->toLocal(p);
  return frame().back(p);
}
bool Node::under(Point onStage) const {
  Size s = box();
  return Rect{0, 0, s.w, s.h}.holds(toLocal(onStage));
}

Node* Node::child(int wanted) const {
  for (auto& c : children_)
    if (c->tag == wanted) return c.get();
  return nullptr;
}

Node& Node::adopt(const Place* place, std::unique_ptr<Node> made) {
  Node& n = *made;
  if (place) {
    n.pos = place->pos;
    n.anchor = place->anchor;
    if (place->tag != -1) n.tag = place->tag;
    if (place->z) n.z = place->z;
  }
  static uint32_t added = 0;
  n.parent_ = this;
  n.addOrder_ = ++added;
  children_.push_back(std::move(made));
  if (onStage_) n.enter();
  return n;
}

void Node::enter() {
  if (onStage_) return;
  onStage_ = true;
  entered();
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->enter();  // entered() may have added some
}

void Node::leave() {
  if (onStage_) guarded("leaving", [this] { leaving(); });
  for (std::size_t i = 0; i < children_.size(); ++i) children_[i]->leave();
}

void Node::end() {
  onStage_ = false;
  life_.end();
  actions_.end();
  Stage& stage = Stage::the();
  if (stage.finger_ == this) stage.finger_ = nullptr;
  if (stage.lastTap_.taker == this) stage.lastTap_.taker = nullptr;
  if (stage.focus_ == this) stage.focusOn(nullptr);
  for (auto& c : children_) c->end();
}

void Node::remove() {
  if (!parent_) return;
  leave();
  if (!parent_) return;  // leaving() has removed it already
  auto& all = parent_->children_;
  auto me = std::ranges::find_if(all, [this](auto& c) { return c.get() == this; });
  auto self = std::move(*me);
  all.erase(me);
  parent_ = nullptr;
  end();
  Stage::the().removed_.push_back(std::move(self));
}

void Node::clear() {
  while (!children_.empty()) children_.back()->remove();
}

std::vector<std::unique_ptr<Node>>& Node::sorted() {
  auto before = [](auto& a, auto& b) { return a->z != b->z ? a->z < b->z : a->addOrder_ < b->addOrder_; };
  if (!std::ranges::is_sorted(children_, before)) std::ranges::sort(children_, before);
  return children_;
}

namespace {
struct Running : Task {
  Node& node;
  Action road;
  Running(Node& n, Action a) : node(n), road(std::move(a)) { look(); }
  void look() {
    due = road.motion->due();
    smooth = road.motion->smooth();
    calm = road.motion->calm();
  }
  bool step(double now) override {
    if (road.motion->step(node, now) != Never) return false;
    look();
    return true;
  }
  bool seen() const override {
    const Node* n = &node;
    while (n && n->visible) n = n->parent();
    return !n;
  }
};
}  // namespace

void Node::start(std::vector<Action> all) {
  Agenda& agenda = Stage::the().agenda;
  Action road = repeatOf(1, std::move(all));
  road.motion->begin(*this, agenda.now());
  auto task = std::make_unique<Running>(*this, std::move(road));
  task->life = actions_.token();
  agenda.add(std::move(task));
}

void Node::stopActions() { actions_.renew(); }
void Node::after(double seconds, std::function<void()> fn) {
  Stage::the().agenda.add(life_.token(), seconds, false, std::move(fn));
}
void Node::every(double seconds, std::function<void()> fn) {
  Stage::the().agenda.add(life_.token(), seconds, true, std::move(fn));
}
