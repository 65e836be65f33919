// GameDataProfile.h: how the player appears to others: a name, a picture (avatar) and a frame around it.
//
// Some pictures and frames belong to everybody. The others are held for a reason, which can end: the club's
// for as long as the player is a member, those unlocked by a video for a week. When the reason ends, the
// picture is dropped, and a default one takes its place.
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

  // A picture or frame that the player holds for a reason. LimitedTime ends at `lockTime`.
  struct ProfileUnlockInfo {
    FIELDS(ProfileUnlockInfo)
    int id = -1;
    eProfileTimeUseStatus status = eProfileTimeUseStatus::None;
    int64_t lockTime = 0;  // Unix seconds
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
  // These two take any number and raise no event. SetAvatar and SetFrame raise one, and ignore what doesn't exist.
  void SetAvatarId(int id) { Change(Data.avatarId, id); }
  void SetFrameId(int id) { Change(Data.frameId, id); }
  const AvatarConfigItem& Avatar() const { return ProfileConfig::I->GetAvatar(Data.avatarId); }
  const FrameConfigItem& Frame() const { return ProfileConfig::I->GetFrame(Data.frameId); }
  void SetAvatar(const AvatarConfigItem& item);
  void SetAvatar(int id) { SetAvatar(ProfileConfig::I->GetAvatar(id)); }
  void SetFrame(const FrameConfigItem& item);
  void SetFrame(int id);

  // One of the default pictures or frames, drawn at random.
  int GetDefaultAvatarId() const;
  int GetDefaultFrameId() const;
  void SetDefaultUserName(bool isLogOutSocial = false);  // a random name. The argument has no effect.

  // Null if the player doesn't hold this one for a reason.
  const ProfileUnlockInfo* GetAvatarInfo(int id) const { return Find(Data.avatarInfos, id); }
  const ProfileUnlockInfo* GetFrameInfo(int id) const { return Find(Data.frameInfos, id); }
  void AddToAvatarInfo(int id, eProfileTimeUseStatus status, int64_t lockTime = 0);
  void AddToFrameInfo(int id, eProfileTimeUseStatus status, int64_t lockTime = 0);
  void AddVipAvatar();
  void AddVipFrame();
  // Pictures and frames of the club together. Only the device that pays for the club knows when the membership ends, and
  // calls DropVipItems. The player's other devices leave the chosen picture and frame alone.
  void AddVipItems();
  void DropVipItems();
  void WatchAdsUnlockAvatar(int id);
  void WatchAdsUnlockFrame(int id);

  // UpdateListStatus… drops pictures and frames whose reason has ended. CheckCurrent… replaces a chosen one that the player
  // may no longer use. Both look only at the reasons in the list. An empty list means all reasons except the club.
  using StatusList = std::vector<eProfileTimeUseStatus>;
  void UpdateListStatusAvatar(const StatusList& statusList);
  void UpdateListStatusFrame(const StatusList& statusList);
  void CheckCurrentAvatarInfo(const StatusList& statusList);
  void CheckCurrentFrameInfo(const StatusList& statusList);

  // For computer players: a random picture or frame, which is a common one with a chance of `defaultPercent`.
  int GetNewAvatarIdPlayer(float defaultPercent) const;
  int GetNewFrameIdPlayer(float defaultPercent) const;
  std::string GetNewPlayerName(bool isNameFromConfig) const;

  // Brings the record up to date as soon as all records are loaded.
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
