// PaidHelp.cpp: notes paid help until the player has had its use, and gives it back otherwise.
#include "player/levels/PaidHelp.h"

#include "config/BoosterType.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(PaidHelp::SaveData, boosters, coins)
FIELDS_OF(PaidHelp, saveData)

// These two don't save at once. The note is saved together with the stock or balance from which the help was taken.
void PaidHelp::Add(BoosterType type) {
  saveData.boosters.push_back(type);
  SetDataChanged();
}
void PaidHelp::AddCoins(int amount) {
  saveData.coins += amount;
  SetDataChanged();
}

// Forgets all but the unused help. This is saved at once: if the game ended before, the
// player would get back what has helped already.
void PaidHelp::KeepOnly(const SaveData& unused) {
  if (saveData.boosters == unused.boosters && saveData.coins == unused.coins) return;
  const bool haveCoinsHelped = saveData.coins > unused.coins;
  saveData = unused;
  SetDataChanged();
  if (haveCoinsHelped) OnWentOn();
  SaveGameManager::I->SaveInPlaceAsync();
}

void PaidHelp::Use() {
  SaveData unused;
  for (BoosterType type : saveData.boosters)
    if (type == BoosterType::Hammer || type == BoosterType::TNT) unused.boosters.push_back(type);
  KeepOnly(unused);
}

void PaidHelp::UseByStrike(BoosterType type) {
  SaveData unused{.boosters = saveData.boosters};
  std::erase(unused.boosters, BoosterType::Clock);
  std::erase(unused.boosters, type);
  KeepOnly(unused);
}

void PaidHelp::UseWithoutShot() { UseByStrike(BoosterType::None); }

void PaidHelp::Return(BoosterType type) {
  GameData::I->AddBooster(type, 1, eTLocationType::ingame, eTEarnLocation::None);
  GameData::EventOnUsingBooster(false, type);
}

void PaidHelp::GiveBackUnused(BoosterType type) {
  const auto noted = std::ranges::find(saveData.boosters, type);
  if (noted == saveData.boosters.end()) return;
  saveData.boosters.erase(noted);
  SetDataChanged();
  Return(type);
}

void PaidHelp::GiveBackBoosters() {
  // The note is cleared first, so that nothing that follows can give the boosters back a second time.
  const std::vector<BoosterType> boosters = std::move(saveData.boosters);
  saveData.boosters.clear();
  if (!boosters.empty()) SetDataChanged();
  for (BoosterType type : boosters) Return(type);
}

void PaidHelp::GiveBack() {
  std::erase(saveData.boosters, BoosterType::Clock);
  GiveBackBoosters();
  const int coins = saveData.coins;
  if (coins == 0) return;
  saveData.coins = 0;
  SetDataChanged();
  GameData::I->CoinEarn(coins, eTLocationType::progression, eTEarnLocation::revive);
}

std::string PaidHelp::GetData() { return Json::Write(saveData); }
void PaidHelp::SetData(const std::string& data) { saveData = Json::ReadNew<SaveData>(data); }
void PaidHelp::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("PaidHelp", this); }
