// Chat at the table: its button and window, the history, and what is shown at the seats when somebody says something.
#pragma once
#include "client/Text.h"
#include "plaza/table/view/TableControl.h"
#include "plaza/talk/ChatLink.h"
#include "plaza/talk/ChatRecord.h"
#include "plaza/talk/VoiceLink.h"

class NewChatView;
struct TalkHooks;

class ChatControl : public TableControl, public ChatEvents, public VoiceEvents {
 public:
  explicit ChatControl(GameModel&);
  // Creates the window at the first call and shows the same one again afterwards.
  void onShowGameChat();
  const ChatRecord& record() const { return m_ChatRecord; }

 private:
  void onEnterTable() override;
  void onEventUserChatBase(const std::string& text, const ClientUserItem& sender) override;
  void onEventUserVoice(const ClientUserItem& speaker, const std::string& path, int seconds) override;
  void sayPhrase(const ClientUserItem&, int phrase);
  void onEventUserImage(const ClientUserItem&, const std::string& picture);
  void sayText(const ClientUserItem&, const std::string& text);
  void addChatRecord(const ClientUserItem&, ChatEntry);
  // Turns the user's chair into the view chair that the calls to TalkHooks are given.
  int viewOf(const ClientUserItem&) const;

  // Null if the game does not derive from TalkHooks, so test it before use.
  TalkHooks* game_;
  ChatRecord m_ChatRecord;
  // Null until the window is first opened; it is added to the page, not to this control.
  NewChatView* m_GameChat = nullptr;
  funex::TextWidthTable widths_ = funex::getConfigSys(28);
};
