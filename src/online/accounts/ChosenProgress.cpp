#include "online/accounts/ChosenProgress.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/PlayerProgress.h"
#include "online/api/OnlineManager.h"
#include "shop/GameIAP.h"
#include "startup/GameManager.h"
#include "startup/records/LevelUnlockData.h"

FIELDS_OF(ChosenProgress, copy, paid)

static constexpr const char* FILE_NAME = "chosen_progress";

static std::optional<ChosenProgress> Read() {
  std::optional<ChosenProgress> chosen;
  std::optional<std::string> text = SaveGameManager::I->LoadFromFile(FILE_NAME);
  if (text) Guarded("the chosen progress", [&] { chosen = Json::ReadNew<ChosenProgress>(*text); });
  return chosen;
}

bool ChosenProgress::Keep() const {
  SaveGameManager::I->Save();  // what is the device's goes on
  if (!SaveGameManager::I->SaveToFile(FILE_NAME, Json::Write(*this), false)) return false;
  SavedRecords::Close();
  return true;
}

void ChosenProgress::PutInPlace() {
  std::optional<ChosenProgress> chosen = Read();
  std::optional<PlayerProgress> progress = chosen ? PlayerProgress::Unpack(chosen->copy.userData.progress) : std::nullopt;
  if (progress && !progress->PutInPlace()) SaveGameManager::I->DeleteSave(FILE_NAME);  // he is asked once more
}

Task<> ChosenProgress::Settle() {
  std::optional<ChosenProgress> chosen = Read();
  if (!chosen) co_return;
  GameManager::IsSyncDataFromCloud = true;
  OnlineManager::I->OverrideCloudToGameData(chosen->copy);
  for (const PaidGoods& paid : chosen->paid) GameIAP::I->GiveAgain(paid);
  // Records of the device that don't fit the account's levels.
  if (chosen->copy.userData.progress.empty()) AuthenManager::EventOnSyncDataFromCloud(false);
  GameManager::IsSyncDataFromCloud = false;
  LevelUnlockData::I->Save();
  while (!SaveGameManager::I->Save() || !Preferences::Flush()) co_await RealSeconds(1);  // a full disk
  SaveGameManager::I->DeleteSave(FILE_NAME);
}
