// AdditionalMovesIngame.h: the extra shots that the player has in a level for a win streak. They count from the level's load
// on. After that their number flies into the picture, and stays beside the number of shots.
#pragma once
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"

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

// AdditionalMovesStreakInfoPopup: the number flies there. Its first parameter is an Action<>, which is called when the
// number arrives.
class AdditionalMovesStreakInfoPopup : public BaseUIMenu {
  FIELDS(AdditionalMovesStreakInfoPopup)
  static constexpr const char* identifier = "Popup/AdditionalMovesStreakInfoPopup";
  Ref<Object> anim;
  Ref<Label> textAddMove;
  float pointTrigger = 1.3f;  // seconds until the number sets out
  float durationAnim = 1.6f;

  void Init(const MenuParams& initParams) override;

 private:
  Routine CRFly(Action<> callback);
};
