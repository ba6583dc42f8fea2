// The chat history as a list. Its entries differ in height; cells are made for those in view alone, and used again.
#pragma once
#include <vector>

#include "floor/stage/Timer.h"
#include "floor/widget/Scroller.h"
#include "plaza/talk/ChatRecord.h"

class ChatHistory : public Scroller {
 public:
  enum Voices { Animated, Growing };  // how a voice message looks: an ear that moves, or a bubble as long as the message
  ChatHistory(Size view, const ChatRecord&, Voices = Animated);
  void reload();  // and shows the newest

 private:
  static constexpr int RestingEar = 3;  // the last of its pictures
  struct Cell;
  void laidOut() override;
  void tappedAt(Point) override;
  std::size_t entryAt(double depth) const;
  void play(const ChatEntry&);

  const ChatRecord& record_;
  Voices voices_;
  Node& empty_;
  std::vector<double> ends_;  // of each entry, from the top of the list
  std::vector<Cell*> cells_;
  std::string playing_;  // the file being played; its entry is animated
  int ear_ = RestingEar;
  Timer earClock_, playClock_;
};
