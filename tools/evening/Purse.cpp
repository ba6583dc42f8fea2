#include "tools/evening/Purse.h"

#include "client/Text.h"
#include "plaza/kit/WealthCounter.h"
#include "tools/evening/Nodes.h"

static constexpr struct {
  Wealth kind;
  int64_t Account::* amount;
  const char* name;
} Kinds[] = {{Wealth::Coins, &Account::lUserScore, "coins"},
             {Wealth::Bank, &Account::lUserInsure, "in the bank"},
             {Wealth::Diamonds, &Account::lUserIngot, "diamonds"},
             {Wealth::RoomCards, &Account::lUserRoomCard, "room cards"},
             {Wealth::Medals, &Account::lUserMedal, "medals"}};

std::string purseText(const Account& account) {
  std::string text;
  for (auto& one : Kinds) text += (text.empty() ? "" : ", ") + std::to_string(account.*one.amount) + " " + one.name;
  return text;
}

bool showsPurse(Evening& evening, const Account& account) {
  for (auto& one : Kinds) {
    auto differs = [&](const std::string& client) {
      return evening.fail(client + " " + one.name + ", but the servers know " + purseText(account));
    };
    if (auto held = GlobalUserItem.wealth(one.kind); held != account.*one.amount)
      return differs("the client has " + std::to_string(held));
    for (auto* counter : seenNodes<WealthCounter>(*evening.run.stage.scene()))
      if (auto& read = findNode<Digits>(*counter)->text;
          counter->kind() == one.kind && read != funex::formatNumberThousands(account.*one.amount, "/"))
        return differs("a counter reads " + read);
  }
  return true;
}
