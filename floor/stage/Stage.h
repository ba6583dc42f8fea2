// The root of the node tree: clock, touch, keys and the current scene. It needs no window.
#pragma once
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

#include "floor/stage/Agenda.h"
#include "floor/stage/Node.h"

class Scene : public Node {
 public:
  Scene();
  virtual void arrived() {}  // the fade-in has ended
  virtual void onKeyBack() {}
};

class Stage {
 public:
  Stage();
  ~Stage();
  static Stage& the();

  double now() const { return agenda.now(); }  // monotonic seconds
  std::function<double()> wall;                // seconds since 1970
  Scene* scene() const { return scene_.get(); }
  template <class S, class... A>
  S& enter(double fade, A&&... a) {  // replaces the scene; no touches during the fade
    return static_cast<S&>(enterScene(fade, std::make_unique<S>(std::forward<A>(a)...)));
  }
  Scene& enterScene(double fade, std::unique_ptr<Scene>);

  void turn(double to);     // reads what has arrived from outside, then advances: no wait ends before its answer was read
  void advance(double to);  // moves the clock and runs all that falls due
  void touch(Touch);        // the second tap of a double tap reaches only a node that `repeats`
  void cancelTouch();
  void keyBack();  // to the topmost dialog, else to the scene
  void type(std::string_view);
  void compose(std::string_view);
  void press(Key);
  Node* focus() const { return focus_; }
  void focusOn(Node*);  // the one node that has the keyboard, or none
  void turnEnded();     // frees what was removed

  Agenda agenda;
  double fade = 0;  // how much of the old scene still shows, 0 to 1
  Scene* fading() const { return old_.get(); }

 private:
  friend class Node;
  friend class Painter;
  friend class Driver;
  void begin(const Touch&);
  bool isSecondTap(Point) const;
  Node* claim(Node&, const Touch&, const Node* only);
  Node* topmost(Node&, const Node* orThis = nullptr);  // the visible node that covers all others
  void toKeyboard(const std::function<void(Node&)>&);
  void sweep();
  std::unique_ptr<Scene> scene_, old_;
  std::vector<std::unique_ptr<Node>> removed_;
  Node *finger_ = nullptr, *focus_ = nullptr;
  Point began_;
  struct {
    Node* taker = nullptr;
    Point at;
    double ended = -1;
  } lastTap_;
  int depth_ = 0;
  Life fadeLife_;
};
