/*
 * Takes texts and voice messages from the room and shows them at the seats, in the history and in
 * the chat window. onEventUserChatBase sorts a text into plain words, a picture or a stock phrase;
 * only plain texts and voice messages enter the history, through addChatRecord, which also
 * refreshes the window. With a game that lacks TalkHooks nothing appears at the seats, but the
 * history still fills.
 */
#include "plaza/talk/view/ChatControl.h"

#include <algorithm>

#include "client/df.h"
#include "floor/widget/Sprite.h"
#include "floor/widget/Toast.h"
#include "plaza/media/VoiceControl.h"
#include "plaza/table/view/GameModel.h"
#include "plaza/talk/view/NewChatView.h"
#include "plaza/talk/view/TalkHooks.h"

static constexpr double LineWidth = 560;
static constexpr std::size_t MostEntries = 1000;  // a table that floods the chat must not fill the memory
static constexpr std::size_t MostLines = 7;       // a full record of the client's own; only a forged one is longer

// A room that forbids chat has no button, but what arrives there is shown all the same.
ChatControl::ChatControl(GameModel& table) : TableControl(table), game_(dynamic_cast<TalkHooks*>(&table)) {
  if (link_.isForBidGameChat() || link_.isVideoMode()) return;
  addButton(Chat, {"ui/round_chat_0", "ui/round_chat_1", {1282, 152}}, [this] { onShowGameChat(); });
}

void ChatControl::onShowGameChat() {
  auto send = [this](const std::string& text) {
    // A message not sent for another reason, such as a missing connection, gets no toast.
    if (link_.part<ChatLink>().sendGameChat(text) == ChatLink::TooLong) showToast(&table_, "字符超长");
  };
  if (!m_GameChat) m_GameChat = &table_.add<NewChatView>(m_ChatRecord, send);
  m_GameChat->show();
}

void ChatControl::onEnterTable() {
  // This also runs after a lost connection, so the history starts anew then as well.
  m_ChatRecord.clear();
  if (m_GameChat) m_GameChat->onUpdateRecord();
}

int ChatControl::viewOf(const ClientUserItem& user) const { return table_.switchViewChairID(user.wChairID); }

void ChatControl::onEventUserChatBase(const std::string& text, const ClientUserItem& sender) {
  auto quick = df::quickChat(text);
  if (!quick) return sayText(sender, text);
  if (!quick->picture.empty()) return onEventUserImage(sender, quick->picture);
  // The phrase's place in CHAT_WORD is also the number in the sound file's name: phrase 3 said by
  // a man plays Man_Chat_3.mp3.
  sayPhrase(sender, int(std::ranges::find(df::CHAT_WORD, quick->text) - df::CHAT_WORD.begin()));
}

void ChatControl::sayPhrase(const ClientUserItem& sender, int phrase) {
  static constexpr const char* GAMEMODEL_SOUND_PATH[] = {"plaza/res/sound/Man_Chat_", "plaza/res/sound/Woman_Chat_"};
  if (!game_) return;
  game_->onEventUserChat(viewOf(sender), {df::CHAT_WORD[std::size_t(phrase)]});
  VoiceControl.playSound(GAMEMODEL_SOUND_PATH[sender.cbGender != df::GENDER_MANKIND] + std::to_string(phrase) + ".mp3");
}

void ChatControl::onEventUserImage(const ClientUserItem& sender, const std::string& picture) {
  auto place = game_ ? game_->getChatImagePos(viewOf(sender)) : std::nullopt;
  if (!place) return;
  auto& face = add<Sprite>(at(*place), picture);
  face.scale = {.5, .5};
  // Two rounds of down and up, .5 for each move, take 2 in all and end where they began; then the
  // picture removes itself.
  face.run(repeat(2, moveBy({0, -10}, .5), moveBy({0, 10}, .5)), removeSelf());
}

void ChatControl::sayText(const ClientUserItem& sender, const std::string& text) {
  std::string plain = text;  // a line break would run into the next entry
  // unsigned char matters: where char is signed, the bytes of Chinese characters are negative and
  // would all turn into spaces.
  std::ranges::replace_if(plain, [](unsigned char c) { return c < ' '; }, ' ');
  auto lines = funex::cutTextToArry(plain, LineWidth, widths_);
  // min keeps resize from padding a short text with empty lines.
  lines.resize(std::min(lines.size(), MostLines));
  addChatRecord(sender, {.lines = lines});
  if (game_) game_->onEventUserChat(viewOf(sender), lines);
}

void ChatControl::onEventUserVoice(const ClientUserItem& speaker, const std::string& path, int seconds) {
  if (game_) game_->showSpeakAni(viewOf(speaker), seconds);
  VoiceControl.playMediaRecord(path);
  addChatRecord(speaker, {.voice = path, .seconds = seconds});
}

void ChatControl::addChatRecord(const ClientUserItem& sender, ChatEntry entry) {
  entry.szNickName = sender.szNickName;
  entry.own = sender.wChairID == table_.getMeChairID();
  // Making room first keeps the history within MostEntries: entry 1001 pushes out the oldest.
  if (m_ChatRecord.size() == MostEntries) m_ChatRecord.pop_front();
  m_ChatRecord.push_back(std::move(entry));
  if (m_GameChat) m_GameChat->onUpdateRecord();
}

static const bool known = registerTableControl<ChatControl>(TableControl::Chat);
