#include "chat/ChatLine.h"

namespace home {

void ChatLine::Send(const std::string& packet) {
  waiting += packet.size();
  packets.push_back(packet);
  news->notify_all();
}

std::string ChatLine::TakePackets(int64_t now) {
  std::string joined;
  for (const std::string& packet : packets) {
    if (!joined.empty()) joined += BETWEEN;
    joined += packet;
  }
  if (!packets.empty()) answered = now;
  packets.clear();
  waiting = 0;
  return joined;
}

void ChatLine::PingIfDue(int64_t now) {
  constexpr const char* PING_PACKET = "2";
  if (packets.empty() && now - answered >= PING) Send(PING_PACKET);
}

int64_t ChatLine::BeginPoll() {
  polls++;
  news->notify_all();  // the call before this one has nothing to wait for any more
  return polls;
}

bool ChatLine::IsFlooded() const {
  constexpr size_t MOST = 1 << 18;  // bytes. 500 lines with so many stay below what `serve` allows
  return waiting > MOST;
}

bool ChatLine::IsSilent(int64_t now) const {
  constexpr int64_t LONGEST = 60;  // seconds
  return now - called > LONGEST;
}

}  // namespace home
