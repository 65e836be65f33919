// GameDataProfile.h: how other players see this one: name, picture and frame.
#pragma once
#include "config/ProfileConfig.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"

class GameDataProfile : public ManualSingletonMono<GameDataProfile>, public ISaveData {
  FIELDS(GameDataProfile)
  static constexpr int SAVE_GAME_VERSION = 6;
  static constexpr int MAX_CHAR_USER_NAME = 15;
  static constexpr int DAY_UNLOCK_AVATAR_BY_ADS = 7;
  static constexpr int DAY_UNLOCK_FRAME_BY_ADS = 7;

  static inline constinit Event<const AvatarConfigItem&> OnAvatarChanged;
  static inline constinit Event<const FrameConfigItem&> OnFrameChanged;
  static bool IsAllDataLoaded() { return isAllDataLoaded; }

  // A picture or frame that is held under a condition.
  struct ProfileUnlockInfo {
    FIELDS(ProfileUnlockInfo)
    int id = -1;
    eProfileTimeUseStatus status = eProfileTimeUseStatus::None;
    int64_t lockTime = 0;  // Unix seconds, when it is limited
  };
  struct GameDataProfileSave {
    FIELDS(GameDataProfileSave)
    int saveVersion = 0;
    std::string userName;
    int numChangeUserName = 0;
    int64_t createdTime = 0;  // Unix seconds
    int helpMade = 0, helpReceived = 0;
    int avatarId = -1;
    std::vector<ProfileUnlockInfo> avatarInfos;
    int frameId = -1;
    std::vector<ProfileUnlockInfo> frameInfos;
  };
  GameDataProfileSave Data;

  int SaveVersion() const { return Data.saveVersion; }
  const std::string& UserName() const { return Data.userName; }
  int NumChangeUserName() const { return Data.numChangeUserName; }
  int64_t CreatedTime() const { return Data.createdTime; }
  int HelpMade() const { return Data.helpMade; }
  int HelpReceived() const { return Data.helpReceived; }
  int AvatarId() const { return Data.avatarId; }
  int FrameId() const { return Data.frameId; }
  void SetSaveVersion(int version) { Change(Data.saveVersion, version); }
  void SetUserName(const std::string& name);
  void SetNumChangeUserName(int count) { Change(Data.numChangeUserName, count); }
  void SetCreatedTime(int64_t time) { Change(Data.createdTime, time); }
  void SetHelpMade(int count) { Change(Data.helpMade, count); }
  void SetHelpReceived(int count) { Change(Data.helpReceived, count); }
  // These two tell nobody; SetAvatar and SetFrame do, and take only what there is.
  void SetAvatarId(int id) { Change(Data.avatarId, id); }
  void SetFrameId(int id) { Change(Data.frameId, id); }
  const AvatarConfigItem& Avatar() const { return ProfileConfig::I->GetAvatar(Data.avatarId); }
  const FrameConfigItem& Frame() const { return ProfileConfig::I->GetFrame(Data.frameId); }
  void SetAvatar(const AvatarConfigItem& item);
  void SetAvatar(int id) { SetAvatar(ProfileConfig::I->GetAvatar(id)); }
  void SetFrame(const FrameConfigItem& item);
  void SetFrame(int id);

  int GetDefaultAvatarId() const;
  int GetDefaultFrameId() const;
  void SetDefaultUserName(bool isLogOutSocial = false);

  const ProfileUnlockInfo* GetAvatarInfo(int id) const { return Find(Data.avatarInfos, id); }
  const ProfileUnlockInfo* GetFrameInfo(int id) const { return Find(Data.frameInfos, id); }
  void AddToAvatarInfo(int id, eProfileTimeUseStatus status, int64_t lockTime = 0);
  void AddToFrameInfo(int id, eProfileTimeUseStatus status, int64_t lockTime = 0);
  void AddVipAvatar();
  void AddVipFrame();
  // Both. Only the device that pays for the club knows of its end, and takes them back: the others leave alone what he has chosen.
  void AddVipItems();
  void DropVipItems();
  void WatchAdsUnlockAvatar(int id);
  void WatchAdsUnlockFrame(int id);

  // Drops what is not in use any more, and then a selection that is not allowed any more. Only of these kinds; of all but the
  // club's when the list is empty.
  using StatusList = std::vector<eProfileTimeUseStatus>;
  void UpdateListStatusAvatar(const StatusList& statusList);
  void UpdateListStatusFrame(const StatusList& statusList);
  void CheckCurrentAvatarInfo(const StatusList& statusList);
  void CheckCurrentFrameInfo(const StatusList& statusList);

  // For made-up players: a common one in so many of a hundred cases.
  int GetNewAvatarIdPlayer(float defaultPercent) const;
  int GetNewFrameIdPlayer(float defaultPercent) const;
  std::string GetNewPlayerName(bool isNameFromConfig) const;

  Task<> CheckSaveProfile();

  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { CheckSaveProfile(); }
  void RegisterSaveData() override;

 private:
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    SetDataChanged();
  }
  static const ProfileUnlockInfo* Find(const std::vector<ProfileUnlockInfo>& infos, int id);
  void Add(std::vector<ProfileUnlockInfo>& infos, int id, eProfileTimeUseStatus status, int64_t lockTime);
  void DropUnused(std::vector<ProfileUnlockInfo>& infos, ePrimitiveRewardType type, const StatusList& statusList);
  bool IsAllowed(const ProfileUnlockInfo* info, ePrimitiveRewardType type, const StatusList& statusList) const;
  void CheckInfos(const StatusList& statusList);
  void TakeOverOldRecord();

  static inline bool isAllDataLoaded = false;
};
