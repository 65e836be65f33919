// ServerWait.h: lets the player wait for a server's answer. As long as such an object lives, the sign of waiting lies over
// everything.
//
//   ServerWait wait;                                   // until the end of this scope
//   bool isDone = co_await OnlineManager::I->PostProfile();
//
// A wait that the player may leave (MayLeave) ends with the back key, or with a cross that appears after some seconds. The
// request goes on all the same, and its answer counts. But the caller asks IsLeft() before it shows anything:
//
//   ServerWait wait(ServerWait::MayLeave);
//   bool hasJoined = co_await OnlineManager::I->PostJoinTeam(id);
//   if (!hasJoined) wait.TellError();
//
// If the game asks the server by itself (Unasked), no cross appears. Where it would, the wait ends, and the player plays on.
#pragma once
#include <vector>

class ServerWait {
 public:
  enum eLeave { Stays, MayLeave, Unasked };
  explicit ServerWait(eLeave leave = Stays);
  ~ServerWait();
  ServerWait(const ServerWait&) = delete;

  bool IsLeft() const { return isLeft; }
  void TellError() const;  // Tells the player that the server hasn't done it. Does nothing if the player has left the wait.

  // ---- For the sign of waiting. It stands for all waits that run.
  static bool CanLeave();  // All may be left, and have lasted some seconds.
  static void Leave();
  static void LeaveUnasked();  // Ends those that the player hasn't asked for, and that have lasted too long.

 private:
  bool IsLong() const;
  eLeave leave;
  bool isLeft = false;
  double begin;  // in seconds of real time
  static inline std::vector<ServerWait*> waiting;
};
