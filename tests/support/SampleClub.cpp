/*
 * Sets up a practice world with clubs and opens their pages in the client. The constructor fills
 * the client's server list and game options directly, and open() relies on them being there.
 */
#include "tests/support/SampleClub.h"

#include <gtest/gtest.h>

#include "plaza/lobby/SceneTags.h"
#include "plaza/user/ServerManage.h"
#include "practice/world/PrivateRules.h"

SampleClub::SampleClub(Driver& driver, const std::string& name)
    : SampleServers(name), run(driver), clubs(servers.world.get<Clubs>()), tables(servers.world.get<PrivateTables>()) {
  ServerManage.TeaHouseServer = {{1, servers.house.gatewayPort, Here}};
  ServerManage.optionlist[Mahjong] = {createOption()};
  ServerManage.optionSpecialList[Mahjong] = *BattleOptionSpecial::read(ruleDescription());
}

CTeaHouse& SampleClub::open(uint32_t group) {
  auto& scene = *above<ClientScene>();
  scene.onChangeView(SCENE_TEAHOUSE, {group});
  // The cast throws if another page came up. The page is there before its club is, hence the wait
  // for the group's ID.
  auto& page = dynamic_cast<CTeaHouse&>(*scene.getCurScene());
  EXPECT_TRUE(run.until([&] { return !scene.isWaiting() && page.curGroupID() == group; }));
  run.pass(.1);
  return page;
}

Club& SampleClub::foundWithLongNames(const std::string& introduction) {
  me().szNickName = "一个名字特别长的湖上来客";
  return clubs.add(999999, me(), {df::PAY_TYPE_USER, df::CURRENCY_KIND_ROOMCARD, 0, 0, 0, {}, "青岚山下老街坊", introduction});
}

std::string longestIntroduction() {
  std::string text;
  // Ten characters five times over make 50, which is 150 bytes in UTF-8.
  for (int i = 0; i < 5; ++i) text += "青山绿水间以牌会友，";
  return text;
}

SampleClub& sampleClub(Driver& run, const std::string& account) { return sampleLobby(run).add<SampleClub>(run, account); }
