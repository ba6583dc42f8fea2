// The one scene of the lobby and of every game played from it: one page at a time, the way back, and what lies over all pages.
#pragma once
#include <any>
#include <functional>
#include <map>
#include <memory>
#include <type_traits>

#include "plaza/lobby/Page.h"
#include "plaza/lobby/PageStack.h"
#include "plaza/lobby/SceneTags.h"
#include "plaza/lobby/view/PopWaitEx.h"
#include "plaza/room/view/SceneHost.h"
#include "stage/Stage.h"

class DistributeLayer;
class GameFrameEngine;
class GameUpdateLayer;

class ClientScene : public Scene {
 public:
  ClientScene();
  ~ClientScene() override;
  static ClientScene* current();  // none outside the lobby

  template <class A>
  void onChangeView(SceneTag<A> tag, std::type_identity_t<A> args = {}) {
    switchTo(tag.id, std::move(args), Push);
  }
  void onChangeView();  // one page back
  template <class A>
  void onChangeToDstView(SceneTag<A> tag, std::type_identity_t<A> args = {}) {
    if (stack_.cutDownTo(tag.id))
      switchTo(tag.id, std::move(args), Pop);
    else
      switchTo(tag.id, std::move(args), Push);
  }
  Page* getCurScene() const;  // none while pages change
  std::optional<int> getCurSceneTag() const { return stack_.top(); }
  void onKeyBack() override;  // the player's key: the page is asked first
  void goBack() { onChangeView(); }

  void showPopWait(Wait = {});
  void dismissPopWait();
  void updataPopMessage(const std::string&);
  void StartCheck(int kind, Reply<bool> mayStart);  // every game is looked at before it starts
  void onExitClient();                              // leaves the lobby for good: start-up runs again
  bool isWaiting() const { return popWait_ != nullptr; }

  GameFrameEngine& gameFrame() { return *_gameFrame; }
  void showDistribute();  // a room is finding a table
  void dismissDistribute();
  bool isDistributing() const { return m_Distribute != nullptr; }

  // Each family of pages names its own, in one function.
  using Factory = std::function<std::unique_ptr<Page>(ClientScene&, const std::any& args)>;
  static void registerPage(int tag, Factory);
  template <class P, class A>
  static void registerPage(SceneTag<A> tag) {
    registerPage(tag.id, [](ClientScene& scene, [[maybe_unused]] const std::any& args) -> std::unique_ptr<Page> {
      if constexpr (std::is_constructible_v<P, ClientScene&, A>)
        return std::make_unique<P>(scene, args.has_value() ? std::any_cast<A>(args) : A{});
      else
        return std::make_unique<P>(scene);
    });
  }
  static const std::map<int, Factory>& pages();

 private:
  enum Step { Push, Pop };
  void switchTo(int tag, std::any args, Step);
  void replace(int tag, std::unique_ptr<Page>, Step);
  GameUpdateLayer* updates_ = nullptr;
  PageStack stack_;
  Node& sceneLayer_;
  PopWaitEx* popWait_ = nullptr;
  DistributeLayer* m_Distribute = nullptr;
  SceneHost roomHost_{*this};
  std::unique_ptr<GameFrameEngine> _gameFrame;
  bool changing_ = false;
};
