/*
 * Gives a loaded level its extra shots and then plays the flight of their number. The shots are
 * added at load, while a routine waits for the loading screen to go and opens the popup with an
 * action. The popup calls that action when the number lands, which shows the area and lets Update
 * take over its visibility. The static plusMove carries the number from the level to the popup.
 */
#include "gameplay/streak/AdditionalMovesIngame.h"

#include "engine/animation/Tween.h"
#include "engine/core/DeviceInfo.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/streak/EventStreakManager.h"
#include "liveops/LevelEventCollect.h"
#include "startup/GameManager.h"

FIELDS_OF(AdditionalMovesIngame, areaAddMove, textAddMove)
FIELDS_OF(AdditionalMovesStreakInfoPopup, anim, textAddMove, pointTrigger, durationAnim)

// ---- In the level

void AdditionalMovesIngame::OnEnable() {
  areaAddMove->SetActive(false);
  Listen(LevelEvents::OnLevelLoaded, &AdditionalMovesIngame::SetShootRemainAndStars);
}

// It makes room for a booster that is being used.
void AdditionalMovesIngame::Update() {
  // Without this check the area would appear as soon as no booster is in use, before the number
  // has flown there.
  if (!hasArrived) return;
  bool isUsing = LevelBoosters::I->IsUsingBooster();
  if (areaAddMove->ActiveSelf() == isUsing) areaAddMove->SetActive(!isUsing);
}

// Most levels don't count shots.
void AdditionalMovesIngame::SetShootRemainAndStars() {
  RollixController& session = *RollixController::I;
  areaAddMove->SetActive(hasArrived = false);
  // EventStreakManager sets isStreakAddMoveUI when a level starts. If one condition fails,
  // plusMove becomes 0, which also clears the number of the level before.
  bool counts = EventStreakManager::isStreakAddMoveUI && LevelEventCollect::CanCollect() && DeviceInfo::Online() &&
                session.isLimitShoot;
  plusMove = counts ? EventStreakManager::I->GetCounterStage(eStreakType::Move) : 0;
  if (!isActiveAddMove()) return;
  // The shots are added before the event is raised, so that its listeners find the new total.
  session.RemainShoot += plusMove;
  LevelEvents::OnRemainShootChanged();
  textAddMove->SetText("+" + std::to_string(plusMove));
  crShowAreaAddMove.Stop();
  crShowAreaAddMove = StartRoutine(CRShowAreaAddMove());
}

Routine AdditionalMovesIngame::CRShowAreaAddMove() {
  co_await NextFrame();  // the loading screen comes after the level
  co_await NextFrame();
  co_await Until([] { return !GameManager::I->inRunIngameLoading; });
  Action<> arrived = Do(this, [this] {
    areaAddMove->SetActive(hasArrived = true);
    areaAddMove->SetLocalScale(1.4f);
    Tweens::Scale(areaAddMove, 1, 0.3f).SetEase(eEase::OutBack);
    CoreGameSoundExt::PlaySound("ExtraShots");
  });
  MenuParams params = {arrived};
  BaseMenu::Show(AdditionalMovesStreakInfoPopup::identifier, params, {.isShowBlackUI = false, .isPlaySound = false});
}

// ---- The flight

void AdditionalMovesStreakInfoPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  textAddMove->SetText("+" + std::to_string(AdditionalMovesIngame::plusMove));
  StartRoutine(CRFly(initParams.Get<Action<>>(0)));
}

Routine AdditionalMovesStreakInfoPopup::CRFly(Action<> callback) {
  constexpr float COME = 0.4f;
  anim->SetAnchoredPosition({0, 0});
  anim->SetLocalScale(0);
  Tweens::Scale(anim, 1, COME).SetEase(eEase::OutBack).SetRealTime();
  // With pointTrigger at 1.3 the wait is 0.9 seconds and the flight takes 0.4, so the number lands
  // at 1.3.
  co_await RealSeconds(double(pointTrigger - COME));
  // The level's object may be gone after the wait. Then the number shrinks where it is, and the
  // callback still runs.
  if (AdditionalMovesIngame::I)
    Tweens::Move(anim, AdditionalMovesIngame::I->areaAddMove->Position(), COME).SetEase(eEase::InBack).SetRealTime();
  Tweens::Scale(anim, 0.3f, COME).SetEase(eEase::InQuad).SetRealTime();
  co_await RealSeconds(double(COME));
  callback();
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
