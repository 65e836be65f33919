// BoosterLessons.h: decides which booster a level teaches, and when. BoosterTutorial.h is the lesson itself.
//
// The bomb has two lessons. The first one lets the player charge the bomb by matches. When the bomb is full, the second one
// lets the player tap on its button.
#pragma once
#include "config/BoosterType.h"
#include "engine/routines/Routine.h"

class TutorialManager;

class BoosterLessons {
 public:
  explicit BoosterLessons(TutorialManager& manager) : manager(manager) {}
  BoosterLessons(const BoosterLessons&) = delete;  // Its routines need this very object.

  // The number of the level that teaches a booster. The level that unlocks the bomb gives the player one, with a card
  // (TutorialManager::CRTutorial). The next level teaches how matches charge it.
  static int LevelOf(BoosterType type);
  // These boosters are only learnt when the hammer has hit something, or the dynamite was lit. Until then their level
  // teaches them again.
  static bool IsLearntByUse(BoosterType type) { return type == BoosterType::Hammer || type == BoosterType::TNT; }

  void BeginLevel() { isLastBombStepShown = false; }
  bool IsDue() const { return BoosterToTeach(eStep::Use) != BoosterType::None; }
  Routine CRTeach();  // the booster of this level, if it has one

  // ---- What the player does
  void SetUsed(BoosterType type);  // The player has learnt this booster by using it.
  void OnBombFull();

 private:
  // The step of BoosterTutorial with which a lesson begins.
  enum class eStep : int { Use = 1, TapFullBomb = 3 };
  // The booster that this level teaches; None if the player knows this step of its lesson already.
  BoosterType BoosterToTeach(eStep step) const;
  Routine CRBoosterTutorial(BoosterType type, eStep step);

  TutorialManager& manager;  // owns this object; has the template of the lesson, and runs the routines
  bool isLastBombStepShown = false;  // in this level
  bool wasCutOff = false;  // A popup has ended the last lesson.
};
