#include "online/accounts/ChosenProgress.h"

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/PlayerProgress.h"
#include "online/api/OnlineManager.h"
#include "player/LevelUnlockData.h"
#include "shop/sales/GameIAP.h"
#include "startup/GameManager.h"

FIELDS_OF(ChosenProgress, copy, paid, looks)

static constexpr const char* FILE_NAME = "chosen_progress";

static std::optional<ChosenProgress> ReadChoice() {
  std::optional<ChosenProgress> chosen;
  std::optional<std::string> text = SaveGameManager::I->LoadFromFile(FILE_NAME);
  if (text) Guarded("the chosen progress", [&] { chosen = Json::ReadNew<ChosenProgress>(*text); });
  return chosen;
}

GameDataProfile::GameDataProfileSave ChosenProgress::LooksIn(const ProfileFullInfo& copy) {
  GameDataProfile::GameDataProfileSave looks;
  std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  if (progress) Guarded("the player's looks", [&] { Json::Read(progress->records.Get("GameDataProfileSave"), looks); });
  return looks;
}

bool ChosenProgress::Keep() const { return SaveGameManager::I->SaveToFile(FILE_NAME, Json::Write(*this), false); }
void ChosenProgress::Drop() { SaveGameManager::I->DeleteSave(FILE_NAME); }

void ChosenProgress::PutInPlace() {
  std::optional<ChosenProgress> chosen = ReadChoice();
  std::optional<PlayerProgress> progress = chosen ? PlayerProgress::Unpack(chosen->copy.userData.progress) : std::nullopt;
  if (progress && !progress->PutInPlace()) Drop();  // he is asked once more
}

static void Wear(const GameDataProfile::GameDataProfileSave& looks) {
  GameDataProfile& player = *GameDataProfile::I;
  player.SetUserName(looks.userName);
  player.SetNumChangeUserName(looks.numChangeUserName);
  player.SetAvatar(looks.avatarId);
  player.SetFrame(looks.frameId);
}

Task<> ChosenProgress::Settle() {
  std::optional<ChosenProgress> chosen = ReadChoice();
  if (!chosen) co_return;
  GameManager::IsSyncDataFromCloud = true;
  OnlineManager::I->OverrideCloudToGameData(chosen->copy);
  if (chosen->looks) Wear(*chosen->looks);
  GameIAP::I->ForgetArrived();
  for (const PaidGoods& paid : chosen->paid) GameIAP::I->GiveAgain(paid);
  OnlineManager::I->CountAsAgreed();
  // Records of the device that don't fit the account's levels.
  if (chosen->copy.userData.progress.empty()) AuthenManager::EventOnSyncDataFromCloud(false);
  GameManager::IsSyncDataFromCloud = false;
  LevelUnlockData::I->Save();
  while (!SaveGameManager::I->Save() || !Preferences::Flush()) co_await RealSeconds(1);  // a full disk
  Drop();
}
