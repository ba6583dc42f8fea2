// A player at a private table who is made of records.
#pragma once
#include "practice/table/MahjongTable.h"
#include "practice/world/House.h"
#include "tests/support/Talk.h"
#include "wire/GatewayRecords.h"

// The password is copied from the account, so the request passes as the owner's own.
inline TH_CreateTable fourHands(const Account& owner, uint16_t payer = df::PAY_TYPE_OWNER) {
  TH_CreateTable asked;
  asked.dwUserID = owner.dwUserID, asked.szLogonPass = owner.szLogonPass;
  asked.wKindID = Mahjong, asked.wPlayCount = 4, asked.lBaseScore = 2;
  asked.wPayType = payer, asked.cbCurrencyKind = df::CURRENCY_KIND_ROOMCARD;
  return asked;
}

// Sits down and looks at the table.
struct PrivateGuest : Talk {
  PrivateGuest(Driver& driver, const Account& player, const TH_TableInfo& table)
      : Talk(driver, table.wServerPort, enter(player)) {
    // A player who already has a table is not seated again; this lets a guest come back to his
    // place.
    if (wait<UserEnter>(df::MDM_GR_USER, df::SUB_GR_USER_ENTER).wTableID == df::INVALID_TABLE)
      line.send({df::MDM_GR_USER, df::SUB_GR_USER_SITDOWN, UserSitDown{table.wTableID, df::ANY_CHAIR, table.szPassword.c_str()}});
    line.send({df::MDM_GF_FRAME, df::SUB_GF_GAME_OPTION, GameOption{}});
    run.pass(.01);
  }
  // Also content with a message that came earlier, which is why beginHand empties heard before it
  // says ready.
  bool hears(unsigned main, unsigned sub, double limit = 600) {
    return run.until([&] { return find(main, sub); }, limit);
  }
  bool beginHand() {
    heard.clear();
    line.send({df::MDM_GF_FRAME, df::SUB_GF_USER_READY});
    return hears(df::MDM_GF_GAME, cmd::SUB_S_GAME_START);
  }
  // Once the hand has begun, the trustee request lets the table play for the guest, and the
  // table's parameters are awaited as the sign that the hand is over. False means that one of the
  // steps failed or took too long.
  bool playHand() {
    return beginHand() && line.send({df::MDM_GF_GAME, cmd::SUB_C_TRUSTEE, cmd::TrusteeRequest{1}}) &&
           hears(df::MDM_GF_FRAME, df::SUB_GF_TABLE_PARAM);
  }
};
