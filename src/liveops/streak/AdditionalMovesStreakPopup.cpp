// AdditionalMovesStreakPopup.cpp: the dial of extra shots, and a sentence about them on a level's card.
#include "liveops/streak/AdditionalMovesStreakPopup.h"

#include "engine/core/Math.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "liveops/streak/EventStreakManager.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/Home.h"

// Init shows the remaining time and turns the arrow to the mark for the player's extra shots, or
// hides the arrow if there are none. The popup closes by itself when the event is no longer
// available, while the play button starts the next level only once the popup is hidden. The card's
// sentence takes its number from the same counter, so the card and the dial agree.
FIELDS_OF(AdditionalMovesStreakPopup, timeBoard, listItem, arrow, durationRotate)
FIELDS_OF(AdditionalMovesStreakPrePlay, textAddMove)
METHODS_OF(AdditionalMovesStreakPopup, OnPlayButtonClick)
const eDynamicEventType AdditionalMovesStreakPopup::TYPE = eDynamicEventType::Streak;

void AdditionalMovesStreakPopup::Init(const MenuParams& initParams) {
  EventPopup::Init(initParams);
  const EventStreakManager& streak = *EventStreakManager::I;
  streak.ShowTimeOn(*timeBoard);
  const int shots = streak.GetCounterStage(eStreakType::Move);
  arrow->SetActive(shots > 0);
  // The first mark is for one shot, so 3 shots point to listItem[2]. The counter goes up to 5, and
  // at() throws if the dial has fewer marks than that.
  if (shots > 0) PlayAnimArrow(shots - 1);
}

void AdditionalMovesStreakPopup::PlayAnimArrow(int index) {
  constexpr float TO_THE_LEFT = 90;  // The arrow's picture points up.
  constexpr float SECONDS_UNTIL_TURN = 0.3f;
  const Vec3 direction = listItem.at(size_t(index))->Position() - arrow->Position();
  arrow->SetLocalAngle(TO_THE_LEFT);
  // The picture points up at angle 0, so 90 is taken off: a mark to the left, at 180 degrees,
  // gives 90.
  Tweens::Rotate(arrow, AngleOf(direction) - 90, durationRotate)
      .SetEase(eEase::OutBack)
      .SetDelay(SECONDS_UNTIL_TURN)
      .OnStart(Do(this, [] { CoreGameSoundExt::PlaySound("Dial"); }));
}

void AdditionalMovesStreakPopup::OnEventChanged(bool isAvailable) {
  if (!isAvailable) HandleSafeChoice();
}

void AdditionalMovesStreakPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

void AdditionalMovesStreakPopup::OnPlayButtonClick() {
  BaseMenu::Hide(identifier, {.onComplete = [] { Home::PlayNextLevel(); }});
}

void AdditionalMovesStreakPrePlay::Show(bool countsShots) {
  const int shots = EventStreakManager::I->GetCounterStage(eStreakType::Move);
  std::string sentence = countsShots ? "ExtraShotsNow_Name" : "ExtraShotsLater_Name";
  // This sentence replaces either of the others, whether or not the level limits its shots.
  if (shots < 1) sentence = "ExtraShotsNone_Name";
  textAddMove->SetTerm(sentence, {{"Count", std::to_string(shots)}});
}
