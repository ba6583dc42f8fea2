// The chat history of a table: typed texts and voice messages in the order of their arrival.
#pragma once
#include <deque>
#include <string>
#include <vector>

struct ChatEntry {
  std::string szNickName = {};
  bool own = false;
  std::vector<std::string> lines = {};  // of a text
  std::string voice = {};               // else the file of a voice message
  int seconds = 0;
  bool isVoice() const { return !voice.empty(); }
};
using ChatRecord = std::deque<ChatEntry>;
