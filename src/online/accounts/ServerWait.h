// ServerWait.h: while a server is asked and the player has to wait, a rolling ball lies over everything.
//
//   ServerWait wait;                                   // until the end of this scope, however it comes
//   bool done = co_await OnlineManager::I->PostProfile();
//
// A wait that he may leave ends with the back key, or a cross that appears after some seconds. What is asked for goes on, and
// counts if it comes: only who is still there is shown the way on, or told that it has failed.
//
//   ServerWait wait(ServerWait::MayLeave);
//   bool joined = co_await OnlineManager::I->PostJoinTeam(id);
//   if (!joined && !wait.IsLeft()) MessageMenu::Show(eMessageText::ErrorAPI);
//
// One that he hasn't asked for (`Unasked`) is left by itself where others show their cross: on a slow line he plays on.
#pragma once
#include <vector>

class ServerWait {
 public:
  enum eLeave { Stays, MayLeave, Unasked };
  explicit ServerWait(eLeave leave = Stays);
  ~ServerWait();
  ServerWait(const ServerWait&) = delete;

  bool IsLeft() const { return isLeft; }
  static bool CanLeave();  // by now
  static void Leave();
  static void LeaveUnasked();  // those that have lasted too long

 private:
  bool IsLong() const;
  eLeave leave;
  bool isLeft = false;
  double begin;
  static inline std::vector<ServerWait*> waiting;
};
