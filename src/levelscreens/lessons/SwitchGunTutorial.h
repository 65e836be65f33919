// SwitchGunTutorial.h: a hint for levels with two places for the gun. A hand points at the free place until the player moves
// the gun there. Words explain it at first; later the hand comes alone, and only now and then.
#pragma once
#include "levelscreens/lessons/LevelHints.h"

class SwitchGunTutorial : public UniqueTutorial {
  FIELDS(SwitchGunTutorial)
  Ref<Object> hand, words;

  bool CanShow() const override;
  void OnEnable() override;
  void Update() override;

 private:
  // A thing of the level that the words should not hide: a square around its place, in units of the interface.
  struct Thing {
    Vec2 place;
    float halfSize;
    int worth;  // how much it matters that the player sees it
  };
  std::vector<Thing> ThingsToSee() const;
  int WorthOfHidden(const std::vector<Thing>& things, Vec2 place) const;  // by the words, if they stood at this place
  Vec2 PlaceForWords() const;
  void PlaceHint();
  Object* GetEmptyGunHolder() const;
  Routine CRShowNowAndThen();
  void Leave();
  bool isPointing = false;    // The hand is due now,
  bool isExplaining = false;  // and so are the words.
};
