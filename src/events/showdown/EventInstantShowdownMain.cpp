#include "events/showdown/EventInstantShowdownMain.h"

#include "events/showdown/EventInstantShowdownInfoPopup.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/GameManager.h"

FIELDS_OF(EventInstantShowdownMain)
FIELDS_OF(HashTagsEventInstantShowdown)

static void ShowLobby() {
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventInstantShowdownInfoPopup::identifier);
}

void EventInstantShowdownMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const EventInstantShowdownManager& duels = *EventInstantShowdownManager::I;
  if (!duels.IsAvailable()) timeBoard->SetFinished();
  else if (duels.saveData.canShowPopup) timeBoard->SetStart();
  else duels.ShowTimeOn(*timeBoard);
}

void EventInstantShowdownMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (!CheckPictures()) return;
  if (HasShowReach()) BaseMenu::Show("Popup/EventInstantShowdownLockPopup");
  else ShowLobby();
}

void HashTagsEventInstantShowdown::Open() { ShowLobby(); }
