// The ways in, and the lobby's lesser pages, by touch. Each step is false when it did not lead where it should.
#pragma once
#include "tools/evening/Evening.h"

// On the log-on page.
bool chooseWayIn(Evening&, int button);  // accepts the agreement, then touches that button of LogonModeView
bool logOnByAccount(Evening&, const std::string& account, const std::string& password);
bool registerAccount(Evening&, const std::string& account, const std::string& password);
bool logOnByWeChat(Evening&);
bool logOnByMarket(Evening&);
bool logOnByMarketAs(Evening&, const std::string& account);  // the phone's market account is made that player's first

bool pickStation(Evening&, const std::string& name);  // on the log-on page or at home

// At home; they end there too, unless they say otherwise.
bool closeEvents(Evening&);    // the pop-up that greets the day's first arrival
bool openMoreGames(Evening&);  // ends on that page
bool switchAccount(Evening&);  // ends on the log-on page
bool certify(Evening&, const std::string& name, const std::string& number);

// The parts of certify().
bool openCertification(Evening&);
bool sendCertification(Evening&, const std::string& name, const std::string& number);
