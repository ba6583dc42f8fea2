#include "tests/support/SampleClub.h"

#include <gtest/gtest.h>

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
  auto& page = dynamic_cast<CTeaHouse&>(*scene.getCurScene());
  EXPECT_TRUE(run.until([&] { return !scene.isWaiting() && page.m_CurTeaHouseID == group; }));
  run.pass(.1);
  return page;
}

SampleClub& sampleClub(Driver& run, const std::string& account) { return sampleLobby(run).add<SampleClub>(run, account); }
