// One tab of the shop or of its pop-up. It fills their panel, and loads nothing before it is first chosen.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "floor/stage/Timer.h"
#include "floor/widget/Choices.h"
#include "floor/widget/Label.h"
#include "plaza/lobby/Ask.h"

class ShopTabLayer : public Node {
 public:
  static constexpr Size Panel{1104, 628};
  static constexpr double HeadLine = 568;  // pay methods at its left, the tip at its right
  virtual void onLoadList() {}             // at every selection

 protected:
  static constexpr char DiamondTip[] = "钻石用于约战开房记录战绩";
  ShopTabLayer(Node& host, const std::string& tip);
  static bool bringsList(const funex::WebResult& answer) { return answer.Result && answer.Data["list"].isList(); }
  void setTip(const std::string&);
  void tell(const std::string& words, Colour = White, double seconds = 1);
  // The callback runs after refusals and timeouts too.
  void askWeb(const funex::WebAction&, Answered<funex::WebResult>, std::optional<double> cancelAfter = {});
  void tellNoWares();  // waits until the previous toast has been read
  Node& host_;         // the screen-sized parent for dialogs

 private:
  Label& tip_;
  double readUntil_ = 0;
  Timer noWares_;
};

// The column of tab buttons, and the tabs that they show.
class ShopTabs : public Node {
 public:
  explicit ShopTabs(std::function<void(int tab)> selected = {});
  void put(int tab, const std::string& picture, ShopTabLayer&);  // its button has the tab's number as its tag
  void arrange(const std::vector<int>& fromTop);                 // the others' buttons are hidden
  void ChangeToSelect(int tab);

 private:
  struct Tab {
    int number;
    Node& button;
    ShopTabLayer& layer;
  };
  std::vector<Tab> tabs_;
  std::function<void(int)> selected_;
  Choice& buttons_;
};

// After a payment. The request belongs to the scene, so it completes even if the shop is closed.
enum class Refresh { UnderWaitLayer, Unseen };
void onFlushUserScore(Refresh);
