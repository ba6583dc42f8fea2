// What a finger can work on the screen as it is now, for tests that know no page.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "floor/stage/Stage.h"
#include "floor/widget/Modal.h"

struct Control {
  Node* node;
  Point place;       // on the stage
  std::string name;  // the same whenever its page is opened, and in all rows of a list: "ShopLayer/Button 12 刷新"
};

// Enabled buttons, check boxes, options that are not chosen, fields and rows of lists; none that is covered or scrolled away.
std::vector<Control> controlsInReach(Scene&);
std::optional<Control> controlInReach(Scene&, std::string_view partOfName);
Modal* topModal(Scene&);
std::string className(const Node&);
