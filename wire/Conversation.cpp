#include "wire/Conversation.h"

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
          .lost = open_.bind([this] { events_.lost(); })};
}

bool Conversation::send(const CCmd_Data& data) {
  return data.body.size() <= Frames::Most - Frames::Head && socket_.send(framed(data));
}

void Conversation::close() {
  open_.renew();
  socket_.close();
}

void Conversation::take(const std::string& bytes) {
  frames_.add(bytes);
  auto open = open_.token();  // a message may close the conversation, or end its owner
  while (auto data = frames_.next()) {
    events_.message(std::move(*data));
    if (open.expired()) return;
  }
  if (!frames_.broken()) return;
  auto told = events_.broken;
  close();
  told();
}
