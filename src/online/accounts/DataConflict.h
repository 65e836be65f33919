// DataConflict.h: settles it when the server's copy of the player's progress is another one than this device has agreed on.
// CopyState.h tells all cases. If the player loses nothing, the game settles it by itself, else the player chooses one
// progress. That happens at home. If something closes the question, and the player goes on, the player is asked again later,
// with the newest copy.
#pragma once
#include "framework/core/Singleton.h"
#include "online/accounts/ServerWait.h"

class DataConflict : public ManualSingletonMono<DataConflict> {
  FIELDS(DataConflict)
  // There is a difference that isn't settled yet. Levels lead home then.
  static bool IsConflictDataServer() { return I && I->settling; }
  // The question comes right now, so nothing may greet the player before: what the player gets then could be lost with this
  // progress. False while the server is slow, so that nobody is kept waiting for it.
  static bool IsDue();
  // The player is asked to choose a progress, or to start the game anew. Payments wait until that is over.
  static bool IsAsking();

  void OnEnable() override;
  void OnApplicationPause(bool paused) override;

 private:
  // How a try to settle the difference has ended. If it is still open, the next try begins with the newest copy.
  enum class eOutcome { Settled, StillOpen };

  void Settle();
  void Withdraw();
  Routine CRSettle();
  // Asks for the newest copy. True if it differs from the agreed one.
  Task<bool> FindNewest();
  Task<eOutcome> Decide();
  Task<eOutcome> LetPlayerChoose();
  Task<> TakeCloud();

  RoutineHandle settling;
  std::optional<ServerWait> wait;  // while the server is asked for the newest copy
  bool isRetrying = false;         // The last try has failed. The next ones run without a sign of waiting.
  // The mark of what the player owned when the window "All there!" asked for a new start; none while that window is closed.
  std::optional<std::string> ownedWhenAsked;
};
