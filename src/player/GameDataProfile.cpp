#include "player/GameDataProfile.h"

#include <algorithm>

#include "config/EventBotConfigs.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "shop/store/SubScriptionManager.h"

FIELDS_OF(GameDataProfile::ProfileUnlockInfo, id, status, lockTime)
FIELDS_OF(GameDataProfile::GameDataProfileSave, saveVersion, userName, numChangeUserName, createdTime, helpMade, helpReceived,
          avatarId, avatarInfos, frameId, frameInfos)
FIELDS_OF(GameDataProfile, Data)

using enum eProfileTimeUseStatus;
constexpr int64_t DAY = 86400;

std::string GameDataProfile::GetData() { return Json::Write(Data); }

void GameDataProfile::SetData(const std::string& data) { Data = Json::ReadNew<GameDataProfileSave>(data); }

void GameDataProfile::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("GameDataProfileSave", this); }

// ---- Name and selection

void GameDataProfile::SetUserName(const std::string& name) { Change(Data.userName, Text::Cut(name, MAX_CHAR_USER_NAME)); }
void GameDataProfile::SetDefaultUserName(bool isLogOutSocial) { SetUserName(EventBotNameConfig::I->GetRandomName()); }
std::string GameDataProfile::GetNewPlayerName(bool isNameFromConfig) const { return EventBotNameConfig::I->GetRandomName(); }

void GameDataProfile::SetAvatar(const AvatarConfigItem& item) {
  if (item.ID < 0 || size_t(item.ID) >= ProfileConfig::I->Avatars().size()) return;
  Data.avatarId = item.ID;
  SetDataChanged();
  OnAvatarChanged(item);
}

void GameDataProfile::SetFrame(const FrameConfigItem& item) {
  if (item.id < 0 || size_t(item.id) >= ProfileConfig::I->Frames().size()) return;
  Data.frameId = item.id;
  SetDataChanged();
  OnFrameChanged(item);
}

void GameDataProfile::SetFrame(int id) {
  const FrameConfigItem& item = ProfileConfig::I->GetFrame(id);
  if (item.id == id) SetFrame(item);  // else there is none, and this is the default one
}

static int AnyOf(const std::vector<const AvatarConfigItem*>& list) {
  return list.empty() ? ProfileConfig::I->UnknownAvatar().ID : Random::Game().Pick(list)->ID;
}
static int AnyOf(const std::vector<const FrameConfigItem*>& list) {
  return list.empty() ? ProfileConfig::I->DefaultFrame().id : Random::Game().Pick(list)->id;
}

int GameDataProfile::GetDefaultAvatarId() const { return AnyOf(ProfileConfig::I->GetDefaultAvatarList()); }
int GameDataProfile::GetDefaultFrameId() const { return AnyOf(ProfileConfig::I->GetDefaultFrameList()); }

int GameDataProfile::GetNewAvatarIdPlayer(float defaultPercent) const {
  std::vector<eAvatarType> types = {eAvatarType::Epic};
  if (Random::Game().Range(0.0f, 100.0f) <= defaultPercent) types = {eAvatarType::Common, eAvatarType::Human};
  return AnyOf(ProfileConfig::I->GetAvatarList(true, types));
}

int GameDataProfile::GetNewFrameIdPlayer(float defaultPercent) const {
  bool common = Random::Game().Range(0.0f, 100.0f) <= defaultPercent;
  return AnyOf(ProfileConfig::I->GetFrameList(true, {common ? eFrameType::Common : eFrameType::Vip}));
}

// ---- What is held under a condition

const GameDataProfile::ProfileUnlockInfo* GameDataProfile::Find(const std::vector<ProfileUnlockInfo>& infos, int id) {
  for (const ProfileUnlockInfo& info : infos)
    if (info.id == id) return &info;
  return nullptr;
}

void GameDataProfile::Add(std::vector<ProfileUnlockInfo>& infos, int id, eProfileTimeUseStatus status, int64_t lockTime) {
  auto info = std::ranges::find(infos, id, &ProfileUnlockInfo::id);
  if (info == infos.end()) info = infos.insert(info, ProfileUnlockInfo());
  *info = {id, status, lockTime};
  SetDataChanged();
}

void GameDataProfile::AddToAvatarInfo(int id, eProfileTimeUseStatus status, int64_t lockTime) {
  Add(Data.avatarInfos, id, status, lockTime);
}
void GameDataProfile::AddToFrameInfo(int id, eProfileTimeUseStatus status, int64_t lockTime) {
  Add(Data.frameInfos, id, status, lockTime);
}
void GameDataProfile::AddVipAvatar() {
  for (const AvatarConfigItem* item : ProfileConfig::I->GetAvatarList(eProfileUnlockStatus::Vip)) AddToAvatarInfo(item->ID, Vip);
}
void GameDataProfile::AddVipFrame() {
  for (const FrameConfigItem* item : ProfileConfig::I->GetFrameList(eProfileUnlockStatus::Vip)) AddToFrameInfo(item->id, Vip);
}
void GameDataProfile::AddVipItems() {
  AddVipAvatar();
  AddVipFrame();
}
void GameDataProfile::WatchAdsUnlockAvatar(int id) {
  AddToAvatarInfo(id, LimitedTime, TimeOnline::Now() + DAY_UNLOCK_AVATAR_BY_ADS * DAY);
}
void GameDataProfile::WatchAdsUnlockFrame(int id) {
  AddToFrameInfo(id, LimitedTime, TimeOnline::Now() + DAY_UNLOCK_FRAME_BY_ADS * DAY);
}

