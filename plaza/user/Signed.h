// Identifies the player in a request to the gateway.
#pragma once
#include "client/Profile.h"
#include "plaza/user/GlobalUserItem.h"

// Fills in the player, the build's station, the log-on digest and the machine, as far as the record has fields for them.
template <class Record>
Record signedByUser(Record record) {
  record.dwUserID = GlobalUserItem.dwUserID;
  if constexpr (requires { record.dwStationID; }) record.dwStationID = uint32_t(appdf.STATION_ID);
  if constexpr (requires { record.szLogonPass; }) record.szLogonPass = GlobalUserItem.szLogonPass;
  if constexpr (requires { record.szMachineID; }) record.szMachineID = GlobalUserItem.szMachine;
  return record;
}
