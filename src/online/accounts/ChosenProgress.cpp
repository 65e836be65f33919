// ChosenProgress.cpp: keeps the account's progress in a file, and puts it in place at the next start.
#include "online/accounts/ChosenProgress.h"

#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/files/Preferences.h"
#include "online/accounts/AccountCopy.h"
#include "online/accounts/AuthenManager.h"
#include "online/accounts/PlayerProgress.h"
#include "online/api/MutedPlayers.h"
#include "online/api/OnlineManager.h"
#include "player/levels/LevelUnlockData.h"
#include "sales/GameIAP.h"
#include "startup/GameManager.h"

FIELDS_OF(ChosenProgress, copy, paid, isServersOlder, looks)

static constexpr const char* FILE_NAME = "chosen_progress";

static constexpr double SECONDS_BETWEEN_SAVES = 1;  // while the disk is full

static std::optional<ChosenProgress> ReadChoice() {
  std::optional<ChosenProgress> chosen;
  const std::optional<std::string> text = SealedFile::ReadOrSetAside(FILE_NAME);
  if (!text) return chosen;
  const bool isRead = Guarded("the chosen progress", [&] { chosen = Json::ReadNew<ChosenProgress>(*text); });
  if (!isRead) SealedFile::SetAside(FILE_NAME, SealedFile::eVersion::Latest);
  return chosen;
}

GameDataProfile::GameDataProfileSave ChosenProgress::LooksIn(const ProfileFullInfo& copy) {
  GameDataProfile::GameDataProfileSave looks;
  std::optional<PlayerProgress> progress = PlayerProgress::Unpack(copy.progress);
  if (progress) Guarded("the player's looks", [&] { Json::Read(progress->records.Get("GameDataProfileSave"), looks); });
  return looks;
}

// ---- In this run

bool ChosenProgress::KeepCopy() {
  const AccountCopy& account = *AccountCopy::I;
  const ProfileFullInfo &cloud = account.CloudData(), &device = OnlineManager::I->ProfileGame();
  ChosenProgress chosen{account.Copy(), cloud.Missing(device, AuthenManager::I->GetSocialId()), account.IsServersOlder(), {}};

  // Only the other devices have played on, but here the player has chosen a new name since. That stays.
  const GameDataProfile& player = *GameDataProfile::I;
  const bool isRenamed = player.NumChangeUserName() > LooksIn(cloud).numChangeUserName;
  if (account.OwnsWhatWasAgreed() && isRenamed) chosen.looks = player.Data;

  // Players that were muted on this device stay muted, unless somebody else with another account muted them.
  const bool isSameAccount = OnlineManager::I->Data.AgreedAccount == AuthenManager::I->GetSocialId();
  if (!isSameAccount) MutedPlayers::ForgetDevice();
  return SaveGameManager::I->SaveToFile(FILE_NAME, Json::Write(chosen), false);
}
void ChosenProgress::Drop() { SaveGameManager::I->DeleteSave(FILE_NAME); }

// ---- At the next start

void ChosenProgress::PutInPlace() {
  std::optional<ChosenProgress> chosen = ReadChoice();
  if (!chosen) return;
  // Copies of games from before 25 December 2026 have no packed progress. Settle takes over their fields.
  std::optional<PlayerProgress> progress = PlayerProgress::Unpack(chosen->copy.userData.progress);
  if (progress && !progress->PutInPlace()) Drop();  // The device keeps its progress, and the player is asked once more.
}

static void Wear(const GameDataProfile::GameDataProfileSave& looks) {
  GameDataProfile& player = *GameDataProfile::I;
  player.SetUserName(looks.userName);
  player.SetNumChangeUserName(looks.numChangeUserName);
  player.SetAvatar(looks.avatarId);
  player.SetFrame(looks.frameId);
}

static void TakeOver(const ChosenProgress& chosen) {
  GameManager::IsSyncDataFromCloud = true;
  OnlineManager::I->OverrideCloudToGameData(chosen.copy);
  if (chosen.isServersOlder) AccountCopy::I->ReplaceServersCopy();
  if (chosen.looks) Wear(*chosen.looks);
  GameIAP::I->ForgetArrived();
  for (const PaidGoods& paid : chosen.paid) GameIAP::I->GiveAgain(paid);
  AccountCopy::I->CountAsAgreed();
  // After a copy of a game from before 25 December 2026, this device's records remain, and managers have to fit them to the
  // account's levels.
  const bool isOfOlderGame = chosen.copy.userData.progress.empty();
  if (isOfOlderGame) AuthenManager::EventOnSyncDataFromCloud(false);
  GameManager::IsSyncDataFromCloud = false;
}

Task<> ChosenProgress::Settle() {
  std::optional<ChosenProgress> chosen = ReadChoice();
  if (!chosen) co_return;
  TakeOver(*chosen);
  LevelUnlockData::I->Save();
  while (!SaveGameManager::I->Save() || !Preferences::Flush()) co_await RealSeconds(SECONDS_BETWEEN_SAVES);
  Drop();
}
