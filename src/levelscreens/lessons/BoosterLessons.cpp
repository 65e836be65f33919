// BoosterLessons.cpp: opens the lesson of a booster, and opens it again if a popup has ended it.
#include "levelscreens/lessons/BoosterLessons.h"

#include "engine/core/Clock.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/lessons/BoosterTutorial.h"
#include "levelscreens/lessons/TutorialManager.h"
#include "player/levels/PuzzleData.h"

int BoosterLessons::LevelOf(BoosterType type) {
  const int unlockLevel = PuzzleData::I->GetBoosterUnlockLevel(type);
  return type == BoosterType::ColorBomb ? unlockLevel + 1 : unlockLevel;
}

BoosterType BoosterLessons::BoosterToTeach(eStep step) const {
  for (BoosterType type : AllBoosters()) {
    const bool isKnown = TutorialManager::HasSeenTutorial(manager.boosterTutorialPrefab->StepOf(type, int(step)));
    if (LevelOf(type) == LevelStatus::Now().LevelIndex && !isKnown) return type;
  }
  return BoosterType::None;
}

Routine BoosterLessons::CRTeach() {
  const BoosterType booster = BoosterToTeach(eStep::Use);
  if (booster == BoosterType::None) co_return;
  do {
    co_await CRBoosterTutorial(booster, eStep::Use);
  } while (wasCutOff && BoosterToTeach(eStep::Use) == booster);
}

Routine BoosterLessons::CRBoosterTutorial(BoosterType type, eStep step) {
  LevelStop shots(eStop::Shots);
  co_await manager.quiet.CRWaitForPlay();
  co_await EndOfFrame();  // for the same reason as in NewItemPopup::CRShow
  const Ref<BoosterTutorial> lesson = GamePoolManager::OtherPool()->Spawn(manager.boosterTutorialPrefab, manager.object);
  lesson->SetData(type, int(step));
  shots = {};  // Boosters can't be used while shots are stopped.
  co_await Until([lesson] { return !lesson || !lesson->ActiveInTree(); });
  wasCutOff = lesson && lesson->isCutOff;
}

void BoosterLessons::SetUsed(BoosterType type) {
  TutorialManager::SetSeenTutorial(manager.boosterTutorialPrefab->StepOf(type, int(eStep::Use)));
}

// Usually the bomb loads itself when it is full. The first time a lesson lets the player tap on its button.
void BoosterLessons::OnBombFull() {
  if (isLastBombStepShown || BoosterToTeach(eStep::TapFullBomb) != BoosterType::ColorBomb) return;
  isLastBombStepShown = true;
  manager.StartRoutine(CRBoosterTutorial(BoosterType::ColorBomb, eStep::TapFullBomb));
}
