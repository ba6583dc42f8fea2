/*
 * Accepts connections, finds the handler for each message and lets misfortunes interfere in both
 * directions. A request passes hear(), which may ignore, refuse or delay it; whatever is sent to
 * the client passes Peer::tell(), which may cut or garble it. The peer's step_ links the two: it
 * carries the request's name while its handler runs and is "push" otherwise.
 */
#include "practice/Service.h"

#include <algorithm>

#include "floor/stage/Stage.h"

void Peer::tell(const CCmd_Data& message) {
  auto& chance = service_.chance;
  switch (service_.luck_.message(door_, step_)) {
    case Luck::Cut: {
      // Half of the framed bytes, rounded down: of 21 bytes the client gets 10, and then the line
      // closes.
      auto whole = framed(message);
      line_.sendRaw(whole.substr(0, whole.size() / 2));
      hangUp();
      break;
    }
    case Luck::Unanswered:
      hangUp();
      break;
    case Luck::Garbage:
      line_.send({message.main, message.sub, anything(chance, message.body.size())});
      break;
    case Luck::Twisted:
      // On average one message in three is twisted; the others go out unchanged.
      line_.send({message.main, message.sub, chance() % 3 ? message.body : twisted(chance, message.body)});
      break;
    case Luck::Noise:
      line_.sendRaw(anything(chance, 64));
      break;
    default:
      line_.send(message);
  }
}

void Peer::hangUp() {
  line_.close();
  clock_.after(0, [this] { close(); });  // next turn: the running handler still uses this peer
}

void Peer::close() { service_.leave(*this); }

uint16_t Service::open(const std::string& door, uint16_t port) {
  return doors_[door].listen(port, life_.bind([this, door](Socket socket) { came(door, std::move(socket)); }));
}

void Service::came(const std::string& door, Socket socket) {
  auto peer = std::shared_ptr<Peer>(new Peer(*this, door));
  peer->since = Stage::the().now();
  // Holds a plain pointer, because a shared one inside the peer's own line would keep the peer
  // alive.
  auto gone = [this, who = peer.get()] { leave(*who); };
  peer->line_.accept(std::move(socket), {.message = peer->life_.bind([this, who = peer.get()](CCmd_Data m) { hear(*who, m); }),
                                         .lost = peer->life_.bind(gone),
                                         .broken = peer->life_.bind(gone)});
  peers_.push_back(std::move(peer));
}

void Service::leave(Peer& peer) {
  auto at = std::ranges::find_if(peers_, [&](auto& one) { return one.get() == &peer; });
  // A peer that has already left is not found again, so left is signalled once for each.
  if (at == peers_.end()) return;
  auto last = std::move(*at);  // kept until the next turn: this may be inside its own handler
  peers_.erase(at);
  last->life_.renew();  // drops the messages that are still queued
  last->close();
  left(*last);
  last->clock_.after(0, [last] {});
}

// Takes the front each time, since leave() erases from the list.
void Service::drop() {
  while (!peers_.empty()) leave(*peers_.front());
}

void Service::everybody(const std::function<void(Peer&)>& tell) {
  for (auto& peer : std::list(peers_)) tell(*peer);  // a copy: sending may disconnect a peer
}

void Service::on(unsigned main, unsigned sub, std::string step, Handler handler) {
  questions_[{main, sub}] = {std::move(step), std::move(handler)};
}

void Service::hear(Peer& peer, const CCmd_Data& message) {
  auto question = questions_.find({message.main, message.sub});
  if (question == questions_.end()) return say("Practice", peer.door_, "does not know", message.main, message.sub);
  // Set before the luck is asked and the handler runs, so that answers meet the misfortune of this
  // request.
  peer.step_ = question->second.step;
  switch (luck_.question(peer.door_, peer.step_)) {
    case Luck::Silent:
      break;
    case Luck::Refuse:
      refuse(peer, message);
      break;
    case Luck::Outdated:
      outdated ? outdated(peer, message) : refuse(peer, message);
      break;
    case Luck::Drop:
      peer.close();
      break;
    case Luck::Slow:
      postpone(peer, message);
      break;
    default:
      // While earlier questions wait, a new one queues behind them even without a misfortune of
      // its own, which keeps the answers in order.
      peer.late_.empty() ? question->second.answer(peer, message) : postpone(peer, message);
  }
  peer.step_ = "push";
}

void Service::refuse(Peer& peer, const CCmd_Data& question) {
  // The exact request comes first, then its whole main code; without either the connection is
  // closed.
  auto how = refusals_.find({question.main, question.sub});
  if (how == refusals_.end()) how = refusals_.find({question.main, AnySub});
  how == refusals_.end() ? peer.close() : how->second(peer, question);
}

void Service::postpone(Peer& peer, const CCmd_Data& message) {
  peer.late_.push_back(message);
  if (peer.clock_.running()) return;
  // One question per tick: with a slowness of 2, three that arrive together are answered after 2,
  // 4 and 6 seconds.
  peer.clock_.every(luck_.slowness, [this, &peer] {
    auto due = std::move(peer.late_.front());
    peer.late_.pop_front();
    // Stopped before the answer, because a handler that closes the peer sets this same timer anew,
    // and a later stop would cancel that.
    if (peer.late_.empty()) peer.clock_.stop();
    // The entry exists: hear() postpones only questions that it has found.
    auto& [step, answer] = questions_.at({due.main, due.sub});
    peer.step_ = step;
    answer(peer, due);
    peer.step_ = "push";
  });
}
