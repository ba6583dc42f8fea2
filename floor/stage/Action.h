// Animation steps for Node::run(). They follow each other without drift, and end with their node.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "floor/base/Geometry.h"

class Node;
struct Motion;

class Action {
 public:
  explicit Action(std::unique_ptr<Motion>);
  Action(Action&&) noexcept;
  ~Action();
  std::unique_ptr<Motion> motion;
};

template <class... A>
std::vector<Action> steps(A... a) {
  std::vector<Action> all;
  all.reserve(sizeof...(a));
  (all.push_back(std::move(a)), ...);
  return all;
}

Action wait(double seconds);
Action call(std::function<void()>);
Action moveTo(Point, double seconds);
Action moveBy(Point, double seconds);
Action scaleTo(double, double seconds);
Action scaleTo(Point, double seconds);
Action fadeTo(int opacity, double seconds);
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action rotateBy(double degrees, double seconds);
Action spin(double secondsEachTurn);  // without end, and unlike forever() at the full frame rate
Action hide();
Action removeSelf();

using Change = std::function<void(double part)>;  // part runs from 0 to 1
Action change(double seconds, Change);
Action change(double seconds, std::function<Change(Node&)> begin);  // when it must first see how the node stands

using Curve = double (*)(double part);
double easeInOut(double part);  // easeInOut and easeOut are cubic
double easeOut(double part);
Action eased(Action, Curve = easeInOut);  // for a single timed step: eased(rotateBy(720, 5))

Action togetherOf(std::vector<Action>);
Action repeatOf(int times, std::vector<Action>);  // below 0: for ever
Action ornamentOf(std::vector<Action>);
template <class... A>
Action together(A... a) {
  return togetherOf(steps(std::move(a)...));
}
template <class... A>
Action repeat(int times, A... a) {
  return repeatOf(times, steps(std::move(a)...));
}
template <class... A>
Action forever(A... a) {  // for decoration: drawn about 20 times a second
  return repeatOf(-1, steps(std::move(a)...));
}
template <class... A>
Action ornament(A... a) {  // runs once, at the frame rate of forever()
  return ornamentOf(steps(std::move(a)...));
}
inline Action pulse(double rest, double peak) {  // an endless double beat of the scale, to draw the eye
  return forever(repeat(2, scaleTo(peak, .5), scaleTo(rest, .5)), wait(.5));
}
