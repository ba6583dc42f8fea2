#include "wire/Frames.h"

#include <utility>

struct FrameHead {
  uint32_t length = 0;
  uint16_t main = 0, sub = 0;
  constexpr void wire(auto& io) { io(length, main, sub); }
};
static_assert(wireSize<FrameHead> == Frames::Head);

std::string framed(const CCmd_Data& message) {
  return bytesOf(FrameHead{uint32_t(Frames::Head + message.body.size()), message.main, message.sub}) + message.body;
}

std::optional<CCmd_Data> Frames::next() {
  auto waiting = std::string_view(bytes_).substr(read_);
  auto head = broken_ ? std::nullopt : readRecord<FrameHead>(waiting);
  if (head) broken_ = head->length < Head || head->length > Most;
  if (!head || broken_ || waiting.size() < head->length) {
    bytes_.erase(0, std::exchange(read_, 0));
    return std::nullopt;
  }
  read_ += head->length;
  return CCmd_Data(head->main, head->sub, std::string(waiting.substr(Head, head->length - Head)));
}
