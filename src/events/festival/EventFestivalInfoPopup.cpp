// EventFestivalInfoPopup.cpp: the explanation of the festival.
#include "events/festival/EventFestivalInfoPopup.h"

#include "engine/ui/Label.h"
#include "events/festival/EventFestivalManager.h"
#include "events/festival/EventFestivalPopup.h"
#include "events/festival/FestivalProgress.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/home/Home.h"
#include "menus/rewards/BannerRewardItems.h"
#include "menus/widgets/TitleBannerItem.h"

// Marks the festival as explained, tells how many balls the present step still needs and shows the
// prizes. The button for the next level closes the popups one after another before the level
// starts.
FIELDS_OF(EventFestivalInfoPopup, ribbon, text, progress, GrandPrize)
METHODS_OF(EventFestivalInfoPopup, OnButtonPlayClicked)

void EventFestivalInfoPopup::Init(const MenuParams& initParams) {
  FestivalPopup::Init(initParams);
  EventFestivalManager& festival = *EventFestivalManager::I;
  // Any opening counts as the explanation, not only the one at home. The record is marked as
  // changed only the first time.
  if (!festival.saveData.hasShowInfoPopupFirstTime) {
    festival.saveData.hasShowInfoPopupFirstTime = true;
    festival.SetDataChanged();
  }
  ribbon->SetTitle(festival.GetLocalizeTextTitle());
  const int current = festival.CurrentMilestone(), score = festival.CurrentScore();
  // With a limit of 20 and a score of 15, the text names 5 balls.
  const int missingBalls = festival.GetLimitScore(current) - score;
  text->SetTerm(festival.GetLocalizeTextDescription(), {{"ValueNum", std::to_string(missingBalls)}});
  progress->Show(current, score);
  if (const auto greatPrize = festival.GetLastRewardMilestone()) GrandPrize->SetUI(*greatPrize);
}

static void PlayNextLevel() { Home::PlayNextLevel(); }

// If this popup was opened from the festival's steps, that popup closes, too.
void EventFestivalInfoPopup::OnButtonPlayClicked() {
  // Each step waits for the closing before it. Whether the festival's steps are open is asked only
  // when this popup has gone, and the level starts last on both paths.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (CanvasManager::IsSpecificUIShown(EventFestivalPopup::identifier))
      BaseMenu::Hide(EventFestivalPopup::identifier, {.onComplete = &PlayNextLevel});
    else PlayNextLevel();
  }});
}

Routine EventFestivalInfoPopup::CRShowAtHome() { return Home::CRWaitToShowCounted(identifier); }
