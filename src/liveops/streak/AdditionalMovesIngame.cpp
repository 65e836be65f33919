// AdditionalMovesIngame.cpp: a level gets extra shots for a win streak, and shows them.
#include "liveops/streak/AdditionalMovesIngame.h"

#include "engine/core/DeviceInfo.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/boosters/LevelBoosters.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "liveops/LevelEventCollect.h"
#include "liveops/streak/AdditionalMovesStreakInfoPopup.h"
#include "liveops/streak/EventStreakManager.h"
#include "startup/GameManager.h"

// Adds the streak's extra shots as soon as a level is loaded, then waits for the loading screen to
// go and opens the popup in which the number flies in. The popup reads `plusMove` and calls
// OnArrived at the end of the flight. Only from then on does Update decide whether the number is
// seen.
FIELDS_OF(AdditionalMovesIngame, areaAddMove, textAddMove)

void AdditionalMovesIngame::OnEnable() {
  areaAddMove->SetActive(false);
  Listen(LevelEvents::OnLevelLoaded, &AdditionalMovesIngame::SetShootRemainAndStars);
}

// While a booster is being used, the number is hidden: its place is needed.
void AdditionalMovesIngame::Update() {
  // Otherwise the number would stand in its place before it has flown there.
  if (!hasArrived) return;
  const bool isShown = !LevelBoosters::I->IsUsingBooster();
  if (areaAddMove->ActiveSelf() != isShown) areaAddMove->SetActive(isShown);
}

int AdditionalMovesIngame::ExtraShots() {
  const bool isShotNumberLimited = RollixController::I->isLimitShoot;  // On most levels it isn't.
  const bool doesStreakCount = EventStreakManager::I->DoesLevelCountForShots() && LevelEventCollect::CanCollect() &&
                               DeviceInfo::Online();
  // The stage of the streak is itself the number of shots; 0 means that the level stays as it was.
  return isShotNumberLimited && doesStreakCount ? EventStreakManager::I->GetCounterStage(eStreakType::Move) : 0;
}

void AdditionalMovesIngame::SetShootRemainAndStars() {
  // Undoes what the previous level left, since this runs at each load.
  hasArrived = false;
  areaAddMove->SetActive(false);
  plusMove = ExtraShots();
  if (!isActiveAddMove()) return;
  // Raised before the event, so that listeners read the new number: 30 shots and stage 2 give 32,
  // and the text "+2".
  RollixController::I->RemainShoot += plusMove;
  LevelEvents::OnRemainShootChanged();
  textAddMove->SetText("+" + std::to_string(plusMove));
  // A level loaded again during the wait would otherwise open the popup twice.
  crShowAreaAddMove.Stop();
  crShowAreaAddMove = StartRoutine(CRShowAreaAddMove());
}

Routine AdditionalMovesIngame::CRShowAreaAddMove() {
  // The loading screen opens only after the level has been loaded.
  co_await NextFrame();
  co_await NextFrame();
  // Asked at once, this could be true before the loading screen has even opened, and the number
  // would fly behind it.
  co_await Until([] { return !GameManager::I->inRunIngameLoading; });
  const Action<> onArrived = Do(this, [this] { OnArrived(); });
  const MenuParams params = {onArrived};
  BaseMenu::Show(AdditionalMovesStreakInfoPopup::identifier, params, {.isShowBlackUI = false, .isPlaySound = false});
}

void AdditionalMovesIngame::OnArrived() {
  constexpr float START_SCALE = 1.4f, SECONDS = 0.3f;
  // Set together with showing the area; from now on Update hides and shows it.
  hasArrived = true;
  areaAddMove->SetActive(true);
  areaAddMove->SetLocalScale(START_SCALE);
  Tweens::Scale(areaAddMove, 1, SECONDS).SetEase(eEase::OutBack);
  CoreGameSoundExt::PlaySound("ExtraShots");
}
