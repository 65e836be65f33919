// DataConflict.h: the server's copy of the player's progress is another one than this device has agreed on. At home they are
// settled: by themselves when nothing of his is lost, else he chooses. Who plays on in spite of the question, since something has
// closed its window, is asked anew, with the newest copy. See CopyState.h for all that can be.
//
// When this device has lost his progress, the account's copy is offered to him.
#pragma once
#include "framework/core/Singleton.h"
#include "online/accounts/ServerWait.h"

class DataConflict : public ManualSingletonMono<DataConflict> {
  FIELDS(DataConflict)
  // Right now: nothing greets him before, since he may lose what he gets. On a bad line he isn't kept waiting for it.
  static bool IsDue();
  // "Which one?" or "All there!" is open. Payments wait for its end.
  static bool IsAsking();

  void OnEnable() override;
  void Start() override;
  void OnApplicationPause(bool paused) override;

 private:
  void Settle();
  void Withdraw();
  Routine CRSettle();
  // Both say whether there is still something to settle.
  Task<bool> FindNewest();
  Task<bool> Decide();
  Task<> TakeCloud();
  Routine CROfferCopy();
  RoutineHandle settling;
  std::optional<ServerWait> wait;  // for the newest copy
  bool hasFailed = false;          // the last time: the next tries cover nothing
  std::string replaced;            // a mark of what he owned as "All there!" opened
};
