// What the owner of a private table may choose, what it costs, and what it means at the table.
#pragma once
#include <optional>

#include "practice/table/Settlement.h"
#include "wire/GatewayRecords.h"

tagCreateOptionItem createOption();  // hands, minutes, payers and prices
std::string ruleDescription();       // the game's own options, as JSON

std::optional<int64_t> priceOf(const TH_CreateTable&);  // for each payer; nothing when this is not on offer
HouseRules houseRules(const std::vector<uint8_t>& options);
std::string ruleText(const TH_TableInfo&, const std::vector<uint8_t>& options);  // "/3人/8局/64倍封顶/自摸加1底/"
