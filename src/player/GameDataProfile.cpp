// GameDataProfile.cpp: the player's name, picture and frame, and which pictures and frames may be used.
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
static constexpr int64_t SECONDS_IN_DAY = 86400;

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
  const FrameConfigItem& item = ProfileConfig::I->GetFrame(id);  // the default frame if there is none with this number
  if (item.id == id) SetFrame(item);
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
  const bool isCommon = Random::Game().Range(0.0f, 100.0f) <= defaultPercent;
  return AnyOf(ProfileConfig::I->GetFrameList(true, {isCommon ? eFrameType::Common : eFrameType::Vip}));
}

// ---- Pictures and frames that are held for a reason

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
  AddToAvatarInfo(id, LimitedTime, TimeOnline::Now() + DAY_UNLOCK_AVATAR_BY_ADS * SECONDS_IN_DAY);
}
void GameDataProfile::WatchAdsUnlockFrame(int id) {
  AddToFrameInfo(id, LimitedTime, TimeOnline::Now() + DAY_UNLOCK_FRAME_BY_ADS * SECONDS_IN_DAY);
}

// See UpdateListStatusAvatar on the list.
static bool Concerns(const GameDataProfile::StatusList& statusList, eProfileTimeUseStatus status) {
  return statusList.empty() ? status != Vip : std::ranges::count(statusList, status) > 0;
}

void GameDataProfile::DropUnused(std::vector<ProfileUnlockInfo>& infos, ePrimitiveRewardType type, const StatusList& statusList) {
  // What was held for a limited time stays in the record for more than a year after its end. So a clock that is a year ahead
  // for an evening takes away nothing for good.
  constexpr int64_t SECONDS_KEPT = 400 * SECONDS_IN_DAY;
  const size_t dropped = std::erase_if(infos, [&](const ProfileUnlockInfo& info) {
    const bool isKeptLonger = info.status == LimitedTime && TimeOnline::Now() < info.lockTime + SECONDS_KEPT;
    if (isKeptLonger) return false;
    return Concerns(statusList, info.status) && !ProfileCondition::IsInTimeUse(info.id, info.status, info.lockTime, type);
  });
  if (dropped > 0) SetDataChanged();
}

bool GameDataProfile::IsAllowed(const ProfileUnlockInfo* info, ePrimitiveRewardType type, const StatusList& statusList) const {
  if (!info) return false;
  if (info->status == Unlimited || !Concerns(statusList, info->status)) return true;
  return ProfileCondition::IsInTimeUse(info->id, info->status, info->lockTime, type);
}

void GameDataProfile::UpdateListStatusAvatar(const StatusList& statusList) {
  DropUnused(Data.avatarInfos, ePrimitiveRewardType::Avatar, statusList);
}
void GameDataProfile::UpdateListStatusFrame(const StatusList& statusList) {
  DropUnused(Data.frameInfos, ePrimitiveRewardType::Frame, statusList);
}

// Must this choice not be checked? Free pictures may always be used. One of the club may have been chosen on the player's
// other phone, which is a member, while this phone has no note of it.
static bool IsLeftAlone(eProfileUnlockStatus unlock, const GameDataProfile::ProfileUnlockInfo* info,
                        const GameDataProfile::StatusList& statusList) {
  if (unlock == eProfileUnlockStatus::Free) return true;
  return unlock == eProfileUnlockStatus::Vip && !info && !Concerns(statusList, Vip);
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
  constexpr int FIRST_VERSION_WITH_NAME = 5;
  const int savedVersion = Data.saveVersion;
  if (savedVersion < SAVE_GAME_VERSION) SetSaveVersion(SAVE_GAME_VERSION);
  if (savedVersion < FIRST_VERSION_WITH_NAME) TakeOverOldRecord();

  if (Text::Trim(Data.userName).empty()) SetDefaultUserName();  // Older games also accepted names of blanks alone.
  if (Data.avatarId < 0) SetAvatarId(GetDefaultAvatarId());
  if (Data.frameId < 0) SetFrameId(GetDefaultFrameId());
  if (SubScriptionManager::I->IsHaveSubScription()) AddVipItems();
  CheckInfos({});
  isAllDataLoaded = true;
  SetDataChanged();
}

// Name and picture once stood in the player's main record, GameData.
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
  // The passes of these holidays each gave a picture and a frame.
  auto addPass = [this](bool isHeld, int avatar, int frame, eProfileTimeUseStatus status) {
    if (!isHeld) return;
    AddToAvatarInfo(avatar, status);
    AddToFrameInfo(frame, status);
  };
  addPass(old.isHasAvatarXmas, 25, 28, PassXmas);
  addPass(old.isHasAvatarNewYear, 26, 29, PassNewYear);
  addPass(old.isHasAvatarValentine, 27, 30, PassValentine);
}
