// The one scene of the lobby and its games. It owns the current page, the page history, the links that outlive pages and the
// layers over all pages, and it starts games.
#pragma once
#include <any>
#include <functional>
#include <map>
#include <memory>
#include <type_traits>

#include "floor/stage/Stage.h"
#include "floor/widget/Sprite.h"
#include "plaza/link/CGatewayFrame.h"
#include "plaza/lobby/Dialogs.h"
#include "plaza/lobby/Page.h"
#include "plaza/lobby/PageStack.h"
#include "plaza/lobby/SceneTag.h"
#include "plaza/lobby/view/CVersionText.h"
#include "plaza/lobby/view/SceneHost.h"
#include "plaza/lobby/view/Waits.h"

class CTeaHouseFrame;
class CMatchFrame;
class DistributeLayer;
class GameFrameEngine;
class GameUpdateLayer;
struct GameEntry;

class ClientScene : public Scene {
 public:
  enum { VIDEO_NUM_INPUT = 101, TIME_IS_UP };

  ClientScene();
  ~ClientScene() override;
  static ClientScene* current();  // none outside the lobby

  // ---- Pages
  template <class A>
  void onChangeView(SceneTag<A> tag, std::type_identity_t<A> args = {}) {
    switchTo(tag.id, std::move(args), Push);
  }
  void onChangeView();  // one page back
  template <class A>
  void onChangeToDstView(SceneTag<A> tag, std::type_identity_t<A> args = {}) {
    returnTo(tag.id, std::move(args));
  }
  Page* getCurScene() const;  // none while pages change
  std::optional<int> getCurSceneTag() const { return stack_.top(); }
  bool shows(int tag) const { return stack_.top() == tag; }
  void onKeyBack() override;  // a page's back button, or the key when no dialog took it: the page is asked first
  void onExitClient();        // leaves the lobby for good; the client starts afresh

  // ---- Over all pages
  WaitHold hold(Wait = {});
  void showPopWait(Wait = {});  // the scene's own hold; a change of pages ends it
  void dismissPopWait() { _popWait.end(); }
  void updataPopMessage(const std::string& message) { waits_.changeMessage(message); }
  bool isWaiting() const { return waits_.any(); }
  void showPopShop(bool show);  // made once; from then on only shown and hidden
  void onShowActive();          // the events pop-up, where the edition has one
  void showDistribute();        // shown while a room allots a table
  void dismissDistribute();
  bool isDistributing() const { return m_Distribute != nullptr; }

  // ---- Balances, asked for unseen
  void refreshBalances();  // something may have moved money while no answer could reach the player
  void askForBalances();   // if they are still in doubt

  // ---- Starting games. Server and kind 0 mean the current ones.
  void StartCheck(int kind, Reply<bool> callback);  // downloads the game first, if needed
  void onStartGame(int kindID = 0, int wServerID = 0);
  void onStartBattleGame(std::optional<uint32_t> dwGroupID = {});  // the private table that ServerManage names
  enum class ReplayFile { Keep, Forget };                          // Forget: these bytes are no whole replay of that game
  ReplayFile onStartGameVideo(int kind, const std::string& file);
  void onStartMatch(int kindID, const MS_MatchGroupItem&, Reply<> cancel);
  void OnTimeExitGame(double minutes);  // a minor's minutes of play today

  // ---- Background and deep links
  void onBackGroundCallBack(bool back);
  bool CheckOutVideoInfo();  // opens a replay that somebody has sent, if there is one

  // ---- Links that outlive pages
  CGatewayFrame& gateway() { return m_pGatewayFrame; }
  CMatchFrame& matchFrame() { return *_matchFrame; }
  GameFrameEngine& gameFrame() { return *_gameFrame; }
  CTeaHouseFrame& teaHouseFrame() { return *_teaHouseFrame; }

  // Each page announces itself at the end of its own file: static const bool known = ClientScene::registerPage<P>(TAG);
  using Factory = std::function<std::unique_ptr<Page>(ClientScene&, const std::any& args)>;
  static bool registerPage(int tag, Factory);
  template <class P, class A>
  static bool registerPage(SceneTag<A> tag) {
    return registerPage(tag.id, [](ClientScene& scene, [[maybe_unused]] const std::any& args) -> std::unique_ptr<Page> {
      if constexpr (std::is_constructible_v<P, ClientScene&, A>)
        return std::make_unique<P>(scene, std::any_cast<A>(&args) ? std::any_cast<A>(args) : A{});  // going back has no args
      else
        return std::make_unique<P>(scene);
    });
  }
  static const std::map<int, Factory>& pages();

 private:
  enum Step { Push, Pop };
  void switchTo(int tag, std::any args, Step);
  void returnTo(int tag, std::any args);
  void replace(int tag, std::unique_ptr<Page>, Step);
  void prepareFor(int tag);  // sets up links and sound for the page
  void listen();             // to the phone, the gateway and what the player owns

  void enterGame(std::function<void(const GameEntry&)> then);
  void refuse(const std::string& words);
  // Logs on to a room; the player may cancel the wait after `cancelAfter` seconds.
  bool logon(const GameEntry&, double cancelAfter, const std::function<bool()>& begin, Reply<> cancel = {});
  void followLaunchLink();
  void cancelPopWait();  // as its close button does
  void doubtBalances(double seconds);

  CGatewayFrame m_pGatewayFrame;
  std::unique_ptr<CMatchFrame> _matchFrame;
  SceneHost roomHost_{*this};
  std::unique_ptr<GameFrameEngine> _gameFrame;
  std::unique_ptr<CTeaHouseFrame> _teaHouseFrame;
  GameUpdateLayer* _updataLayer = nullptr;
  PageStack stack_;
  Sprite& _bg;
  Node& _sceneLayer;
  CVersionText& m_VersionTxt;
  Node& balances_;                          // holds the questions for them
  std::optional<double> balancesDoubtful_;  // while in doubt: until when they may still change
  Waits waits_{*this};
  Reply<> popCancel_;
  WaitHold _popWait;
  Node* m_PopShop = nullptr;
  DistributeLayer* m_Distribute = nullptr;
  bool changing_ = false;
  bool m_bBack = false;     // the app is in the background
  bool recordVoice = true;  // sound was on before the app went to the background
  double CheckTime = 0;     // when the app last went to the background or returned
};
