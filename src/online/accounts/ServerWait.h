// ServerWait.h: while a server is asked and the player has to wait, a rolling ball lies over everything.
//
//   ServerWait wait;                                   // until the end of this scope, however it comes
//   bool done = co_await OnlineManager::I->PostProfile();
#pragma once

class ServerWait {
 public:
  ServerWait();
  ~ServerWait();
  ServerWait(const ServerWait&) = delete;

 private:
  static inline int waiting = 0;
};
