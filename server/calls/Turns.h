// Turns.h: while many call at once, the server answers each user of this computer one call after another. So whatever one
// user starts, the others never wait for more than a few of that user's calls.
//
//   const Turns::Turn turn = turns.Await([&] { return LoginOf(caller); });
//   return server.Decide(request);   // the turn ends with this block
#pragma once
#include <atomic>
#include <functional>
#include <map>
#include <mutex>
#include <string>

class Turns {
 public:
  class [[nodiscard]] Turn {  // must end before `turns` does
   public:
    Turn(Turns& turns, std::unique_lock<std::mutex> ofUser) : turns(turns), ofUser(std::move(ofUser)) { turns.running++; }
    ~Turn() { turns.running--; }
    Turn(const Turn&) = delete;

   private:
    Turns& turns;
    const std::unique_lock<std::mutex> ofUser;
  };

  // Returns when it is this caller's turn. `findUser` gives the caller's login name. It is only asked when many call.
  Turn Await(const std::function<std::string()>& findUser) {
    constexpr int FEW = 4;
    if (running < FEW) return Turn(*this, {});
    const std::string user = findUser();
    std::unique_lock guard(lock);
    std::mutex& turnOfUser = turnsOfUsers[user];
    guard.unlock();
    return Turn(*this, std::unique_lock(turnOfUser));
  }

 private:
  std::atomic<int> running = 0;  // how many calls are being answered
  std::mutex lock;
  std::map<std::string, std::mutex> turnsOfUsers;  // by login name
};
