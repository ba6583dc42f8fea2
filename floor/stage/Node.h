// A node of the tree that is drawn and touched. Its appearance is plain data: set a field, and the next frame shows it.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "floor/base/Geometry.h"
#include "floor/base/Life.h"
#include "floor/stage/Action.h"

class Painter;

struct Touch {
  enum Phase { Began, Moved, Ended, Cancelled } phase;
  Point at;  // on the stage
};
enum class Key { Backspace, Delete, Left, Right, Home, End, Return };

// A transform from a node's coordinates to those around it.
struct Affine {
  double a = 1, b = 0, c = 0, d = 1, x = 0, y = 0;
  Point operator()(Point p) const { return {a * p.x + c * p.y + x, b * p.x + d * p.y + y}; }
  Affine operator*(const Affine& inner) const;
  Point back(Point) const;
};

class Node {
 public:
  Point pos, anchor = Centre, scale{1, 1};
  Size size;            // {0, 0}: as large as what it shows
  double rotation = 0;  // degrees, clockwise
  int opacity = 255;    // opacity, tint and grey reach down to all children
  Colour tint = White;
  bool grey = false;
  bool visible = true;   // hidden: neither drawn nor touched, with all children
  bool clips = false;    // children are drawn and touched only inside its box
  bool repeats = false;  // made for quick taps, such as a digit: the second tap of a double tap counts too
  int z = 0, tag = -1;   // drawn by z, then in the order of adding

  Node() = default;
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;
  virtual ~Node();

  template <class T, class... A>
  T& add(Place p, A&&... a) {
    return static_cast<T&>(adopt(&p, std::make_unique<T>(std::forward<A>(a)...)));
  }
  template <class T, class... A>
  T& add(A&&... a) {  // for nodes that position themselves
    return static_cast<T&>(adopt(nullptr, std::make_unique<T>(std::forward<A>(a)...)));
  }
  Node& adopt(const Place*, std::unique_ptr<Node>);  // adds a node that was made elsewhere, such as by a registry
  void remove();                                     // detaches now, frees at the end of the turn: safe in its own handlers
  void clear();                                      // removes all children

  template <class... A>
  void run(A... a) {  // one after the other
    start(steps(std::move(a)...));
  }
  void stopActions();
  void after(double seconds, std::function<void()>);
  void every(double seconds, std::function<void()>);
  template <class F>
  Bound<F> bind(F fn) const {
    return life_.bind(std::move(fn));
  }
  std::weak_ptr<void> token() const { return life_.token(); }  // expires when the node is removed

  double width() const { return box().w; }
  double height() const { return box().h; }
  Size box() const;
  Point middle() const { return {width() / 2, height() / 2}; }  // of its own box: where a centred child goes
  Point toLocal(Point onStage) const;
  Point toStage(Point) const;
  Affine frame() const;             // from its own units to its parent's
  bool under(Point onStage) const;  // whether the point is inside its box

  Node* parent() const { return parent_; }
  Node* child(int tag) const;
  template <class T>
  T* child() const {  // the first child of that kind
    for (auto& one : children_)
      if (auto* t = dynamic_cast<T*>(one.get())) return t;
    return nullptr;
  }
  const std::vector<std::unique_ptr<Node>>& children() const { return children_; }
  template <class T>
  T* above() const {  // the nearest ancestor of that type
    for (Node* n = parent_; n; n = n->parent_)
      if (auto* t = dynamic_cast<T*>(n)) return t;
    return nullptr;
  }
  bool onStage() const { return onStage_; }

 protected:
  virtual void entered() {}                             // on the stage and fully constructed: a base class may call virtuals here
  virtual void leaving() {}                             // called on the whole subtree before anything is freed
  virtual bool touched(const Touch&) { return false; }  // Began: true claims the touch
  virtual bool takesOver(Point /*from*/, Point /*to*/) { return false; }  // true: steals its children's touch
  virtual void typed(std::string_view) {}                                 // for the node that has the keyboard
  virtual void composing(std::string_view) {}
  virtual void pressed(Key) {}
  virtual void focusLost() {}
  virtual bool covers() const { return false; }  // true: no key reaches what lies below it
  virtual bool keyBack() { return false; }       // for the topmost node that covers; false: the scene gets the key
  virtual void draw(Painter&) const {}
  virtual Size natural() const { return {}; }            // its size when `size` is not set
  virtual std::string_view reads() const { return {}; }  // its visible text; tests find it by this

 private:
  friend class Stage;
  friend class Painter;
  friend class Driver;
  void start(std::vector<Action>);
  void enter();
  void leave();
  void end();
  std::vector<std::unique_ptr<Node>>& sorted();

  Node* parent_ = nullptr;
  bool onStage_ = false;
  uint32_t addOrder_ = 0;  // order of adding among its siblings
  std::vector<std::unique_ptr<Node>> children_;
  Life life_, actions_;
};
