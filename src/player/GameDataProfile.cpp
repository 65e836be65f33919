// GameDataProfile.cpp: the player's name, picture and frame, and which pictures and frames may be used.
#include "player/GameDataProfile.h"

#include "config/players/EventBotConfigs.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/core/SaveGameManager.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"
#include "services/store/SubScriptionManager.h"

// Keeps the player's name, picture and frame in a record of its own, and picks names and looks for
// computer players. Pictures and frames follow the same pattern: `avatars` and `frames` are each
// built on their own fields of Data, for the chosen item, the ended choice and the items held.
// SetData only reads the record. Repairs wait for CheckSaveProfile, which needs GameData to be
// loaded, takes over old values, fills gaps with defaults and then checks what may still be used.
FIELDS_OF(GameDataProfile::GameDataProfileSave, saveVersion, userName, seenName, numChangeUserName, createdTime, helpMade,
          helpReceived, avatarId, avatarInfos, frameId, frameInfos, endedAvatarId, endedFrameId)
FIELDS_OF(GameDataProfile, Data)

GameDataProfile::GameDataProfile()
    : avatars(ePrimitiveRewardType::Avatar, Data.avatarId, Data.endedAvatarId, Data.avatarInfos, *this),
      frames(ePrimitiveRewardType::Frame, Data.frameId, Data.endedFrameId, Data.frameInfos, *this) {}

std::string GameDataProfile::GetData() { return Json::Write(Data); }

void GameDataProfile::SetData(const std::string& data) { Data = Json::ReadNew<GameDataProfileSave>(data); }

void GameDataProfile::RegisterSaveData() { SaveGameManager::I->RegisterMandatoryData("GameDataProfileSave", this); }

// ---- Name and selection

void GameDataProfile::SetUserName(const std::string& name) {
  // Cut before comparing, so that a long name whose kept part equals the present one counts as no
  // change and leaves the seen name alone.
  const std::string chosen = Text::Cut(name, MAX_CHAR_USER_NAME);
  if (chosen == Data.userName) return;
  Change(Data.userName, chosen);
  SetSeenName("");  // until the server has told it
}
void GameDataProfile::SetDefaultUserName() { SetUserName(EventBotNameConfig::I->GetRandomName()); }
std::string GameDataProfile::GetNewPlayerName() const { return EventBotNameConfig::I->GetRandomName(); }

void GameDataProfile::SetAvatar(const AvatarConfigItem& item) {
  if (item.ID < 0 || size_t(item.ID) >= ProfileConfig::I->Avatars().size()) return;
  Data.avatarId = item.ID;
  // The player has chosen anew, so the ended choice is forgotten and can't come back in place of
  // this one.
  Data.endedAvatarId = -1;
  SetDataChanged();
  OnAvatarChanged(item);
}

void GameDataProfile::SetFrame(const FrameConfigItem& item) {
  if (item.id < 0 || size_t(item.id) >= ProfileConfig::I->Frames().size()) return;
  Data.frameId = item.id;
  Data.endedFrameId = -1;
  SetDataChanged();
  OnFrameChanged(item);
}

void GameDataProfile::SetFrame(int id) {
  const FrameConfigItem& item = ProfileConfig::I->GetFrame(id);  // the default frame if there is none with this number
  // Without this test, an unknown number would put the default frame in place of the player's own.
  if (item.id == id) SetFrame(item);
}

// ---- For computer players

static int AnyOf(const std::vector<const AvatarConfigItem*>& list) {
  // Pick needs at least one entry, so an empty list gets a fixed picture instead.
  return list.empty() ? ProfileConfig::I->UnknownAvatar().ID : Random::Game().Pick(list)->ID;
}
static int AnyOf(const std::vector<const FrameConfigItem*>& list) {
  return list.empty() ? ProfileConfig::I->DefaultFrame().id : Random::Game().Pick(list)->id;
}

int GameDataProfile::GetNewAvatarIdPlayer(float defaultPercent) const {
  std::vector<eAvatarType> types = {eAvatarType::Epic};
  // The chance, in percent, of an ordinary picture: with 80, about 80 of 100 players get Common or
  // Human, and the rest Epic.
  if (Random::Game().Range(0.0f, 100.0f) <= defaultPercent) types = {eAvatarType::Common, eAvatarType::Human};
  return AnyOf(ProfileConfig::I->GetAvatarList(true, types));
}

