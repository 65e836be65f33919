// RankClimb.h: in a ranking the player's own row flies from where the player saw it last to its present place.
#pragma once
#include "engine/scene/Component.h"

class RankList;
class RankRow;

class RankClimb : public Component {
  FIELDS(RankClimb)
  void Begin(int fromRank, int64_t fromScore, Action<> whenDone);
  bool IsRunning() const { return isRunning; }
  // The player's place isn't in the list any more.
  void Cancel();

  void Awake() override;
  void OnDisable() override;

 private:
  Routine CRClimb(int fromRank, int64_t fromScore);
  // The phases of the climb.
  void Lift(int fromRank, int64_t fromScore);
  Routine CRFly(int fromRank, int64_t fromScore);
  Routine CRLand();
  void End();
  void PulseOwnChest();

  Ref<RankList> ranks;
  Ref<RankRow> flying;  // a copy of the own row, which is hidden meanwhile
  bool isRunning = false;
  RoutineHandle climbing;
  Action<> done;
};
