// The clubs' computer members. While somebody is inside their club they open tables, sit down, play and get up again; as owners
// they let every applicant in.
#include <algorithm>

#include "practice/PracticeServers.h"
#include "practice/world/SampleClubs.h"

namespace {

constexpr double Pause = 6, OwnerThinks = 4;  // seconds
constexpr std::size_t TablesWanted = 4, ChairsWanted = 7;

class ClubRegularsDesk {
 public:
  explicit ClubRegularsDesk(PracticeServers& servers)
      : servers_(servers), clubs_(furnishedClubs(servers.world)), tables_(servers.world.get<PrivateTables>()) {
    clubs_.visited.listen(life_.bind([this](const Club& club) { wake(club); }));
    clubs_.applicationChanged.listen(
        life_.bind([this](const Application&) { thinking_.after(OwnerThinks, [this] { letIn(); }); }));
  }

 private:
  bool isRegular(uint32_t dwUserID) const { return std::ranges::count(clubs_.regulars, dwUserID); }

  void letIn() {
    for (auto& [id, club] : clubs_.all())
      if (isRegular(club.owner())) clubs_.decide(*servers_.accounts.byID(club.owner()), {.dwGroupID = id});
    servers_.world.save();
  }

  void wake(const Club& club) {
    if (!clubs_.lively) return;
    for (std::size_t i = 0; i < TablesWanted + ChairsWanted; ++i) grow(club);  // the first visitor finds the hall alive
    if (!clock_.running()) clock_.every(Pause / servers_.options.speed, [this] { tick(); });
  }

  void tick() {
    bool watched = false;
    for (auto& [id, club] : clubs_.all()) {
      if (!club.visitors || !clubs_.lively) continue;
      watched = true;
      if (!grow(club)) shrink(club);
    }
    if (!watched) clock_.stop();
  }

  std::vector<const PrivateTable*> theirTables(const Club& club) const {  // opened by one of them, and no real player has come
    auto tables = clubs_.tablesOf(club);
    std::erase_if(tables, [&](auto* table) {
      return !isRegular(table->info.dwOwnerID) ||
             std::ranges::any_of(table->players, [&](auto& one) { return !isRegular(one.dwUserID); });
    });
    return tables;
  }

  std::vector<uint32_t> idle(const Club& club) {
    std::vector<uint32_t> users;
    for (auto user : clubs_.regulars)
      if (club.members.contains(user) && !room().user(user)) users.push_back(user);
    std::ranges::shuffle(users, room().chance);
    return users;
  }

  // One more table or one more player. Only their oldest table fills up: the others keep a chair for whoever comes.
  bool grow(const Club& club) {
    auto tables = theirTables(club);
    auto users = idle(club);
    if (tables.size() < TablesWanted && !club.presets.empty()) {
      auto preset = std::next(club.presets.begin(), std::ptrdiff_t(tables.size() % club.presets.size()))->first;
      if (std::ranges::any_of(users, [&](auto user) { return clubs_.openByPreset(club, preset, user); })) return true;
    }
    std::size_t seated = 0;
    for (auto* table : tables) seated += table->players.size();
    if (tables.empty() || users.empty() || seated >= ChairsWanted) return false;
    if (tables[0]->players.size() >= cmd::PLAYER_COUNT)
      std::erase_if(tables, [](auto* one) { return one->players.size() + 1 >= cmd::PLAYER_COUNT; });
    else
      tables.resize(1);
    if (tables.empty()) return false;
    tables_.invite(*tables_.byNumber(tables[room().chance() % tables.size()]->info.dwMappedNum),
                   *servers_.accounts.byID(users[0]));
    return true;
  }

  void shrink(const Club& club) {
    auto tables = theirTables(club);
    std::erase_if(tables, [](auto* table) { return table->begun() || table->players.empty(); });
    if (!tables.empty()) room().remove(*room().user(tables[room().chance() % tables.size()]->players[0].dwUserID));
  }

  Room& room() { return servers_.room(9); }  // of the private tables

  PracticeServers& servers_;
  Clubs& clubs_;
  PrivateTables& tables_;
  Timer clock_, thinking_;
  Life life_;
};

const bool known = Desks<PracticeServers>::add<ClubRegularsDesk>();

}  // namespace
