#include "plaza/profile/view/ModifyLayers.h"

#include <algorithm>

#include "floor/widget/Button.h"
#include "floor/widget/Label.h"
#include "floor/widget/Toast.h"
#include "plaza/account/FormRules.h"
#include "plaza/kit/Fields.h"
#include "plaza/lobby/Ask.h"
#include "plaza/lobby/view/ClientScene.h"
#include "plaza/media/HeadControl.h"
#include "plaza/user/GlobalUserItem.h"

static constexpr char Confirm[] = "bt_query_confirm";

ModifyLayer::ModifyLayer(const char* title)
    : Dialog({.frame = "profile/panel_modify",
              .title = title,
              .at = {667, 365},
              .entrance = Entrance::Slide,
              .exit = Exit::Slide,
              .back = BackKey::ToPage}) {}

void ModifyLayer::addConfirm(std::function<void()> onConfirm) {
  frame.add<Button>(at(form_.panelMiddle(), 92).tagged(BT_CONFIRM), Confirm, std::move(onConfirm));
}

void ModifyLayer::send(const std::function<void(ModifyFrame&)>& request, std::function<void(const FrameResult&)> failed) {
  auto onModifyCallBack = [this](const FrameResult& result) {
    showToast(nullptr, result.message);
    if (result.code == FrameResult::Done) onUpdateUserInfo();
  };
  ask(*this, request, onModifyCallBack, {.failed = failed ? std::move(failed) : onModifyCallBack});
}

// ---- Face

static constexpr int Faces = 10, FacesInARow = 5, FaceSide = 92;

ModifyFaceLayer::ModifyFaceLayer() : ModifyLayer("profile/title_face") {
  faces_ = &frame.add<Choice>(at(0, 0, BottomLeft), nullptr);
  for (int face = 0; face < Faces; ++face) {
    int row = face / FacesInARow;
    Point place{150. + 140 * (face % FacesInARow), 356. - 128 * row};
    frame.add<Sprite>(at(place).above(-1), Picture(HeadService::getFaceRes(GlobalUserItem.cbGender, face)).round(FaceSide));
    faces_->option(at(place).tagged(BT_FACE + face + 1), "profile/face_ring", "profile/face_ring_chosen");
  }
  faces_->chosen = GlobalUserItem.wFaceID % Faces;
  addConfirm([this] { onConfirm(); });
}

void ModifyFaceLayer::onConfirm() {
  auto face = uint16_t(faces_->chosen);
  if (face != GlobalUserItem.wFaceID) send([face](ModifyFrame& server) { server.onModifySystemFace(face); });
}

// ---- Gender

static constexpr uint8_t Genders[] = {df::GENDER_MANKIND, df::GENDER_FEMALE, df::GENDER_SECRET};

ModifyInfoLayer::ModifyInfoLayer() : ModifyLayer("profile/title_info") {
  form_.caption(350, "profile/ask_nickname");
  auto& well = frame.add<Sprite>(form_.underField(350), "ui/well", Size{520, 68}, PlateCaps);
  fitWidth(well.add<Label>(at(20, 34, Left), GlobalUserItem.szNickName, 28, StrongInk), 480);
  form_.caption(246, "profile/ask_gender");
  genders_ = &addRadios(frame, form_.underField(246).pos, {"男", "女", "保密"}, 170, nullptr);
  genders_->chosen = int(std::ranges::find(Genders, GlobalUserItem.cbGender) - Genders);  // an unknown one marks nothing
  addConfirm([this] { onConfirm(); });
}

void ModifyInfoLayer::onConfirm() {
  if (genders_->chosen >= std::ssize(Genders)) return;
  auto gender = Genders[genders_->chosen];
  if (gender == GlobalUserItem.cbGender) return showToast(nullptr, "未有改变！");
  send([gender](ModifyFrame& server) { server.onModifyUserInfo(gender); });
}

// ---- Password

ModifyPassLayer::ModifyPassLayer()
    : ModifyLayer("profile/title_password"),
      old_(form_.password({.y = 376, .caption = "profile/ask_old", .hint = "请输入原密码", .tag = FIELD_OLD})),
      new_(form_.password({.y = 292, .caption = "profile/ask_new", .hint = "请输入新密码", .tag = FIELD_NEW})),
      again_(
          form_.password({.y = 208, .caption = "bindphone/word_confirm_password", .hint = "请确认新密码", .tag = FIELD_AGAIN})) {
  form_.sendButton(form_.panelMiddle(), BT_CONFIRM, Confirm, [this] { onConfirm(); });
}

// After a lost answer, now or at an earlier try: the server takes the new password for the old one only if it has it. The
// question belongs to the scene, so it completes even if the dialog is closed.
static void findOut(ClientScene& scene, const std::string& typed, bool unanswered) {
  static uint32_t player = 0;   // whose answer was lost
  static std::string password;  // the new one that it was about
  if (unanswered) player = GlobalUserItem.dwUserID, password = typed;
  if (player != GlobalUserItem.dwUserID) return;
  auto changed = [typed](const FrameResult& result) {
    player = 0;
    if (typed == password) showToast(nullptr, result.message);  // else it is not what he has just asked for
  };
  auto unchanged = [unanswered](const FrameResult& result) {
    if (result.error) return;
    player = 0;
    if (unanswered) showToast(nullptr, "密码没有修改，请重试！");
  };
  ask(scene, [](ModifyFrame& server) { server.onModifyLogonPass(password, password); }, changed,
      {.failed = unchanged, .quiet = true});
}

void ModifyPassLayer::onConfirm() {
  auto before = withoutSpaces(old_.text), after = withoutSpaces(new_.text);
  auto* fault = isShortPassword(before) ? ShortPassword : faultOfNewPassword(after, withoutSpaces(again_.text));
  if (fault) return showToast(this, fault, 2, Red);
  auto failed = [=, this](const FrameResult& failure) {
    showToast(nullptr, failure.message);
    findOut(*above<ClientScene>(), after, failure.error);
  };
  send([=](ModifyFrame& server) { server.onModifyLogonPass(before, after); }, failed);
}
