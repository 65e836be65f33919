#include "events/festival/EventFestivalInfoPopup.h"

#include "engine/ui/Label.h"
#include "events/festival/EventFestivalManager.h"
#include "events/festival/EventFestivalPopup.h"
#include "events/festival/FestivalProgress.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/Home.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TitleBannerItem.h"

FIELDS_OF(EventFestivalInfoPopup, ribbon, text, progress, GrandPrize)
METHODS_OF(EventFestivalInfoPopup, OnButtonPlayClicked)

void EventFestivalInfoPopup::Init(const MenuParams& initParams) {
  FestivalPopup::Init(initParams);
  EventFestivalManager& festival = *EventFestivalManager::I;
  if (!std::exchange(festival.saveData.hasShowInfoPopupFirstTime, true)) festival.SetDataChanged();
  ribbon->SetTitle(festival.GetLocalizeTextTitle());
  int current = festival.CurrentMilestone(), score = festival.CurrentScore();
  text->SetTerm(festival.GetLocalizeTextDescription(), {{"ValueNum", std::to_string(festival.GetLimitScore(current) - score)}});
  progress->Show(current, score);
  if (auto prize = festival.GetLastRewardMilestone()) GrandPrize->SetUI(*prize);
}

static void Play() { Home::PlayNextLevel(); }

// It may stand over the track.
void EventFestivalInfoPopup::OnButtonPlayClicked() {
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (CanvasManager::IsSpecificUIShown(EventFestivalPopup::identifier))
      BaseMenu::Hide(EventFestivalPopup::identifier, {.onComplete = &Play});
    else Play();
  }});
}

Routine EventFestivalInfoPopup::CRShowAtHome() { return Home::CRWaitToShowCounted(identifier); }
