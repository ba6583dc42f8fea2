#include "practice/PracticeServers.h"

static constexpr char KnownName[] = "qinglan", KnownPassword[] = "qinglan123";

static void furnish(Accounts& accounts) {
  if (accounts.byName(KnownName)) return;
  auto& known = accounts.add(KnownName, digestOf(KnownPassword));
  known.szNickName = "青岚";
  known.cbGender = df::GENDER_FEMALE;
  known.lUserScore = 200000;
  known.lUserInsure = 50000;
  accounts.save();
}

PracticeServers::PracticeServers(const PracticeOptions& options)
    : accounts(options.state),
      downloads(options.media),
      logon(luck, options.seed, accounts, house),
      gateway(luck, options.seed),
      web(luck, options.seed, accounts, downloads) {
  furnish(accounts);
  house.gatewayPort = gateway.open("gateway", options.gateway);
  logonPort = logon.open("logon", options.logon);
  web.open(options.web, {logonPort, logon.open("logonagent")});
}
