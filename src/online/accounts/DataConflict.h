// DataConflict.h: the cloud copy of the player's progress and this device tell different stories. As soon as the player is at
// home, they are settled: by themselves when nothing is lost, else the player chooses.
#pragma once
#include "engine/scene/Component.h"

class DataConflict : public Component {
  FIELDS(DataConflict)
  void OnEnable() override;

 private:
  void Settle();
  void OnSyncDataFromCloud(bool refreshUI);
  Routine CRSettle();
  RoutineHandle settling;
};
