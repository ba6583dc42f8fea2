#include "plaza/lobby/view/CVersionText.h"

#include "client/FileList.h"
#include "client/GameListInfo.h"
#include "client/Profile.h"

CVersionText& CVersionText::showVersionInfo(int gameid) {
  auto plaza = FileList::load(lobbyList());
  bool known = plaza && plaza->logic && plaza->res;
  text = std::string("V.") + appdf.letter() + " " + appdf.APP_VERSION + " " + appdf.BASE_LOGIC_VERSION + "." +
         appdf.BASE_RES_VERSION;
  text += known ? " " + plaza->logic.text() + "." + plaza->res.text() : " 0.0";
  if (auto* game = gameid ? GameListInfo.isGameSupport(gameid) : nullptr)
    text += " " + std::to_string(gameid) + "." + game->logic + "." + game->res;
  return *this;
}
