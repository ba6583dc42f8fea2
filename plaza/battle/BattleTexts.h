// How the terms and results of private tables are written.
#pragma once
#include <string>

#include "plaza/user/BattleRecordItem.h"
#include "wire/GatewayRecords.h"

std::string battleCopyText(const BattleRecordItem&);

std::string progressOf(const TH_TableInfo&, const TH_TableParam&);  // hands played of all, or the minutes that are left
