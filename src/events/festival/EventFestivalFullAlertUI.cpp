// EventFestivalFullAlertUI.cpp: shows the step as full as the balls of this level would make it.
#include "events/festival/EventFestivalFullAlertUI.h"

#include "engine/ui/Label.h"
#include "events/festival/EventFestivalManager.h"
#include "events/festival/FestivalProgress.h"

FIELDS_OF(EventFestivalFullAlertUI, progress, desText)

void EventFestivalFullAlertUI::OnEnable() {
  const EventFestivalManager& festival = *EventFestivalManager::I;
  int current = festival.CurrentMilestone();
  progress->Show(current, festival.GetLimitScore(current));
  desText->SetTerm(festival.GetLocalizeTextOutOfBubble());
}
