#include "plaza/lobby/view/GameUpdateLayer.h"

#include "client/QueryDialog.h"
#include "floor/widget/Toast.h"
#include "plaza/lobby/view/ClientScene.h"

void GameUpdateLayer::showWait(Reply<> cancel) { scene_.showPopWait({.cancel = std::move(cancel), .delay = 2}); }
void GameUpdateLayer::changeWait(const std::string& text) { scene_.updataPopMessage(text); }
void GameUpdateLayer::endWait() { scene_.dismissPopWait(); }
void GameUpdateLayer::tell(const std::string& text) { showToast(this, text); }
void GameUpdateLayer::ask(const std::string& question, Reply<bool> answer) { add<FirmQuery>(question, std::move(answer)); }
void GameUpdateLayer::onExitClient() { scene_.onExitClient(); }
