/*
 * Holds paid boosters and coins in the save until they either help or go back to GameData. Add and
 * AddCoins put them in; Use and UseWithoutShot drop what has helped by way of Keep, and the two
 * give-back methods return the rest. What goes back leaves saveData first, so a second call finds
 * nothing to return.
 */
#include "player/PaidHelp.h"

#include "config/BoosterType.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(PaidHelp::SaveData, boosters, coins)
FIELDS_OF(PaidHelp, saveData)

// Saved together with the stock and the balance that it was taken from.
void PaidHelp::Add(BoosterType type) {
  saveData.boosters.push_back(type);
  SetDataChanged();
}
void PaidHelp::AddCoins(int amount) {
  saveData.coins += amount;
  SetDataChanged();
}

// At once: the game may end in the next moment, and what has helped doesn't come back.
void PaidHelp::Keep(const SaveData& left) {
  if (saveData.boosters == left.boosters && saveData.coins == left.coins) return;
  // Must be read before saveData is overwritten: fewer coins left than held means that the coins
  // were used.
  bool wentOn = saveData.coins > left.coins;
  saveData = left;
  SetDataChanged();
  if (wentOn) OnWentOn();
  SaveGameManager::I->SaveInPlaceAsync();
}

void PaidHelp::Use() { Keep({}); }

void PaidHelp::UseWithoutShot() {
  // Coins aren't copied, so they become 0: of a bomb, a clock and 900 coins only the bomb stays,
  // and OnWentOn fires.
  SaveData left{.boosters = saveData.boosters};
  std::erase(left.boosters, BoosterType::Clock);
  Keep(left);
}

void PaidHelp::GiveBackBoosters() {
  for (BoosterType type : std::exchange(saveData.boosters, {})) {
    SetDataChanged();
    GameData::I->AddBooster(type, 1, eTLocationType::ingame, eTEarnLocation::None);
    GameData::EventOnUsingBooster(false, type);
  }
}

void PaidHelp::GiveBack() {
  std::erase(saveData.boosters, BoosterType::Clock);
  GiveBackBoosters();
  if (int coins = std::exchange(saveData.coins, 0)) {
    SetDataChanged();
    GameData::I->CoinEarn(coins, eTLocationType::progression, eTEarnLocation::revive);
  }
}

std::string PaidHelp::GetData() { return Json::Write(saveData); }
void PaidHelp::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void PaidHelp::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("PaidHelp", this); }
