// OldProfile.h: the player's name and picture, as they were kept before GameDataProfile existed. That class holds them today,
// and takes these over from older records. This is a part of GameData.
#pragma once
#include "engine/core/Event.h"
#include "engine/types/Fields.h"
#include "player/RecordPart.h"

struct AvatarConfigItem;

struct StatusAvatar {
  FIELDS(StatusAvatar)
  int ID = -1;
  bool IsLocked = false;
  int64_t UnlockAdsStartTime = 0;  // Unix seconds

  void UpdateLockStatus(bool isEpic, bool hasSub) { IsLocked = isEpic && !hasSub; }
  void WatchAdsUnlock();
};

struct OldProfileRecord {
  std::string UserName;
  int CurrentAvatarID = -1;
  std::vector<StatusAvatar> StatusAvatars;
  // The passes of these seasons gave a picture.
  bool isHasAvatarXmas = false, isHasAvatarNewYear = false, isHasAvatarValentine = false;
};

class OldProfile : RecordPart {
 public:
  OldProfile(OldProfileRecord& record, ISaveData& whole) : RecordPart(whole), record(record) {}

  static inline constinit Event<const AvatarConfigItem&> OnAvatarChanged;
  void UpdateListStatusAvatar();
  void CheckAvatarUnlockStatus();
  StatusAvatar* GetStatusAvatar(int id);
  std::vector<StatusAvatar> GetListAvatarUnlocked();
  void WatchAdsUnlockAvatar(int id);
  const AvatarConfigItem* CurrentAvatar();
  void SetCurrentAvatar(const AvatarConfigItem& item);
  void SetCurrentAvatarID(int newID);
  const std::string& UserName();
  void SetUserName(const std::string& name);
  bool isHasAvatarXmas() const { return record.isHasAvatarXmas; }
  void SetisHasAvatarXmas(bool has) { Change(record.isHasAvatarXmas, has); }
  bool isHasAvatarNewYear() const { return record.isHasAvatarNewYear; }
  void SetisHasAvatarNewYear(bool has) { Change(record.isHasAvatarNewYear, has); }

 private:
  OldProfileRecord& record;
};