static bool Concerns(const GameDataProfile::StatusList& statusList, eProfileTimeUseStatus status) {
  return statusList.empty() ? status != Vip : std::ranges::count(statusList, status) > 0;
}

void GameDataProfile::DropUnused(std::vector<ProfileUnlockInfo>& infos, ePrimitiveRewardType type, const StatusList& statusList) {
  size_t dropped = std::erase_if(infos, [&](const ProfileUnlockInfo& info) {
    // A clock that is a year ahead for an evening takes none for good.
    if (info.status == LimitedTime && TimeOnline::Now() < info.lockTime + 400 * DAY) return false;
    return Concerns(statusList, info.status) && !ProfileCondition::IsInTimeUse(info.id, info.status, info.lockTime, type);
  });
  if (dropped) SetDataChanged();
}

bool GameDataProfile::IsAllowed(const ProfileUnlockInfo* info, ePrimitiveRewardType type, const StatusList& statusList) const {
  return info && (info->status == Unlimited || !Concerns(statusList, info->status) ||
                  ProfileCondition::IsInTimeUse(info->id, info->status, info->lockTime, type));
}

void GameDataProfile::UpdateListStatusAvatar(const StatusList& statusList) {
  DropUnused(Data.avatarInfos, ePrimitiveRewardType::Avatar, statusList);
}
void GameDataProfile::UpdateListStatusFrame(const StatusList& statusList) {
  DropUnused(Data.frameInfos, ePrimitiveRewardType::Frame, statusList);
}
// A picture of the club may have come from his other phone, without a record of who may use it.
static bool IsLeftAlone(eProfileUnlockStatus unlock, const GameDataProfile::ProfileUnlockInfo* info,
                        const GameDataProfile::StatusList& statusList) {
  return unlock == eProfileUnlockStatus::Free || (unlock == eProfileUnlockStatus::Vip && !info && !Concerns(statusList, Vip));
}

void GameDataProfile::CheckCurrentAvatarInfo(const StatusList& statusList) {
  if (IsLeftAlone(Avatar().condition.unlock, GetAvatarInfo(AvatarId()), statusList)) return;
  if (!IsAllowed(GetAvatarInfo(AvatarId()), ePrimitiveRewardType::Avatar, statusList)) SetAvatarId(GetDefaultAvatarId());
}
void GameDataProfile::CheckCurrentFrameInfo(const StatusList& statusList) {
  if (IsLeftAlone(Frame().condition.unlock, GetFrameInfo(FrameId()), statusList)) return;
  if (!IsAllowed(GetFrameInfo(FrameId()), ePrimitiveRewardType::Frame, statusList)) SetFrameId(GetDefaultFrameId());
}

void GameDataProfile::CheckInfos(const StatusList& statusList) {
  UpdateListStatusAvatar(statusList);
  CheckCurrentAvatarInfo(statusList);
  UpdateListStatusFrame(statusList);
  CheckCurrentFrameInfo(statusList);
}

void GameDataProfile::DropVipItems() { CheckInfos({Vip}); }

// ---- After loading

Task<> GameDataProfile::CheckSaveProfile() {
  co_await Until([] { return GameData::IsAllDataLoaded; });
  int version = Data.saveVersion;
  if (version < SAVE_GAME_VERSION) SetSaveVersion(SAVE_GAME_VERSION);
  if (version < 5) TakeOverOldRecord();

  if (Text::Trim(Data.userName).empty()) SetDefaultUserName();  // older games took names that nobody can see
  if (Data.avatarId < 0) SetAvatarId(GetDefaultAvatarId());
  if (Data.frameId < 0) SetFrameId(GetDefaultFrameId());
  if (SubScriptionManager::I->IsHaveSubScription()) AddVipItems();
  CheckInfos({});
  isAllDataLoaded = true;
  SetDataChanged();
}

// Name and picture stood in the player's main record once.
void GameDataProfile::TakeOverOldRecord() {
  const GameDataSave& old = GameData::I->Data;
  SetUserName(old.UserName);
  if (Data.createdTime < 1)
    SetCreatedTime(old.firstOpenDay < 1 ? TimeOnline::Now() : DateTime::FromFileTime(old.firstOpenDay).Seconds());
  SetAvatarId(old.CurrentAvatarID);
  if (old.StatusAvatars.empty()) return;

  for (const StatusAvatar& avatar : old.StatusAvatars) {
    const ProfileCondition& condition = ProfileConfig::I->GetAvatar(avatar.ID).condition;
    if (!avatar.IsLocked && condition.unlock != eProfileUnlockStatus::Free) AddToAvatarInfo(avatar.ID, condition.timeUse);
  }
  auto addPass = [this](bool has, int avatar, int frame, eProfileTimeUseStatus status) {
    if (!has) return;
    AddToAvatarInfo(avatar, status);
    AddToFrameInfo(frame, status);
  };
  addPass(old.isHasAvatarXmas, 25, 28, PassXmas);
  addPass(old.isHasAvatarNewYear, 26, 29, PassNewYear);
  addPass(old.isHasAvatarValentine, 27, 30, PassValentine);
}
