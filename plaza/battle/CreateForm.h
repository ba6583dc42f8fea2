// The choices for a new private table of one game: what is offered, what is taken and what it costs. It draws nothing.
#pragma once
#include <optional>
#include <variant>

#include "plaza/battle/KindRules.h"
#include "plaza/link/BattleFrame.h"

using BattleRecordConfig = std::optional<tagCreateConfig>;  // what a form starts from: the last choices, or a club's preset

class CreateForm {
 public:
  struct Price {  // an empty field is not shown
    std::optional<int64_t> lBaseScore, lRoomCard, lDiamond;
  };
  // One record for each number of players, at least one. In a club its rule decides who pays, and with what.
  CreateForm(std::vector<tagCreateOptionItem> records, const BattleOptionSpecial*, const BattleRecordConfig&, const BattleFrame&);

  std::vector<OptionGroup> sections() const;  // those that are shown, from the top
  void choose(const OptionGroup& section, std::size_t item);
  void enter(const OptionGroup& section, int64_t number);
  Price price() const;
  std::variant<tagCreateConfig, std::string> getConfigResult();  // or an error text for the player

 private:
  // A section has no items where there is nothing to choose.
  OptionGroup createUserCountConfig() const, createPayerConfig() const, createCurrencyConfig() const;
  OptionGroup settlementSection(df::SettleKind) const;
  std::vector<CreateChoice> entries(df::SettleKind) const;
  void takePayer(uint16_t wish);
  void takeCurrency(std::optional<uint8_t> wish);
  void takeSettlement(int64_t hands, int64_t seconds);
  void onUserCoutChange(std::size_t record);
  const tagCreateOptionItem& record() const { return m_Config[current_]; }
  KindRules rules() { return {config_.wKindID, config_.wPlayerCount, custom_}; }

  std::vector<tagCreateOptionItem> m_Config;
  std::size_t current_ = 0;
  bool inClub_;
  std::optional<tagIMGroupBattleRule> clubRule_;
  tagCreateConfig config_;
  std::vector<OptionGroup> custom_;  // the game's own options
  OptionGroup cell_;                 // keeps the limits of the record that the form began with
};
