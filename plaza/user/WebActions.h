// The web handlers' actions, and the fields that many of them want to know of the player and his build.
//
//   using namespace funex;
//   proService("ConvertScore", sign({password(), {"price", 10}, privatekey(), servertime(), userid()}))
//   groService("getgroupbattlegame", signGroup({{"id", record}, servertime()}))
//   proService("GetMatchHistory", {servertime(), userid(), password()}).bare()
#pragma once
#include "client/Web.h"

namespace funex {

WebAction proService(const std::string& action, Form);  // player, shop, benefits, matches, replays
WebAction groService(const std::string& action, Form);  // results of private rooms and clubs

// A handler that spells the key otherwise gets it as the argument: userid("UserID").
Field userid(const char* key = "userid");
Field password(const char* key = "password");    // the log-on digest
Field stationid(const char* key = "stationid");  // of the build; the player's choice is stationID()
Field accounts();
Field machineid();
Field deviceid();
Field version();

}  // namespace funex
