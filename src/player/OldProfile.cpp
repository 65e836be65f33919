// OldProfile.cpp: which of the old pictures are unlocked, and which one is chosen.
#include "player/OldProfile.h"

#include "config/GameConfig.h"
#include "config/GlobalConstants.h"
#include "config/players/EventBotConfigs.h"
#include "config/players/ProfileConfig.h"
#include "config/players/RandomPlayer.h"
#include "engine/core/DateTime.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "player/GameDataProfile.h"
#include "services/store/SubScriptionManager.h"

// Looks after the old pictures in the player's record: a list of lock states, the chosen ID and
// the name. The list is filled from the configuration when it is first needed, and a video opens a
// picture by clearing its lock and noting the time. Choosing a picture stores its ID and then
// raises OnAvatarChanged, so listeners already find the new one in the record.
void StatusAvatar::WatchAdsUnlock() {
  IsLocked = false;
  UnlockAdsStartTime = DateTime::UnixNow();
}

void OldProfile::UpdateListStatusAvatar() {
  bool hasSub = SubScriptionManager::I->IsHaveSubScription();
  const std::vector<AvatarConfigItem>& avatars = GameConfig::I->avatarConfig->Data;
  for (size_t i = 0; i < avatars.size(); i++) {
    // Appends what the configuration has gained: 3 saved states and 5 pictures add two. States and
    // pictures are matched by position, so the configuration must keep its order and grow only at
    // the end.
    if (i == record.StatusAvatars.size()) record.StatusAvatars.push_back({avatars[i].ID});
    record.StatusAvatars[i].UpdateLockStatus(avatars[i].isEpic, hasSub);
  }
  MarkForSave();
}

void OldProfile::CheckAvatarUnlockStatus() {
  const StatusAvatar* current = GetStatusAvatar(record.CurrentAvatarID);
  if (current && !current->IsLocked) return;
  std::vector<StatusAvatar> unlocked = GetListAvatarUnlocked();
  // A known but locked picture gives way to a random unlocked one; an unknown ID, or nothing
  // unlocked, leads to 0.
  Store(record.CurrentAvatarID, current && !unlocked.empty() ? Random::Game().Pick(unlocked).ID : 0);
}

// The pointer leads into the record's list and is good only until that list grows. Null for an
// unknown ID.
StatusAvatar* OldProfile::GetStatusAvatar(int id) {
  if (record.StatusAvatars.empty()) UpdateListStatusAvatar();
  for (StatusAvatar& avatar : record.StatusAvatars)
    if (avatar.ID == id) return &avatar;
  return nullptr;
}

std::vector<StatusAvatar> OldProfile::GetListAvatarUnlocked() {
  if (record.StatusAvatars.empty()) UpdateListStatusAvatar();
  std::vector<StatusAvatar> unlocked = record.StatusAvatars;
  std::erase_if(unlocked, [](const StatusAvatar& avatar) { return avatar.IsLocked; });
  return unlocked;
}

void OldProfile::WatchAdsUnlockAvatar(int id) {
  StatusAvatar* avatar = GetStatusAvatar(id);
  if (!avatar) return;
  avatar->WatchAdsUnlock();
  // The change went through the pointer and not through Store, so it has to be marked here.
  MarkForSave();
}

const AvatarConfigItem* OldProfile::CurrentAvatar() {
  // A negative ID stands for no choice yet. The draw goes into the record, so that later calls
  // show the same picture.
  if (record.CurrentAvatarID < 0) record.CurrentAvatarID = RandomPlayer::GetRandomAvatarId(false);
  return GameConfig::I->avatarConfig->GetConfig(record.CurrentAvatarID);
}

void OldProfile::SetCurrentAvatar(const AvatarConfigItem& item) {
  Store(record.CurrentAvatarID, item.ID);
  OnAvatarChanged(item);
}

void OldProfile::SetCurrentAvatarID(int newID) {
  if (newID < 0 || newID >= GlobalConstants::DefaultMaxAvatarIDEpic) return;
  Store(record.CurrentAvatarID, newID);
  // An ID in range but without a configured picture is stored all the same, just without an event.
  if (const AvatarConfigItem* item = GameConfig::I->avatarConfig->GetConfig(newID)) OnAvatarChanged(*item);
}

const std::string& OldProfile::UserName() {
  if (record.UserName.empty()) record.UserName = GameConfig::I->botNameConfig->GetRandomName();
  return record.UserName;
}

void OldProfile::SetUserName(const std::string& name) {
  // Shares its limit of 15 with GameDataProfile.
  Store(record.UserName, Text::Cut(name, GameDataProfile::MAX_CHAR_USER_NAME));
}
