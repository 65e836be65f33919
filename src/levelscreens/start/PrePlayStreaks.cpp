// PrePlayStreaks.cpp: chooses the streak that a level counts for.
#include "levelscreens/start/PrePlayStreaks.h"

#include "engine/core/DeviceInfo.h"
#include "liveops/streak/AdditionalMovesStreakPopup.h"
#include "liveops/streak/EventStreakManager.h"
#include "player/GameData.h"

// Switches the two streak displays on or off for a level, and gives the card their height and
// place.
FIELDS_OF(PrePlayStreaks, streakProgress, streakAddMoves)

void PrePlayStreaks::Show(int levelIndex, bool areShotsLimited) {
  const EventStreakManager& streak = *EventStreakManager::I;
  // A level played before has a lower index than MaxLevelPlayed, so it shows neither display, and
  // nor does a level without a network.
  const bool doesLevelCount = levelIndex == GameData::I->MaxLevelPlayed() && DeviceInfo::Online();
  streakProgress->SetActive(doesLevelCount && streak.isCrownUnlocked());
  streakAddMoves->SetActive(doesLevelCount && streak.isMoveUnlocked());
  streakAddMoves->Show(areShotsLimited);
}

float PrePlayStreaks::Height() const {
  // Both displays share one place, so if both are active only the extra shots are measured.
  if (streakAddMoves->object->ActiveSelf()) return streakAddMoves->object->Size().y;
  return streakProgress->ActiveSelf() ? streakProgress->Size().y : 0;
}

void PrePlayStreaks::SetPlace(float height) {
  for (Object* streak : {streakProgress.Get(), streakAddMoves->object}) streak->SetAnchoredPosition({0, height});
}
