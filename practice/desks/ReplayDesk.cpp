// Records every private hand, and serves the replays on the web: by room, by playback code, and as files.
#include "floor/base/Number.h"
#include "floor/stage/Calendar.h"
#include "practice/PracticeServers.h"
#include "practice/world/ClubPast.h"
#include "practice/world/Replays.h"
#include "practice/world/Results.h"

namespace {

constexpr char Folder[] = "/videos/";

struct Recorded {
  const PrivateTable& table;
  const PlayedHand& hand;
};

HttpAnswer listed(const std::vector<Recorded>& hands, uint32_t dwUserID = 0) {
  Value::List rows;
  for (auto& [table, hand] : hands)
    rows.push_back(Value::Map{{"UserID", dwUserID},
                              {"VideoNumber", hand.dwVideoNumber},
                              {"KindID", table.info.wKindID},
                              {"MappedNum", table.info.dwMappedNum},
                              {"PlayBackCode", hand.dwPlayBackCode},
                              {"RecordDate", hand.dwEndTime},
                              {"RecordDateStr", Date::at(hand.dwEndTime).text()}});
  return Web::yes(Value::Map{{"list", rows}});
}

class ReplayDesk {
 public:
  explicit ReplayDesk(PracticeServers& servers) : world_(servers.world), replays_(world_.get<Replays>()) {
    auto& web = servers.web;
    world_.get<PrivateTables>().handPlayed.listen(life_.bind([this](const PrivateTable& table, const HandLog& log) {
      replays_.add(table.hands.back().dwVideoNumber, replayFile(log, table.info.dwOwnerID));
    }));
    web.onPlayer("GetVideoList", [this](const HttpRequest& request, Account& asker) {
      return listed(handsThat([&](auto& one) { return one.table.info.dwMappedNum == request.number("mappednum"); }),
                    asker.dwUserID);
    });
    web.on("GetVideoInfoList", [this](const HttpRequest& request) {
      return listed(handsThat([&](auto& one) { return one.hand.dwPlayBackCode == request.number("backcode"); }));
    });
    web.on("GetVideoInfo", [this, &web](const HttpRequest& request) {
      bool known = fileOf(uint32_t(request.number("videonumber"))).has_value();
      return HttpAnswer{200, "text/plain", known ? "http://" + web.host() + Folder + request["videonumber"] + "/hand.video" : ""};
    });
    web.onFolder(Folder, [this](const HttpRequest& request) {
      auto folder = request.path.substr(0, request.path.rfind('/'));
      auto file = fileOf(asNumber<uint32_t>(folder.substr(folder.rfind('/') + 1)).value_or(0));
      return file ? HttpAnswer{200, "application/octet-stream", *file} : Web::missing();
    });
  }

 private:
  std::vector<Recorded> handsThat(const std::function<bool(const Recorded&)>& fits) const {
    std::vector<Recorded> found;
    for (auto* all : {&world_.get<PrivateTables>().all(), &world_.get<Results>().all(), &world_.get<ClubPast>().all()})
      for (auto& table : *all)
        for (auto& hand : table.hands)
          if (fits({table, hand})) found.push_back({table, hand});
    return found;
  }

  // A hand of a club's made-up past is played by computers when it is asked for. It ends with other scores than its row shows.
  std::optional<std::string> fileOf(uint32_t number) const {
    if (auto file = replays_.file(number)) return file;
    for (auto& [table, hand] : handsThat([=](auto& one) { return one.hand.dwVideoNumber == number; }))
      if (table.players.size() == cmd::PLAYER_COUNT)
        return replayFile(HandRecorder(table.players, {.cell = table.info.lBaseScore, .seed = number}).play(),
                          table.info.dwOwnerID);
    return std::nullopt;
  }

  World& world_;
  Replays& replays_;
  Life life_;
};

const bool known = Desks<PracticeServers>::add<ReplayDesk>();

}  // namespace
