/*
 * Speaks to a server port directly, below the client's own frames. Making a Talk connects it and
 * sends the first record once the link stands; from then on messages gather in heard while the
 * driver runs, and wait() runs it until the wanted one is there.
 */
#pragma once
#include <gtest/gtest.h>

#include "floor/drive/Driver.h"
#include "practice/world/Accounts.h"
#include "wire/Conversation.h"
#include "wire/RoomRecords.h"

// A client made of nothing but records: says one thing, keeps what it hears.
struct Talk {
  Driver& run;
  std::vector<CCmd_Data> heard;
  bool lost = false;
  Conversation line;
  Life life;

  Talk(Driver& driver, uint16_t port, CCmd_Data first) : run(driver) {
    line.connect("127.0.0.1", port,
                 life.bind([this, first](bool linked) { linked ? void(line.send(first)) : void(lost = true); }),
                 {.message = life.bind([this](CCmd_Data m) { heard.push_back(m); }),
                  .lost = life.bind([this] { lost = true; }),
                  .broken = life.bind([this] { lost = true; })},
                 5);
  }
  // Gives the earliest match. The pointer lasts only until heard grows again.
  const CCmd_Data* find(unsigned main, unsigned sub) const {
    for (auto& message : heard)
      if (message.main == main && message.sub == sub) return &message;
    return nullptr;
  }
  template <class R>
  R wait(unsigned main, unsigned sub) {
    // A lost line ends the wait too, but a message that came before the loss is still found.
    run.until([&] { return lost || find(main, sub); });
    auto* message = find(main, sub);
    auto record = message ? message->read<R>() : std::nullopt;
    EXPECT_TRUE(record) << main << ' ' << sub;
    // The test has failed by now; an empty record lets it run on.
    return record.value_or(R{});
  }
};

inline CCmd_Data enter(const Account& player) {  // a room
  RoomLogon asked;
  asked.dwUserID = player.dwUserID;
  asked.szLogonPass = player.szLogonPass;
  return {df::MDM_GR_LOGON, df::SUB_GR_LOGON_MOBILE_NEW, asked};
}
