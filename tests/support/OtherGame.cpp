// OtherGame.cpp: lets two games in two processes take turns, frame by frame.
#include "support/OtherGame.h"

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <iostream>

#include "engine/core/DateTime.h"
#include "support/Bed.h"

// ---- The connection. A message is the number of its words, followed by the length and the letters of each.

void OtherGame::Wire::Send(const Words& words) const {
  std::string bytes;
  // Numbers go out as raw bytes, which works because both ends are the same program on one
  // machine. With a size_t of 8 bytes, the words "ab" and "" take 8 + 8 + 2 + 8 = 26 bytes.
  auto add = [&](size_t number) { bytes.append(reinterpret_cast<const char*>(&number), sizeof number); };
  add(words.size());
  for (const std::string& word : words) add(word.size()), bytes += word;
  for (size_t sent = 0; sent < bytes.size();) {
    ssize_t part = ::send(socket, bytes.data() + sent, bytes.size() - sent, MSG_NOSIGNAL);
    if (part <= 0) return;  // The other process has ended. Receive notices that.
    sent += size_t(part);
  }
}

OtherGame::Words OtherGame::Wire::Receive() const {
  // MSG_WAITALL waits for the full size, since a stream may deliver a message in pieces.
  auto take = [&](void* to, size_t size) { return size == 0 || ::recv(socket, to, size, MSG_WAITALL) == ssize_t(size); };
  size_t count = 0, size = 0;
  // No words at all means that the other process has ended, so no side may send an empty message.
  if (!take(&count, sizeof count)) return {};
  Words words(count);
  for (std::string& word : words) {
    if (!take(&size, sizeof size)) return {};
    word.resize(size);
    if (!take(word.data(), size)) return {};
  }
  return words;
}

void OtherGame::Wire::Close() { ::close(socket); }

// ---- The first player's side

OtherGame::OtherGame(const std::function<void(Seat&)>& play) {
  int ends[2];
  // Text still in the buffer would be copied by the fork and could appear twice.
  std::cout.flush();
  if (::socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0 || (process = ::fork()) < 0) throw BedError("can't start a second game");
  // `process` is 0 in the child, which takes ends[1]; the parent takes ends[0]. Each closes the
  // other end, or it would never notice that its partner has ended.
  wire = Wire(ends[process == 0]);
  ::close(ends[process != 0]);
  if (process > 0) return;
  // From here on this is the child. It must not return into the caller's code, so it leaves by
  // _exit.
  Seat seat(wire);
  seat.Await();
  play(seat);
  ::_exit(0);
}

OtherGame::~OtherGame() {
  // Closing comes first: it ends a child that waits for words. Otherwise waitpid could wait
  // forever.
  wire.Close();
  ::waitpid(process, nullptr, 0);
}

void OtherGame::Play(const std::string& next, int& allShots) {
  shots = allShots;
  while (!isReady) Bed::Frames();
  // `isReady` is still true from the wait above, so at least one frame must run before it is
  // tested again.
  line = next;
  do Bed::Frames();
  while (!isReady);
  allShots = shots;
}

void OtherGame::Frame(HomeServer* server) {
  wire.Send({std::exchange(line, ""), DateTime::UtcNow().Format(), std::to_string(shots)});
  for (;;) {
    Words words = wire.Receive();
    if (words.empty()) throw BedError("the other game has crashed");
    // Only the number of words tells messages apart: three end the frame, seven are a request to
    // the server.
    if (words.size() == 3) {
      if (!words[0].empty()) throw BedError("the other player: " + words[0]);
      isReady = words[1] == "ready";
      shots = std::max(shots, std::stoi(words[2]));
      return;
    }
    HomeServer::Reply reply = server->Handle({words[0], words[1], words[2], words[3], words[4], std::stoll(words[5]),
                                              words[6].empty() ? std::nullopt : std::optional(words[6])});
    wire.Send({std::to_string(reply.http), reply.body, reply.type, std::to_string(reply.waits), std::to_string(reply.delay),
               reply.silent ? "silent" : ""});
  }
}

// ---- The second player's side

void OtherGame::Seat::Await() {
  Words words = wire.Receive();
  if (words.empty()) ::_exit(0);
  line = words[0];
  time = words[1];
  shots = std::stoi(words[2]);
}

// Blocks until the first game starts its next frame, which keeps both in step.
void OtherGame::Seat::EndFrame(const std::string& problem) {
  wire.Send({problem, isIdle ? "ready" : "busy", std::to_string(shots)});
  Await();
}

std::string OtherGame::Seat::NextLine() {
  isIdle = true;
  while (line.empty()) Bed::Frames();
  isIdle = false;
  return std::exchange(line, "");
}

HomeServer::Reply OtherGame::Seat::Ask(const HomeServer::Request& request) const {
  // The order of these words must match what Frame reads, where an empty last word means no user.
  wire.Send({request.method, request.target, request.body, request.token, request.hash, std::to_string(request.again),
             request.user.value_or("")});
  Words words = wire.Receive();
  if (words.empty()) ::_exit(0);
  return {std::stoi(words[0]), words[1], words[2], std::stoll(words[3]), std::stod(words[4]), !words[5].empty()};
}
