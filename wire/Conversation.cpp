#include "wire/Conversation.h"

static constexpr uint16_t Heartbeat = 0xFFFF, Ping = 1, Pong = 2;  // a main code that no service has, and its sub codes
static constexpr double BeatEvery = 3;
static constexpr int MostMissed = 3;

void Conversation::accept(Socket guest, Events events) {
  close();
  socket_ = std::move(guest);
  socket_.hear(listen({}, std::move(events)));
}

void Conversation::connect(const std::string& host, uint16_t port, Reply<bool> linked, Events events, double limit) {
  close();
  socket_.connect(host, port, listen(std::move(linked), std::move(events)), limit);
}

Socket::Events Conversation::listen(Reply<bool> linked, Events events) {
  events_ = std::move(events);
  frames_ = {};
  return {.linked = std::move(linked),
          .got = open_.bind([this](const std::string& bytes) { take(bytes); }),
          .lost = open_.bind([this] { events_.lost(); }),
          .offline = events_.busy};
}

bool Conversation::send(const CCmd_Data& data) {
  return data.body.size() <= Frames::Most - Frames::Head && socket_.send(framed(data));
}

void Conversation::close() {
  open_.renew();
  heartbeat_.stop();
  missed_ = 0;
  socket_.close();
}

void Conversation::end(Reply<> told) {
  close();
  told();
}

void Conversation::take(const std::string& bytes) {
  missed_ = 0;
  frames_.add(bytes);
  auto open = open_.token();  // a message may close the conversation, or end its owner
  while (auto data = frames_.next()) {
    if (data->main != Heartbeat)
      events_.message(std::move(*data));
    else if (data->sub == Ping)
      send({Heartbeat, Pong});
    if (open.expired()) return;
  }
  if (frames_.broken()) return end(events_.broken);
  if (frames_.partly()) events_.busy();
}

void Conversation::keepAlive() {
  heartbeat_.after(BeatEvery, [this] { beat(); });
}

void Conversation::beat() {
  if (!linked()) return;
  if (++missed_ > MostMissed) return end(events_.silent);
  send({Heartbeat, Ping});
  keepAlive();
}
