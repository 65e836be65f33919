// GameDataProfile.h: how the player appears to others: a name, a picture (avatar) and a frame around it. ProfileItems says for
// how long the player may use a picture or frame.
#pragma once
#include "framework/core/Singleton.h"
#include "player/ProfileItems.h"

class GameDataProfile : public ManualSingletonMono<GameDataProfile>, public ISaveData {
  FIELDS(GameDataProfile)
  GameDataProfile();
  static constexpr int SAVE_GAME_VERSION = 6;
  static constexpr int MAX_CHAR_USER_NAME = 15;
  static constexpr int DAY_UNLOCK_AVATAR_BY_ADS = 7;
  static constexpr int DAY_UNLOCK_FRAME_BY_ADS = 7;

  static inline constinit Event<const AvatarConfigItem&> OnAvatarChanged;
  static inline constinit Event<const FrameConfigItem&> OnFrameChanged;
  static bool IsAllDataLoaded() { return isAllDataLoaded; }

  struct GameDataProfileSave {
    FIELDS(GameDataProfileSave)
    int saveVersion = 0;
    std::string userName;  // as the player has chosen it
    std::string seenName;  // as others see it, if that differs: somebody else has had the chosen name for longer
    int numChangeUserName = 0;
    int64_t createdTime = 0;  // Unix seconds
    int helpMade = 0, helpReceived = 0;
    int avatarId = -1;
    std::vector<ProfileUnlockInfo> avatarInfos;
    int frameId = -1;
    std::vector<ProfileUnlockInfo> frameInfos;
    int endedAvatarId = -1, endedFrameId = -1;  // See ProfileItems::BringEndedChoiceBack.
  };
  GameDataProfileSave Data;

  int SaveVersion() const { return Data.saveVersion; }
  const std::string& UserName() const { return Data.userName; }
  const std::string& SeenName() const { return Data.seenName.empty() ? Data.userName : Data.seenName; }
  int NumChangeUserName() const { return Data.numChangeUserName; }
  int64_t CreatedTime() const { return Data.createdTime; }
  int HelpMade() const { return Data.helpMade; }
  int HelpReceived() const { return Data.helpReceived; }
  int AvatarId() const { return Data.avatarId; }
  int FrameId() const { return Data.frameId; }
  void SetSaveVersion(int version) { Change(Data.saveVersion, version); }
  void SetUserName(const std::string& name);
  void SetSeenName(const std::string& name) { Change(Data.seenName, name); }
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
  int GetDefaultAvatarId() const { return avatars.AnyDefault(); }
  int GetDefaultFrameId() const { return frames.AnyDefault(); }
  void SetDefaultUserName();  // a random name

  // ---- Pictures and frames that the player holds for a reason
  const ProfileUnlockInfo* GetAvatarInfo(int id) const { return avatars.Find(id); }
  const ProfileUnlockInfo* GetFrameInfo(int id) const { return frames.Find(id); }
  void AddToAvatarInfo(int id, eProfileTimeUseStatus status, int64_t lockTime = 0) { avatars.Add(id, status, lockTime); }
  void AddToFrameInfo(int id, eProfileTimeUseStatus status, int64_t lockTime = 0) { frames.Add(id, status, lockTime); }
  void WatchAdsUnlockAvatar(int id) { avatars.AddForDays(id, DAY_UNLOCK_AVATAR_BY_ADS); }
  void WatchAdsUnlockFrame(int id) { frames.AddForDays(id, DAY_UNLOCK_FRAME_BY_ADS); }
  // Those of the club. Only the device that pays for the club knows when the membership ends, and calls DropVipItems. The
  // player's other devices leave the chosen picture and frame alone.
  void AddVipAvatar() { avatars.AddOfClub(); }
  void AddVipFrame() { frames.AddOfClub(); }
  void AddVipItems();
  void DropVipItems() { CheckItems(ProfileItems::eReasons::Club); }

  // For computer players: a random picture or frame, which is a common one with a chance of `defaultPercent`.
  int GetNewAvatarIdPlayer(float defaultPercent) const;
  int GetNewFrameIdPlayer(float defaultPercent) const;
  std::string GetNewPlayerName() const;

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
  using eReasons = ProfileItems::eReasons;
  void UpdateListStatusAvatar(eReasons reasons) { avatars.DropEnded(reasons); }
  void UpdateListStatusFrame(eReasons reasons) { frames.DropEnded(reasons); }
  void CheckCurrentAvatarInfo(eReasons reasons) { avatars.ReplaceEndedChoice(reasons); }
  void CheckCurrentFrameInfo(eReasons reasons) { frames.ReplaceEndedChoice(reasons); }
  void CheckItems(eReasons reasons);
  void BringEndedChoicesBack();
  void TakeOverOldRecord();

  ProfileItems avatars, frames;
  static inline bool isAllDataLoaded = false;
};
