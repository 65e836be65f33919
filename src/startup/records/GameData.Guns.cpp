/*
 * Handles the player's guns, avatar and name, and the marks for gifts and chat messages he has yet
 * to see. A gun has no unlock flag: it counts as unlocked once its fragments reach maxFragAmount,
 * so unlocking it just fills them up. Avatar states are created on demand from the configuration.
 * News takes two steps: the Add methods mark new ids, then the CheckHas methods derive the icon
 * flags from the marks and notify.
 */
#include "startup/records/GameData.h"

#include <algorithm>

#include "collection/records/GunConfig.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "online/records/ChatMsg.h"
#include "online/records/GiftRecords.h"
#include "online/transport/ServerAccount.h"
#include "services/analytics/GameTracking.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/config/EventBotConfigs.h"
#include "startup/config/GameConfig.h"
#include "startup/config/GlobalConstants.h"
#include "startup/config/GlobalTexts.h"
#include "startup/records/GameDataProfile.h"

// ---- Guns

void GameData::UnlockGun(int gunIndex, bool changeCurrentGunIndex, GunUnlockType unlockType) {
  // Done before the checks below, so a gun that is already unlocked can be selected this way too.
  if (changeCurrentGunIndex) SetGunIndex(gunIndex);
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  int amount = GetGunFragAmount(gunIndex);
  // A full gun leaves here, which keeps the collection event to the one call that really unlocks
  // it.
  if (!gun || amount < 0 || amount >= gun->maxFragAmount) return;
  SetGunFragAmount(gunIndex, gun->maxFragAmount);
  GameTracking::TrackGunCollection(gun->gunName, unlockType);
}

bool GameData::IsUnlockGun(int gunIndex) const {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  // A gun whose isUse is off counts as locked even with all its fragments.
  return gun && gun->isUse && GetGunFragAmount(gunIndex) >= gun->maxFragAmount;
}

int GameData::GetGunFragAmount(int gunIndex) const {
  // Returns -1 for an index without a slot. The sign is tested first, since a negative index would
  // become a huge size_t.
  return gunIndex >= 0 && size_t(gunIndex) < Data.gunFragAmounts.size() ? Data.gunFragAmounts[size_t(gunIndex)] : -1;
}

void GameData::SetGunFragAmount(int gunIndex, int gunFragAmount) {
  const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
  if (!gun || GetGunFragAmount(gunIndex) < 0) return;
  // Fragments above the maximum are dropped here; AddMultilGunFragAmount turns them into gems
  // instead.
  Store(Data.gunFragAmounts[size_t(gunIndex)], Clamp(gunFragAmount, 0, gun->maxFragAmount));
  OnGunFragAmountChange();
}

void GameData::AddGunFragAmount(int gunIndex, int addGunFragAmount) {
  // For a missing slot the sum starts from -1, but SetGunFragAmount checks the slot again and
  // ignores the call.
  SetGunFragAmount(gunIndex, Saturated(int64_t(GetGunFragAmount(gunIndex)) + addGunFragAmount));
}

void GameData::AddMultilGunFragAmount(const Map<int, int>& gunFragDatas) {
  int64_t gems = Data.Gem;
  for (const auto& [gunIndex, added] : gunFragDatas) {
    const GunInfor* gun = GunConfig::I->GetGunInfor(gunIndex);
    int held = GetGunFragAmount(gunIndex);
    if (!gun || held < 0) continue;
    int64_t total = std::max<int64_t>(int64_t(held) + added, 0);
    // With a maximum of 50, 45 held and 20 added, the total is 65: the gun keeps 50 and the
    // surplus of 15 is paid in gems by rarity.
    int64_t surplus = std::max<int64_t>(total - gun->maxFragAmount, 0);
    gems += surplus * GunConfig::I->GetGemValueByRarity(gun->gunRarity);
    Data.gunFragAmounts[size_t(gunIndex)] = int(total - surplus);
  }
  // Gems are summed in 64 bits over all guns and written once, and listeners hear of the whole
  // batch at the end.
  Store(Data.Gem, Saturated(gems));
  OnGunFragAmountChange();
}

// ---- Pictures and names of players without a profile

void GameData::UpdateListStatusAvatar() {
  bool hasSub = SubScriptionManager::I->IsHaveSubScription();
  const std::vector<AvatarConfigItem>& avatars = GameConfig::I->avatarConfig->Data;
  for (size_t i = 0; i < avatars.size(); i++) {
    // States and configuration are paired by position, not by ID, so new avatars have to be
    // appended to the configuration; inserting one would shift the states behind it.
    if (i == Data.StatusAvatars.size()) Data.StatusAvatars.push_back({avatars[i].ID});
    Data.StatusAvatars[i].UpdateLockStatus(avatars[i].isEpic, hasSub);
  }
  SetDataChanged();
}

