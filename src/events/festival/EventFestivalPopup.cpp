// EventFestivalPopup.cpp: fills the list of the festival's steps.
#include "events/festival/EventFestivalPopup.h"

#include "engine/data/Terms.h"
#include "events/festival/EventFestivalInfoPopup.h"
#include "events/festival/EventFestivalManager.h"
#include "events/festival/FestivalProgress.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TrackList.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/TitleBannerItem.h"

// Shows the track as the manager's record has it: the bar for the present step above a list with
// one row per step. Init sets up the base popup and the title, then UpdateUI rebuilds bar and list
// from scratch.
FIELDS_OF(EventFestivalPopup, ribbon, progress, track)
METHODS_OF(EventFestivalPopup, OnInfo)

void EventFestivalPopup::Awake() {
  // The list counts its rows from 0, the festival its steps from 1.
  track->onOther = Do(this, [](int step, bool) { TellMissingBalls(step + 1); });
}

// The player has tapped the reward of a step.
void EventFestivalPopup::TellMissingBalls(int step) {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  // Sums the limits from the present step to the tapped one, less the balls already in. With 10
  // balls in step 2 and limits of 30 and 40, step 3 lacks 60. For an earlier step the loop doesn't
  // run, so nothing is said.
  int missing = -festival.CurrentScore();
  for (int each = festival.CurrentMilestone(); each <= step; each++) missing += festival.GetLimitScore(each);
  const bool isFull = missing <= 0 || festival.IsFinish();
  if (!isFull) TextFlyPopup::Show({.text = Terms::Get("FestivalMissing_Name", {{"Count", std::to_string(missing)}})});
}

void EventFestivalPopup::Init(const MenuParams& initParams) {
  FestivalPopup::Init(initParams);
  ribbon->SetTitle(EventFestivalManager::I->GetLocalizeTextTitle());
  UpdateUI();
}

void EventFestivalPopup::UpdateUI() {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  int current = festival.CurrentMilestone();
  progress->Show(current, festival.CurrentScore());
  std::vector<Milestone> steps;
  for (const EventFestivalConfig& step : festival.ConfigEvent) {
    // A full last step can still be the present one, so its number alone wouldn't show it as full.
    bool isFull = step.milestone < current || festival.IsFinish();
    Milestone& shown = steps.emplace_back(Milestone{.number = step.milestone, .isReached = isFull});
    shown.text = Terms::Get("FestivalStep_Name", {{"Count", std::to_string(step.amount)}});
    shown.free.rewards = {step.Reward1()};
    if (isFull) shown.free.state = eMilestoneState::Claimed;
  }
  track->Show(std::move(steps), current - 1);
}

void EventFestivalPopup::OnInfo() { BaseMenu::Show(EventFestivalInfoPopup::identifier); }
