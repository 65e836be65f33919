// GameData.Avatars.cpp: name and picture as they were kept before GameDataProfile existed.
#include "player/GameData.h"

#include "config/EventBotConfigs.h"
#include "config/GameConfig.h"
#include "config/GlobalConstants.h"
#include "config/GlobalTexts.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "player/GameDataProfile.h"
#include "shop/store/SubScriptionManager.h"

// Keeps a list of lock states beside the configured avatars, and from it decides which picture the
// player may show. The list is filled on the first lookup, so the other methods work before any
// explicit update. A current avatar that has become locked gives way to a random unlocked one,
// while a negative avatar ID or an empty user name is replaced by a random choice that is then
// kept in the data.
void GameData::UpdateListStatusAvatar() {
  bool hasSub = SubScriptionManager::I->IsHaveSubScription();
  const std::vector<AvatarConfigItem>& avatars = GameConfig::I->avatarConfig->Data;
  for (size_t i = 0; i < avatars.size(); i++) {
    // Entries are matched with the configuration by position, not by ID, and missing ones are
    // added at the end. So configured avatars must keep their order, or an entry would be updated
    // with the `isEpic` of another avatar.
    if (i == Data.StatusAvatars.size()) Data.StatusAvatars.push_back({avatars[i].ID});
    Data.StatusAvatars[i].UpdateLockStatus(avatars[i].isEpic, hasSub);
  }
  SetDataChanged();
}

void GameData::CheckAvatarUnlockStatus() {
  const StatusAvatar* current = GetStatusAvatar(Data.CurrentAvatarID);
  if (current && !current->IsLocked) return;
  std::vector<StatusAvatar> unlocked = GetListAvatarUnlocked();
  // An ID without an entry falls back to 0, and so does a locked one when nothing is unlocked.
  Store(Data.CurrentAvatarID, current && !unlocked.empty() ? Random::Game().Pick(unlocked).ID : 0);
}

StatusAvatar* GameData::GetStatusAvatar(int id) {
  if (Data.StatusAvatars.empty()) UpdateListStatusAvatar();
  for (StatusAvatar& avatar : Data.StatusAvatars)
    if (avatar.ID == id) return &avatar;
  return nullptr;
}

std::vector<StatusAvatar> GameData::GetListAvatarUnlocked() {
  if (Data.StatusAvatars.empty()) UpdateListStatusAvatar();
  std::vector<StatusAvatar> unlocked = Data.StatusAvatars;
  std::erase_if(unlocked, [](const StatusAvatar& avatar) { return avatar.IsLocked; });
  return unlocked;
}

void GameData::WatchAdsUnlockAvatar(int id) {
  StatusAvatar* avatar = GetStatusAvatar(id);
  if (!avatar) return;
  avatar->WatchAdsUnlock();
  SetDataChanged();
}

const AvatarConfigItem* GameData::CurrentAvatar() {
  if (Data.CurrentAvatarID < 0) Data.CurrentAvatarID = GlobalTexts::GetRandomAvatarId(false);
  return GameConfig::I->avatarConfig->GetConfig(Data.CurrentAvatarID);
}

void GameData::SetCurrentAvatar(const AvatarConfigItem& item) {
  Store(Data.CurrentAvatarID, item.ID);
  OnAvatarChanged(item);
}

void GameData::SetCurrentAvatarID(int newID) {
  if (newID < 0 || newID >= GlobalConstants::DefaultMaxAvatarIDEpic) return;
  Store(Data.CurrentAvatarID, newID);
  // An ID within the range is stored even if it isn't configured, but then no event is raised.
  if (const AvatarConfigItem* item = GameConfig::I->avatarConfig->GetConfig(newID)) OnAvatarChanged(*item);
}

const std::string& GameData::UserName() {
  if (Data.UserName.empty()) Data.UserName = GameConfig::I->botNameConfig->GetRandomName();
  return Data.UserName;
}

void GameData::SetUserName(const std::string& name) { Store(Data.UserName, Text::Cut(name, GameDataProfile::MAX_CHAR_USER_NAME)); }