void GameData::CheckAvatarUnlockStatus() {
  const StatusAvatar* current = GetStatusAvatar(Data.CurrentAvatarID);
  if (current && !current->IsLocked) return;
  std::vector<StatusAvatar> unlocked = GetListAvatarUnlocked();
  // A known avatar that has become locked is swapped for a random unlocked one. If the ID is
  // unknown or nothing is unlocked, it falls back to 0.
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
  // Works on a copy, so the saved list keeps its locked avatars.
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
  // A negative ID means that none has been chosen. The random pick is stored, so later calls
  // return the same avatar.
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
  // The ID is stored even if the configuration lacks it, but then there is no item to announce.
  if (const AvatarConfigItem* item = GameConfig::I->avatarConfig->GetConfig(newID)) OnAvatarChanged(*item);
}

const std::string& GameData::UserName() {
  // A player without a name gets a random one, which is kept from then on.
  if (Data.UserName.empty()) Data.UserName = GameConfig::I->botNameConfig->GetRandomName();
  return Data.UserName;
}

void GameData::SetUserName(const std::string& name) { Store(Data.UserName, Text::Cut(name, GameDataProfile::MAX_CHAR_USER_NAME)); }

// ---- Marks of what has not been seen yet. Gifts and messages work alike.

template <class K>
static bool IsAnyMarked(const Map<K, bool>& marks) {
  return std::ranges::any_of(marks, [](const auto& mark) { return mark.second; });
}

template <class K>
static bool ClearMarks(Map<K, bool>& marks) {
  bool any = IsAnyMarked(marks);
  // Only the marks go; the ids stay, so the Add methods recognise them and don't mark the same
  // gift or message again.
  for (auto& [key, mark] : marks) mark = false;
  return any;
}

void GameData::UpdateNotifyIcon() { OnTeamNewsChanged(true); }

void GameData::AddNotifyGiftBox(const std::vector<OnlineGiftInfo>& giftDatas) {
  for (const OnlineGiftInfo& gift : giftDatas) {
    if (Data.notifyGiftBox.Contains(gift.giftId)) continue;
    Data.notifyGiftBox.Set(gift.giftId, true);
    SetDataChanged();
  }
}

void GameData::CheckHasNotifyGift() {
  // Adding gifts doesn't touch this flag, so this has to run afterwards for the icon to follow.
  isNotifyGiftBox = IsAnyMarked(Data.notifyGiftBox);
  OnTeamNewsChanged(false);
}

void GameData::DisableNotifyGiftBox() {
  if (ClearMarks(Data.notifyGiftBox)) Store(isNotifyGiftBox, false);
  UpdateNotifyIcon();
}

void GameData::ClearNotifyGiftBox() {
  // Forgets the ids as well, so a gift that is delivered again counts as new.
  Data.notifyGiftBox.Clear();
  Store(isNotifyGiftBox, false);
  UpdateNotifyIcon();
}

void GameData::AddNotifyChat(const std::vector<ResponseMsgInfo>& msgs) {
  std::string ownId = ServerAccount::UserId();
  // Runs from the last message to the first. The test comes before the decrement, so three
  // messages give 2, 1, 0 and an empty list gives no round.
  for (size_t i = msgs.size(); i-- > 0;) {
    const ResponseMsgInfo& message = msgs[i];
    bool counts = message.type == ChatMsg::MSG_TYPE_HELP || message.type == ChatMsg::MSG_TYPE_PACK ||
                  message.type == ChatMsg::MSG_TYPE_USER_GIFT_SET;
    if (!counts || message.userId == ownId || Data.notifyChat.Contains(message.id)) continue;
    // At the limit the first entry makes room, which keeps the saved list from growing without
    // end.
    if (Data.notifyChat.Count() >= limitLenghtNotify) Data.notifyChat.Remove(int(Data.notifyChat.Entries()[0].first));
    Data.notifyChat.Set(message.id, true);
    SetDataChanged();
  }
}

void GameData::CheckHasNotifyChat() {
  isNotifyChat = IsAnyMarked(Data.notifyChat);
  OnTeamNewsChanged(false);
}

void GameData::DisableNotifyChat() {
  if (ClearMarks(Data.notifyChat)) Store(isNotifyChat, false);
  UpdateNotifyIcon();
}

void GameData::ClearNotifyChat() {
  Data.notifyChat.Clear();
  Store(isNotifyChat, false);
  UpdateNotifyIcon();
}
