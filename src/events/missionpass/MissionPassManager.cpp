#include "events/missionpass/MissionPassManager.h"

#include "gameplay/interface/LevelEventCollect.h"
#include "liveops/EventRemoteConfigManager.h"

FIELDS_OF(MissionPassManager)

bool MissionPassManager::CheckUnlockCondition() const { return HasReached(Gates().Unlock_Level_MissionPass); }

// A ticket for each won level.
void MissionPassManager::OnPreWin() {
  if (IsAvailableToCollect()) LevelEventCollect::AddCollect(TYPE, 1);
}
