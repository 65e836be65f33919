// AdditionalMovesStreakInfoPopup.cpp: the flight of the number.
#include "liveops/streak/AdditionalMovesStreakInfoPopup.h"

#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/streak/AdditionalMovesIngame.h"

// Lets the number pop up, rest, and fly to its place in the level, then reports its arrival and
// closes the popup. The tweens and waits run in real time, so they stay in step if game time is
// slowed or stopped.
FIELDS_OF(AdditionalMovesStreakInfoPopup, anim, textAddMove, pointTrigger, durationAnim)

void AdditionalMovesStreakInfoPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  textAddMove->SetText("+" + std::to_string(AdditionalMovesIngame::plusMove));
  StartRoutine(CRFly(initParams.Get<Action<>>(0)));
}

Routine AdditionalMovesStreakInfoPopup::CRFly(Action<> callback) {
  constexpr float SECONDS_OF_MOVE = 0.4f, END_SCALE = 0.3f;
  anim->SetAnchoredPosition({0, 0});
  anim->SetLocalScale(0);
  Tweens::Scale(anim, 1, SECONDS_OF_MOVE).SetEase(eEase::OutBack).SetRealTime();
  // The flight ends at `pointTrigger`, not begins: with 1.5, it starts after 1.1 seconds and takes
  // 0.4.
  co_await RealSeconds(double(pointTrigger - SECONDS_OF_MOVE));
  // Without the level's object there is no goal, so the number just shrinks where it is.
  if (AdditionalMovesIngame::I) {
    const Vec3 end = AdditionalMovesIngame::I->areaAddMove->Position();
    Tweens::Move(anim, end, SECONDS_OF_MOVE).SetEase(eEase::InBack).SetRealTime();
  }
  Tweens::Scale(anim, END_SCALE, SECONDS_OF_MOVE).SetEase(eEase::InQuad).SetRealTime();
  co_await RealSeconds(double(SECONDS_OF_MOVE));
  callback();
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
