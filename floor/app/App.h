// The program's main loop: window, touch and keys. It sleeps while nothing moves.
#pragma once
#include <functional>
#include <string>

#include "floor/stage/Stage.h"

struct AppEvents {
  std::function<void()> paused, resumed;  // the app goes to the background, and returns
};

class App {
 public:
  explicit App(const std::string& title, double zoom = 1);
  ~App();
  bool good() const;  // false: there is no display
  int run(AppEvents = {});
  void show(Stage&);   // draws one frame of another stage, such as a test's
  static void quit();  // ends the process after this turn
  static bool openAddress(const std::string& url);
  static bool copy(const std::string& text);
  Stage stage;

 private:
  struct Inside;
  std::unique_ptr<Inside> in_;
};
