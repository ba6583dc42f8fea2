// An event with any number of listeners. Each stays subscribed as long as its Reply is alive.
#pragma once
#include <vector>

#include "floor/base/Life.h"

template <class... A>
class Signal {
 public:
  void listen(Reply<A...> listener) {
    std::erase_if(listeners_, [](auto& one) { return !one; });
    listeners_.push_back(std::move(listener));
  }
  void operator()(A... a) const {
    auto all = listeners_;  // a listener may add another
    for (auto& listener : all) listener(a...);
  }

 private:
  std::vector<Reply<A...>> listeners_;
};
