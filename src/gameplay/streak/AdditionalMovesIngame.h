// AdditionalMovesIngame.h: the shots that a streak adds to a level: they are there as it begins, fly in, and stand beside it.
#pragma once
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"

class Label;

class AdditionalMovesIngame : public ManualSingletonMono<AdditionalMovesIngame> {
  FIELDS(AdditionalMovesIngame)
  Ref<Object> areaAddMove;
  Ref<Label> textAddMove;
  static inline int plusMove = 0;  // of this level

  bool isActiveAddMove() const { return plusMove > 0; }
  void OnEnable() override;
  void Update() override;

 private:
  void SetShootRemainAndStars();
  Routine CRShowAreaAddMove();
  RoutineHandle crShowAreaAddMove;
  bool hasArrived = false;
};

// They fly in; the first parameter is called as they arrive.
class AdditionalMovesStreakInfoPopup : public BaseUIMenu {
  FIELDS(AdditionalMovesStreakInfoPopup)
  static constexpr const char* identifier = "Popup/AdditionalMovesStreakInfoPopup";
  Ref<Object> anim;
  Ref<Label> textAddMove;
  float pointTrigger = 1.3f, durationAnim = 1.6f;

  void Init(const MenuParams& initParams) override;

 private:
  Routine CRFly(Action<> callback);
};
