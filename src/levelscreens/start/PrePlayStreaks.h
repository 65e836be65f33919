// PrePlayStreaks.h: what the player's win streak brings for the level whose card is open: power balls for crowns, or extra
// shots. Nothing is shown if the level doesn't count for the streak.
#pragma once
#include "engine/scene/Component.h"

class AdditionalMovesStreakPrePlay;

class PrePlayStreaks : public Component {
  FIELDS(PrePlayStreaks)
  Ref<Object> streakProgress;  // the strip of crowns
  Ref<AdditionalMovesStreakPrePlay> streakAddMoves;  // the extra shots

  void Show(int levelIndex, bool areShotsLimited);
  void Hide() { streakProgress->SetActive(false); }
  float Height() const;  // of what is shown; 0 if nothing is
  void SetPlace(float height);  // on the card, from its lower edge on
};
