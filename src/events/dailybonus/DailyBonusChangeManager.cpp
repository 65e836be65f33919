#include "events/dailybonus/DailyBonusChangeManager.h"

#include "collection/managers/CollectionManager.h"
#include "engine/data/Json.h"
#include "events/dailybonus/DailyBonusChangePopup.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "events/dailybonus/DailyBonusPopup.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "startup/GameManager.h"
#include "startup/config/eButtonMainType.h"
#include "startup/records/GameData.h"

FIELDS_OF(DailyBonusChangeManager::SaveData, cachedEventId, isClaimed)
FIELDS_OF(DailyBonusChangeManager, saveData, config)
METHODS_OF(DailyBonusChangeManager, ResetAllSetting)

void DailyBonusChangeManager::Awake() {
  ManualSingletonMono::Awake();
  GameManager::OnRegisterSaveData.Add(this, &DailyBonusChangeManager::RegisterSaveData);
  Home::SetStep(eHomeStep::DailyBonus, {.run = &DailyBonusPopup::CRShowAtHome});
  Home::SetStep(eHomeStep::DailyBonusChange, {.run = &CRShowAtHome});
  GameData::OnDayPlayedChanged.Add(this, &DailyBonusChangeManager::CheckAvailable);
}

// Once a day, right after the gift that ends the calendar.
Routine DailyBonusChangeManager::CRShowAtHome() {
  if (BaseMenu::IsShow(DailyBonusPopup::identifier)) co_await Home::CRWaitUntilFree();
  if (!I->CanPick() || std::exchange(I->shownOnDay, GameData::I->DayPlayed()) == GameData::I->DayPlayed()) co_return;
  co_await Home::CRWaitToShowPopup(DailyBonusChangePopup::identifier);
}

void DailyBonusChangeManager::CheckAvailable() {
  bool available = DailyBonusHelper::IsOver();
  if (!available && isClaimed()) ResetAllSetting();
  if (std::exchange(isOpen, available) == available) return;
  OnIsAvailableChanged(available);
  Home::UpdateButton(eButtonMainType::DailyBonusChange);
}

void DailyBonusChangeManager::ResetAllSetting() {
  saveData.isClaimed = false;
  SetDataChanged();
}

std::optional<ConfigDailyBonusChangeRecord> DailyBonusChangeManager::Pick() {
  if (isClaimed() || config->records.empty()) return {};  // a table that can't be read costs nobody his card
  ConfigDailyBonusChangeRecord card = ConfigDailyBonusChange::GetConfigByRandomPercent(config->records);
  saveData.isClaimed = true;
  SetDataChanged();
  if (card.IsCard()) CollectionManager::I->IncreaseCardQuantity(card.cardId);
  else DailyBonusHelper::GiveAsShown({card.Reward()});
  SaveGameManager::I->SaveInPlaceAsync();  // else a kill would deal anew
  return card;
}

std::string DailyBonusChangeManager::GetData() { return Json::Write(saveData); }
void DailyBonusChangeManager::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void DailyBonusChangeManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("EventDailyBonusChangeSave", this); }
