// The replay files of private hands.
#pragma once
#include "practice/world/PrivateTables.h"

class Replays {
 public:
  static constexpr char Name[] = "replays";
  void keep(auto& io) { io("files", files_); }

  void add(uint32_t dwVideoNumber, const std::string& file) { files_[dwVideoNumber] = toBase64(file); }
  std::optional<std::string> file(uint32_t dwVideoNumber) const;

 private:
  std::map<uint32_t, std::string> files_;
};

// The first player of the file is the one whose chair the replay opens at.
std::string replayFile(const HandLog&, uint32_t dwFirstUserID, df::CompressKind = df::COMPRESS_KIND_ZIP);

// Writes down a hand that three computers play at once, without a room or a clock.
class HandRecorder : public TableOwner {
 public:
  HandRecorder(const std::vector<UserScoreItem>& players, const TableSettings&);
  const HandLog& play();

  MahjongTable table;
  std::function<void(const HandLog::Message&)> told;  // called after each message, with the table in that state

 private:
  void toSeat(Chair, uint16_t sub, std::string body) override;
  void toAll(uint16_t sub, std::string body) override { toSeat(df::INVALID_CHAIR, sub, std::move(body)); }
  void refused(Chair) override {}
  void handEnded(const HandScores&) override {}
  HandLog log_;
};
