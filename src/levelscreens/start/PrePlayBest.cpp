// PrePlayBest.cpp: shows the player's best result in a level.
#include "levelscreens/start/PrePlayBest.h"

#include "config/GlobalLooks.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "levelscreens/start/TagHintRewards.h"
#include "player/GameData.h"
#include "player/levels/LevelUnlockData.h"

// Fills the part of the card about the player's record. Stars and score come from LevelUnlockData,
// while IsFirstTry decides about the tag and the hint of rewards.
FIELDS_OF(PrePlayBest, scoreText, star, firstTryTag, tagHintRewards)

bool PrePlayBest::IsFirstTry(int levelIndex) {
  // The level must also be the furthest one the player has reached.
  return LevelUnlockData::I->GetFirstPlay(levelIndex) && levelIndex == GameData::I->MaxLevelPlayed();
}

void PrePlayBest::Show(int levelIndex, int difficulty) {
  const LevelUnlockData* levels = LevelUnlockData::I;
  const int score = levels->GetScore(levelIndex);
  scoreText->SetTerm("BestScore", {{"Score", Text::Format("{0:N0}", score)}});
  scoreText->SetActive(score > 0);
  for (size_t i = 0; i < star.size(); i++) {
    // With 2 stars earned, images 0 and 1 are lit and image 2 stays dark.
    const bool isEarned = levels->GetStar(levelIndex) > int(i);
    star[i]->SetSprite(isEarned ? GlobalLooks::I->PopupStarOn : GlobalLooks::I->PopupStarOff);
  }
  const bool isFirstTry = IsFirstTry(levelIndex);
  // The index counts from 0 and the gate from 1, so a gate of 10 opens at index 9. The hint below
  // doesn't depend on this gate.
  firstTryTag->SetActive(isFirstTry && levelIndex + 1 >= RemoteGates::Now().Unlock_Level_FirstTry);
  if (isFirstTry) tagHintRewards->UpdateUI(difficulty);
  else tagHintRewards->SetActive(false);
}
