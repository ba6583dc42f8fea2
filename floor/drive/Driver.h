// Drives the client in tests: a virtual clock, touches, and searches of the screen. Practice servers on the same loop answer in
// zero virtual time.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "floor/draw/Image.h"
#include "floor/stage/Stage.h"

class Driver {
 public:
  Driver();
  explicit Driver(double later);  // begins so many seconds after the usual date
  ~Driver();
  Stage stage;
  double wall = 1'800'000'000;  // the date at the start

  template <class S, class... A>
  S& show(A&&... a) {
    return stage.enter<S>(0, std::forward<A>(a)...);
  }
  void pass(double seconds);  // virtual time; pending I/O is handled first
  bool until(const std::function<bool()>&, double limit = 10);

  bool tap(Point);                  // a deliberate one, however soon after another
  bool tap(Node&);                  // in its middle
  bool tap(int tag);                // false: not there, or hidden
  bool tap(std::string_view text);  // the node with this text, or the picture with these words
  bool doubleTap(Point, double apart = .2);
  bool doubleTap(const auto& tagOrText, double apart = .2) {
    Node* n = find(tagOrText);
    return n && doubleTap(n->toStage(n->middle()), apart);
  }
  bool sees(std::string_view text);
  bool awaits(std::string_view text, double limit = 30);  // until it is seen
  void drag(Point from, Point to, double seconds = .2);
  void type(std::string_view text) { stage.type(text); }
  Node* find(int tag);
  Node* find(std::string_view text);
  std::vector<std::string> texts();  // every text on the screen, topmost first
  std::size_t drawCalls();           // how many a window would need for this screen
  Image look(double scale = 1);
  bool shot(const std::string& file, double scale = 1);

 private:
  bool listen();
  bool press(Point);
  Node* search(Node&, const std::function<bool(Node&)>&);
  uint64_t settled_ = 0;  // the loop's changes when it last fell quiet
};
