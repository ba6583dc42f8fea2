#include "practice/Gateway.h"

#include "wire/GatewayRecords.h"

static constexpr auto Main = df::MDM_GA_MESSAGE_SERVICE;

Gateway::Gateway(Misfortunes& luck, unsigned seed, Accounts& accounts) : Service(luck, seed), accounts_(accounts) {
  on(Main, df::SUB_GA_ENTER_MESSAGE, "enter", this, &Gateway::enter<EnterMessage>);
  on(Main, df::SUB_GA_ENTER_MESSAGE_PUSH, "enter", this, &Gateway::enter<EnterMessagePush>);
  refuses(Main, [](Peer&, const CCmd_Data&) {});  // this service has no message for a refusal
}

// The request carries no digest, so it proves nothing.
template <class Request>
void Gateway::enter(Peer& peer, const Request& asked) {
  if (!accounts_.byID(asked.dwUserID)) return peer.close();
  peer.dwNamedID = asked.dwUserID;
  std::vector<tagScrollMessageItem> list;
  for (auto& notice : notices) list.push_back({1, notice});
  peer.tell(Main, df::SUB_GA_MESSAGE_LIST, list);
}

Account* Gateway::prove(Peer& peer, uint32_t dwUserID, const std::string& digest) {
  auto* account = accounts_.byID(dwUserID, digest);
  if (account) peer.dwUserID = dwUserID;
  return account;
}

void Gateway::tell(uint32_t dwUserID, const CCmd_Data& message) {
  everybody([&](Peer& peer) {
    if (dwUserID && peer.dwUserID == dwUserID) peer.tell(message);
  });
}

void Gateway::push(const std::string& notice) {
  everybody([&](Peer& peer) {
    if (peer.dwNamedID) peer.tell(Main, df::SUB_GA_MESSAGE_LIST, tagScrollMessageItem{1, notice});
  });
}
