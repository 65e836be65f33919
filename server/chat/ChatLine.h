// ChatLine.h: one game's connection to the chat, with the packets that wait for the game until it asks.
#pragma once
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <string>

namespace home {

// Who is at the other end of a line.
struct ChatVisitor {
  std::string player, room;  // empty until the game has joined a room
  std::string person;        // see Request::Person
};

class ChatLine {
 public:
  ChatLine(int64_t number, int64_t now) : number(number), called(now), answered(now) {}

  const int64_t number;  // later lines have a higher one
  ChatVisitor visitor;

  // ---- Packets

  void Send(const std::string& packet);
  [[nodiscard]] std::string TakePackets(int64_t now);  // all that wait, in the form of an answer; empty if there are none
  bool HasPackets() const { return !packets.empty(); }
  void PingIfDue(int64_t now);  // after a while without a packet, one asks whether the game is still there
  // Wakes whoever waits for this line. Shared, since the line may end meanwhile.
  std::shared_ptr<std::condition_variable_any> News() const { return news; }

  // ---- Calls

  void OnCall(int64_t now) { called = now; }
  int64_t BeginPoll();  // a call that waits for packets; gives its number
  bool IsNewest(int64_t poll) const { return poll == polls; }  // only the newest one may wait

  // ---- The end

  bool IsFlooded() const;             // the game sends, and never reads the answers
  bool IsSilent(int64_t now) const;  // the game hasn't called for too long

  static constexpr int64_t PING = 25, PING_TIMEOUT = 20;  // seconds
  static constexpr char BETWEEN = '\x1e';                 // stands between two packets

 private:
  std::deque<std::string> packets;
  size_t waiting = 0;        // the size of these packets, in bytes
  int64_t called, answered;  // when the game called last, and when it last got something
  int64_t polls = 0;
  std::shared_ptr<std::condition_variable_any> news = std::make_shared<std::condition_variable_any>();
};

}  // namespace home
