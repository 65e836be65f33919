// DailyBonusChangeManager.cpp: how long the nine cards are there, and what the picked one gives.
#include "events/dailybonus/DailyBonusChangeManager.h"

#include "cards/CollectionManager.h"
#include "config/eButtonMainType.h"
#include "engine/data/Json.h"
#include "events/dailybonus/DailyBonusChangePopup.h"
#include "events/dailybonus/DailyBonusHelper.h"
#include "events/dailybonus/DailyBonusPopup.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

FIELDS_OF(DailyBonusChangeManager::SaveData, cachedEventId, isClaimed, lastDay)
FIELDS_OF(DailyBonusChangeManager, saveData, config)
METHODS_OF(DailyBonusChangeManager, ResetAllSetting)

void DailyBonusChangeManager::Awake() {
  ManualSingletonMono::Awake();
  GameManager::OnRegisterSaveData.Add(this, &DailyBonusChangeManager::RegisterSaveData);
  Home::SetStep(eHomeStep::DailyBonus, {.run = &DailyBonusPopup::CRShowAtHome});
  Home::SetStep(eHomeStep::DailyBonusChange, {.run = &CRShowAtHome});
  GameData::OnDayPlayedChanged.Add(this, &DailyBonusChangeManager::CheckAvailable);
}

// The home shows the cards once a day, and for the first time right after the gift that ends the calendar.
Routine DailyBonusChangeManager::CRShowAtHome() {
  if (BaseMenu::IsShow(DailyBonusPopup::identifier)) co_await Home::CRWaitUntilFree();
  if (!I->CanPick() || I->seenOnDay == GameData::I->DayPlayed()) co_return;
  co_await Home::CRWaitToShowPopup(DailyBonusChangePopup::identifier);
}

static constexpr int UNTIL_SEEN = std::numeric_limits<int>::max();

bool DailyBonusChangeManager::isAvailable() const { return GameData::I->DayPlayed() <= saveData.lastDay; }

void DailyBonusChangeManager::CheckAvailable() {
  const bool isNowAvailable = isAvailable();
  if (isNowAvailable != wasAvailable) {
    wasAvailable = isNowAvailable;
    OnIsAvailableChanged(isNowAvailable);
  }
  Home::UpdateButton(eButtonMainType::DailyBonusChange);
}

void DailyBonusChangeManager::ResetAllSetting() {
  saveData.isClaimed = false;
  saveData.lastDay = UNTIL_SEEN;
  SetDataChanged();
  CheckAvailable();
}

void DailyBonusChangeManager::SetSeen() {
  saveData.lastDay = seenOnDay = GameData::I->DayPlayed();
  SetDataChanged();
  CheckAvailable();
}

// A card of the collection gives coins if all albums are full.
static void PayCardIfUseless(ConfigDailyBonusChangeRecord& card) {
  bool isPaidInCoins = false;
  const PrimitiveRewardInfo coins = PrimitiveRewardInfo::ConvertToCoin(PrimitiveRewardInfo::Card(card.cardId), isPaidInCoins);
  if (!isPaidInCoins) return;
  card.cardId = -1;
  card.rewardType = coins.Type;
  card.amount = coins.Amount;
  card.addType = coins.AddType;
}

std::optional<ConfigDailyBonusChangeRecord> DailyBonusChangeManager::Pick() {
  if (isClaimed() || config->records.empty()) return {};  // If the table can't be read, the player may still pick later.
  ConfigDailyBonusChangeRecord card = ConfigDailyBonusChange::GetConfigByRandomPercent(config->records);
  if (card.IsCard()) PayCardIfUseless(card);
  saveData.isClaimed = true;
  SetSeen();
  if (card.IsCard()) CollectionManager::I->IncreaseCardQuantity(card.cardId);
  else DailyBonusHelper::GiveAsShown({card.Reward()});
  SaveGameManager::I->SaveInPlaceAsync();  // Ending the game right now doesn't bring another draw.
  return card;
}

std::string DailyBonusChangeManager::GetData() { return Json::Write(saveData); }
void DailyBonusChangeManager::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void DailyBonusChangeManager::OnAllDataLoaded() {
  const bool isRecordOfOlderGame = saveData.lastDay < 0;  // It didn't note for how long the cards are there.
  if (isRecordOfOlderGame && DailyBonusHelper::IsOver()) saveData.lastDay = UNTIL_SEEN;
  CheckAvailable();
}
void DailyBonusChangeManager::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("EventDailyBonusChangeSave", this); }
