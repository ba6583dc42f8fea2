// The create page's scrolling form for one game.
#pragma once
#include "floor/widget/Scroller.h"
#include "plaza/battle/CreateForm.h"

class CCreateConfigView : public Scroller {
 public:
  CCreateConfigView(CreateForm, std::function<void()> changed);
  CreateForm::Price price() const { return form_.price(); }
  std::variant<tagCreateConfig, std::string> getConfigResult();
  void cover();  // a club's preset can be read and scrolled, but not changed

 private:
  void onResetLayOut();
  Node& addSection(const OptionGroup&);
  CreateForm form_;
  std::function<void()> changed_;
  Node& sections_;
  std::optional<double> m_nSpaceEX;  // added to each gap; set once, so that sections do not jump under the finger
};
