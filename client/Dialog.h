// The base of every dialog. It covers the screen, takes all touches and keys, and closes once.
//
//   RulesDlg::RulesDlg() : Dialog({.frame = "ui/panel", .title = "ui/dialog_rules", .entrance = Entrance::Slide}) {
//     frame.add<Label>(at(frame.middle()), "…", 26, Ink);
//   }
//   if (!child<RulesDlg>()) add<RulesDlg>();  // on a page, on the table, on the scene or on another dialog
#pragma once
#include <functional>
#include <optional>

#include "floor/widget/Modal.h"
#include "floor/widget/Sprite.h"

enum class Entrance { AtOnce, Slide, Grow, Fade };  // Slide: from above; Fade: only the dimming fades in
enum class Exit { AtOnce, Slide, Linger };          // Linger: stays for a tenth of a second
enum class BackKey { Closes, Swallowed, ToPage };

struct DialogStyle {
  static constexpr int CloseTag = 9000;
  Picture frame = {};  // none: the frame is invisible and as large as the screen
  Picture title = {};
  Point at = Middle.pos;
  std::optional<int> close = CloseTag;  // the close button's tag; {}: no button
  Entrance entrance = Entrance::AtOnce;
  Exit exit = Exit::AtOnce;
  BackKey back = BackKey::Closes;
  bool outsideCloses = false;
  int dim = 125;
  int layer = Layers::Dialog;
};

class Dialog : public Modal {
 public:
  enum { BT_CLOSE = DialogStyle::CloseTag };
  explicit Dialog(const DialogStyle&);
  DialogStyle style;  // back and outsideCloses may be changed at any time
  Sprite& frame;      // the dialog's content goes here

  bool close();                       // false: it was closing already
  Dialog& setCloseListener(Reply<>);  // called by close(), but not when the dialog is removed with its page

 protected:
  virtual void opened() {}             // the entrance animation has ended
  virtual void dismiss() { close(); }  // called for the close button, the back key and a tap outside
  bool keyBack() override;
  void outside() override;

 private:
  void entered() final;
  Reply<> closeListener_;
  bool closing_ = false;
};

void addDialogTitle(Node& frame, const Picture& title);  // over the upper rim; also for panels that are no dialogs
