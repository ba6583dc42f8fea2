#include "plaza/lobby/view/CVersionText.h"

#include "client/FileList.h"
#include "client/GameListInfo.h"
#include "client/Profile.h"

static std::string lobbyVersions() {
  auto plaza = FileList::load(lobbyList());
  return plaza && plaza->logic && plaza->res ? plaza->logic.text() + "." + plaza->res.text() : "0.0";
}

CVersionText::CVersionText() : Label("", 16), lobby_(lobbyVersions()) { anchor = BottomLeft; }

CVersionText& CVersionText::showVersionInfo(int gameid) {
  text = std::string("V.") + appdf.letter() + " " + appdf.APP_VERSION + " " + appdf.BASE_LOGIC_VERSION + "." +
         appdf.BASE_RES_VERSION + " " + lobby_;
  if (auto* game = gameid ? GameListInfo.isGameSupport(gameid) : nullptr)
    text += " " + std::to_string(gameid) + "." + game->logic + "." + game->res;
  return *this;
}