int GameDataProfile::GetNewFrameIdPlayer(float defaultPercent) const {
  const bool isCommon = Random::Game().Range(0.0f, 100.0f) <= defaultPercent;
  return AnyOf(ProfileConfig::I->GetFrameList(true, {isCommon ? eFrameType::Common : eFrameType::Vip}));
}

// ---- Pictures and frames that are held for a reason

void GameDataProfile::AddVipItems() {
  AddVipAvatar();
  AddVipFrame();
  // Comes after the VIP items are added, so that an ended choice among them can return.
  BringEndedChoicesBack();
}

void GameDataProfile::BringEndedChoicesBack() {
  avatars.BringEndedChoiceBack();
  frames.BringEndedChoiceBack();
}

void GameDataProfile::CheckItems(eReasons reasons) {
  UpdateListStatusAvatar(reasons);
  CheckCurrentAvatarInfo(reasons);
  UpdateListStatusFrame(reasons);
  CheckCurrentFrameInfo(reasons);
}

// ---- After loading

Task<> GameDataProfile::CheckSaveProfile() {
  // TakeOverOldRecord reads GameData, which may be loaded later than this record.
  co_await Until([] { return GameData::IsAllDataLoaded; });
  constexpr int FIRST_VERSION_WITH_NAME = 5;
  // Kept aside because the next line overwrites it, while the test below needs the version from
  // the file: 4 takes over the old record, 5 doesn't.
  const int savedVersion = Data.saveVersion;
  if (savedVersion < SAVE_GAME_VERSION) SetSaveVersion(SAVE_GAME_VERSION);
  if (savedVersion < FIRST_VERSION_WITH_NAME) TakeOverOldRecord();

  // Games from before 31 December 2026 also accepted names that are nothing but blanks.
  if (Text::Trim(Data.userName).empty()) SetDefaultUserName();
  // Defaults only fill gaps, so this follows the takeover, which may have brought a valid choice.
  if (Data.avatarId < 0) SetAvatarId(GetDefaultAvatarId());
  if (Data.frameId < 0) SetFrameId(GetDefaultFrameId());
  if (SubScriptionManager::I->IsHaveSubScription()) AddVipItems();
  BringEndedChoicesBack();
  // Runs after the choices have been brought back, so that they are checked too.
  CheckItems(eReasons::AllButClub);
  isAllDataLoaded = true;
  SetDataChanged();
}

// Name and picture once stood in the player's main record, GameData.
void GameDataProfile::TakeOverOldRecord() {
  const GameDataSave& old = GameData::I->Data;
  // SetUserName cuts the old name to the present limit. If it is blank, CheckSaveProfile replaces
  // it afterwards.
  SetUserName(old.UserName);
  // A time below 1 means that none is set. The old first opening is a file time and is converted
  // to seconds; without one, the present moment counts.
  if (Data.createdTime < 1)
    SetCreatedTime(old.firstOpenDay < 1 ? TimeOnline::Now() : DateTime::FromFileTime(old.firstOpenDay).Seconds());
  SetAvatarId(old.CurrentAvatarID);
  if (old.StatusAvatars.empty()) return;

  for (const StatusAvatar& avatar : old.StatusAvatars) {
    const ProfileCondition& condition = ProfileConfig::I->GetAvatar(avatar.ID).condition;
    // Free pictures need no entry. Others are added only if the old record had them unlocked, with
    // the time of use that the configuration gives.
    if (!avatar.IsLocked && condition.unlock != eProfileUnlockStatus::Free) AddToAvatarInfo(avatar.ID, condition.timeUse);
  }
  // The passes of these holidays each gave a picture and a frame.
  using enum eProfileTimeUseStatus;
  auto addPass = [this](bool isHeld, int avatar, int frame, eProfileTimeUseStatus status) {
    if (!isHeld) return;
    AddToAvatarInfo(avatar, status);
    AddToFrameInfo(frame, status);
  };
  addPass(old.isHasAvatarXmas, 25, 28, PassXmas);
  addPass(old.isHasAvatarNewYear, 26, 29, PassNewYear);
  addPass(old.isHasAvatarValentine, 27, 30, PassValentine);
}
