// On the web: the medal leaderboards. Made-up regulars fill them; in a game's own ranking each hand won counts as a medal.
#include <algorithm>

#include "practice/PracticeServers.h"

namespace {

constexpr std::size_t Regulars = 48;

// Everything is computed from i, so the same 48 regulars come back on each call, with IDs from 500
// to 829. Eight places and seven people share no factor, so no name repeats before the 56th.
std::vector<Account> regulars() {
  static constexpr const char *Places[] = {"云间", "湖上", "竹里", "溪边", "山中", "月下", "柳岸", "桥头"},
                              *People[] = {"老茶客", "钓翁", "小鹭", "听雨人", "棋友", "渔舟唱晚", "闲人"};
  std::vector<Account> all(Regulars);
  for (uint32_t i = 0; auto& one : all) {
    one.dwUserID = 500 + i * 7;
    one.szNickName = std::string(Places[i % std::size(Places)]) + People[i % std::size(People)];
    // Falls steeply: 12800, 6400, 2560, and still 5 for the last, so no regular is without medals.
    one.lUserMedal = 12800 / (1 + i * i);
    one.dwWinCount = 1 + i * 29 % 97;
    ++i;
  }
  return all;
}

template <class Medals>
HttpAnswer chart(const Accounts& accounts, const HttpRequest& request, const Account& player, Medals medals) {
  auto ranked = regulars();
  std::ranges::copy_if(accounts.all(), std::back_inserter(ranked), [&](auto& one) { return medals(one) > 0; });
  // On equal medals the regulars stay ahead of the accounts, as they were put in first and the
  // sort is stable.
  std::ranges::stable_sort(ranked, std::greater(), medals);
  ranked.resize(std::min(ranked.size(), std::size_t(request.number("top"))));
  // The place is looked up after the list was cut to "top", so a ChartID of 0 means that the
  // player is not on the part shown.
  auto row = [&](const Account& one) {
    auto place = std::ranges::find(ranked, one.dwUserID, &Account::dwUserID);
    return Value::Map{{"UserID", one.dwUserID},     {"GameID", one.dwGameID()},
                      {"NickName", one.szNickName}, {"Gender", one.cbGender},
                      {"FaceID", one.wFaceID},      {"CustomID", one.dwCustomID},
                      {"UserMedal", medals(one)},   {"ChartID", place == ranked.end() ? 0 : place - ranked.begin() + 1}};
  };
  Value list;
  // The asker's own row always comes first, whether ranked or not. If he is ranked, he appears
  // again in his place.
  list.add(row(player));
  for (auto& one : ranked) list.add(row(one));
  return Web::yes(Value::Map{{"list", list}});
}

void openChartDesk(PracticeServers& servers) {
  auto offer = [&](const char* action, auto medals) {
    // medals is captured by value, since the handler outlives this call.
    servers.web.onPlayer(action, [&accounts = servers.accounts, medals](auto& request, Account& player) {
      return chart(accounts, request, player, medals);
    });
  };
  offer("GetChartsUserMedal", [](const Account& one) { return one.lUserMedal; });
  offer("GetChartsBattleMedal", [](const Account& one) { return one.dwWinCount; });
}

const bool known = Desks<PracticeServers>::add(openChartDesk);

}  // namespace
