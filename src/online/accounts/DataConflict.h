// DataConflict.h: the cloud copy of the player's progress and this device tell different stories. As soon as the player is at
// home, they are settled: by themselves when nothing of his is lost, else the player chooses. When this device has lost his
// progress, the account's copy is offered to him.
#pragma once
#include "framework/core/Singleton.h"
#include "online/accounts/ServerWait.h"

class DataConflict : public ManualSingletonMono<DataConflict> {
  FIELDS(DataConflict)
  // Right now: nothing greets him before, since he may lose what he gets. On a bad line he isn't kept waiting for it.
  static bool IsDue();

  void OnEnable() override;
  void Start() override;

 private:
  void Settle();
  Routine CRSettle();
  Routine CROfferCopy();
  RoutineHandle settling;
  std::optional<ServerWait> wait;  // for the newest copy
  bool hasFailed = false;          // the last time: the next tries cover nothing
  bool hasAskedForUpdate = false;
};
