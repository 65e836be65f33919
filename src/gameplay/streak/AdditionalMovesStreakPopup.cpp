/*
 * Shows the extra shots that the streak has earned, as a dial in a popup and as a line of text on
 * a level's card. Both ask EventStreakManager for the number when they are shown. The popup closes
 * itself when the event is no longer available.
 */
#include "gameplay/streak/AdditionalMovesStreakPopup.h"

#include "engine/animation/Tween.h"
#include "engine/core/Math.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/streak/EventStreakManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/Home.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(AdditionalMovesStreakPopup, timeBoard, listItem, arrow, durationRotate)
FIELDS_OF(AdditionalMovesStreakPrePlay, textAddMove)
METHODS_OF(AdditionalMovesStreakPopup, OnPlayButtonClick)
const eDynamicEventType AdditionalMovesStreakPopup::TYPE = eDynamicEventType::Streak;

void AdditionalMovesStreakPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  const EventStreakManager& streak = *EventStreakManager::I;
  streak.ShowTimeOn(*timeBoard);
  int shots = streak.GetCounterStage(eStreakType::Move);
  arrow->SetActive(shots > 0);
  // One shot points at listItem[0] and five at listItem[4]. As at() throws beyond the end, the
  // dial needs a mark for each stage.
  if (shots > 0) PlayAnimArrow(shots - 1);
}

void AdditionalMovesStreakPopup::PlayAnimArrow(int index) {
  constexpr float LEFT = 90, WAIT = 0.3f;  // it comes from there
  Vec3 way = listItem.at(size_t(index))->Position() - arrow->Position();
  arrow->SetLocalAngle(LEFT);
  // The sound hangs on the start of the turn, so it comes after the delay, together with the
  // movement.
  Tweens::Rotate(arrow, AngleOf(way) - 90, durationRotate).SetEase(eEase::OutBack).SetDelay(WAIT).OnStart(Do(this, [] {
    CoreGameSoundExt::PlaySound("Dial");
  }));
}

void AdditionalMovesStreakPopup::OnEventChanged(bool isAvailable) {
  if (!isAvailable) HandleSafeChoice();
}

void AdditionalMovesStreakPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void AdditionalMovesStreakPopup::OnPlayButtonClick() {
  // The next level starts from onComplete, once the popup has been hidden.
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

// Most levels don't count shots.
void AdditionalMovesStreakPrePlay::Show(bool countsShots) {
  // With 3 shots the card says "Now" on a level that limits shots and "Later" on another one. With
  // none it says so in either case.
  int shots = EventStreakManager::I->GetCounterStage(eStreakType::Move);
  textAddMove->SetTerm(shots < 1     ? "ExtraShotsNone_Name"
                       : countsShots ? "ExtraShotsNow_Name"
                                     : "ExtraShotsLater_Name",
                       {{"Count", std::to_string(shots)}});
}
