// AdditionalMovesIngame.h: the extra shots that the player has in a level for a win streak. They count from the level's load
// on. After that their number flies into the picture (AdditionalMovesStreakInfoPopup.h), and stays beside the number of shots.
#pragma once
#include "framework/core/Singleton.h"

class Label;

class AdditionalMovesIngame : public ManualSingletonMono<AdditionalMovesIngame> {
  FIELDS(AdditionalMovesIngame)
  Ref<Object> areaAddMove;  // where the number stands
  Ref<Label> textAddMove;
  static inline int plusMove = 0;  // how many extra shots this level has

  bool isActiveAddMove() const { return plusMove > 0; }
  void OnEnable() override;
  void Update() override;

 private:
  static int ExtraShots();
  void SetShootRemainAndStars();  // gives the level its extra shots
  Routine CRShowAreaAddMove();
  void OnArrived();
  RoutineHandle crShowAreaAddMove;
  bool hasArrived = false;  // The number has flown to its place.
};
