// EventInstantShowdownMain.cpp: the button and the tag of the duels, and the time that both show.
#include "events/showdown/EventInstantShowdownMain.h"

#include "config/BoosterConfig.h"
#include "engine/ui/Graphic.h"
#include "events/showdown/EventInstantShowdownInfoPopup.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "startup/GameManager.h"

// Draws the same clock on the button and on the tag, and opens the same lobby from both. Each
// listens to OnBattleChanged from OnEnable on, so its UpdateUI runs again when a battle begins,
// changes or ends. UpdateUI calls the base first and ShowTime last, which leaves the final word on
// the clock to ShowTime.
FIELDS_OF(EventInstantShowdownMain, battle)
FIELDS_OF(HashTagsEventInstantShowdown)
eDynamicEventType EventInstantShowdownMain::eventType() const { return EventInstantShowdownManager::TYPE; }
eDynamicEventType HashTagsEventInstantShowdown::eventType() const { return EventInstantShowdownManager::TYPE; }

static void ShowLobby() {
  if (GameManager::CheckNetwork()) BaseMenu::Show(EventInstantShowdownInfoPopup::identifier);
}

// A timed battle shows its remaining time, and then for how long its result can be seen.
static void ShowTime(TimeBoardItem& board) {
  using eBattle = EventInstantShowdownManager::eBattleStatus;
  const EventInstantShowdownManager& duels = *EventInstantShowdownManager::I;
  // Asked first, because the record can still hold a battle when the event is no longer available.
  if (!duels.IsAvailable()) board.SetFinished();
  else if (duels.canPlayBattle()) board.SetTimeOfStopwatch(duels.BattleEnd());
  else if (duels.battleStatus() == eBattle::EndBattle)
    board.SetTimeOfStopwatch(duels.saveData.durationResult, Action<>(&board, &TimeBoardItem::SetFinished));
  else board.SetStart();
}

void EventInstantShowdownMain::OnEnable() {
  ButtonMainBase::OnEnable();
  Listen(EventInstantShowdownManager::OnBattleChanged, &EventInstantShowdownMain::UpdateUI);
}

void EventInstantShowdownMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  const EventInstantShowdownManager& duels = *EventInstantShowdownManager::I;
  const bool isBattleRunning = duels.IsAvailable() && duels.canPlayBattle();
  const BoosterConfigItem* booster = isBattleRunning ? duels.TargetBooster() : nullptr;
  // Hidden without a running battle, and also if no booster is found for its target.
  battle->SetActive(booster != nullptr);
  if (booster) battle->SetSprite(booster->UiIcon);
  ShowTime(*timeBoard);
}

void EventInstantShowdownMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (!CheckPictures()) return;
  // The lock popup opens without the network test that ShowLobby makes.
  if (HasShowReach()) BaseMenu::Show("Popup/EventInstantShowdownLockPopup");
  else ShowLobby();
}

void HashTagsEventInstantShowdown::OnEnable() {
  Listen(EventInstantShowdownManager::OnBattleChanged, &HashTagsEventInstantShowdown::UpdateUI);
}
void HashTagsEventInstantShowdown::UpdateUI() {
  HashTagsBase::UpdateUI();
  ShowTime(*timeBoard);
}
// Unlike the button, the tag tests neither the pictures nor the lock, just the network.
void HashTagsEventInstantShowdown::Open() { ShowLobby(); }
