// ProfileConfig.h: the pictures and frames that players can show themselves with, and who may use which.
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/PrimitiveRewardInfo.h"
#include "engine/render/Sprite.h"
#include "framework/core/AssetConfig.h"

ENUM(eAvatarType, Common, Human, Epic)
ENUM(eFrameType, Common, Vip)
// When it is offered, how it is unlocked, and how long it stays.
ENUM(eProfileAvailableStatus, None = -1, Always, Vip = 100, Pass = 200, PassXmas = 250, PassNewYear, PassValentine)
ENUM(eProfileUnlockStatus, None = -1, Free, Vip = 100, Pass = 200, PassNextTime, PassXmas = 250, PassNewYear, PassValentine)
ENUM(eProfileTimeUseStatus, None = -1, Unlimited, LimitedTime, Vip = 100, Pass = 200, PassXmas = 250, PassNewYear, PassValentine)

struct ProfileCondition {
  FIELDS(ProfileCondition)
  eProfileAvailableStatus available = eProfileAvailableStatus::Always;
  eProfileUnlockStatus unlock = eProfileUnlockStatus::Free;
  eProfileTimeUseStatus timeUse = eProfileTimeUseStatus::Unlimited;

  // The id and the kind (Avatar or Frame) name the item for the season pass.
  static bool IsAvailableToShow(int id, eProfileAvailableStatus available, ePrimitiveRewardType type);
  static bool IsInTimeUse(int id, eProfileTimeUseStatus timeUse, int64_t lockTime, ePrimitiveRewardType type);
  static bool IsUnlockStatusVip(eProfileUnlockStatus unlock) { return unlock == eProfileUnlockStatus::Vip; }
  static bool IsUnlockStatusPass(eProfileUnlockStatus unlock);
  static bool IsUnlockStatusPassNextTime(eProfileUnlockStatus unlock) { return unlock == eProfileUnlockStatus::PassNextTime; }

  // Events have handed in the answers: can it be won in one now, has it been, and which season is it?
  static inline bool (*IsOffered)(ePrimitiveRewardType type, int id) = nullptr;
  static inline bool (*IsGiven)(ePrimitiveRewardType type, int id) = nullptr;
  static inline eGameThemeType (*Season)() = nullptr;
};

struct AvatarConfigItem {
  FIELDS(AvatarConfigItem)
  int ID = -1;
  bool isEpic = false;
  eAvatarType type = eAvatarType::Common;
  int priority = 0;
  bool isDefaultRandom = false;  // new players may start with it
  ProfileCondition condition;
  Res<Sprite> avatar;
};

struct FrameConfigItem {
  FIELDS(FrameConfigItem)
  int id = -1;
  eFrameType type = eFrameType::Common;
  int priority = 0;
  bool isDefaultRandom = false;
  ProfileCondition condition;
  Res<Sprite> frame, frame2;
  Ref<Object> effectMask, effect;  // templates, shown with the frame
};

class ProfileConfig : public AssetConfig<ProfileConfig> {
  FIELDS(ProfileConfig)
  static constexpr int DEFAULT_AVATAR_ID = -1;
  static constexpr int DEFAULT_FRAME_ID = 0;
  AvatarConfigItem unknownAvatar;
  std::vector<AvatarConfigItem> avatars;  // ids count up from 0, as those of the frames
  std::vector<FrameConfigItem> frames;

  const std::vector<AvatarConfigItem>& Avatars() const { return avatars; }
  const AvatarConfigItem& UnknownAvatar() const { return unknownAvatar; }
  const std::vector<FrameConfigItem>& Frames() const { return frames; }

  // unknownAvatar or the default frame when there is no such id.
  const AvatarConfigItem& GetAvatar(int id) const;
  const FrameConfigItem& GetFrame(int id) const;
  const FrameConfigItem& DefaultFrame() const { return GetFrame(DEFAULT_FRAME_ID); }

  std::vector<const AvatarConfigItem*> GetDefaultAvatarList() const;
  // In the order of the types; without the pictures of the themed passes when told.
  std::vector<const AvatarConfigItem*> GetAvatarList(bool isIgnoreTheme, const std::vector<eAvatarType>& types) const;
  std::vector<const AvatarConfigItem*> GetAvatarList(eProfileUnlockStatus unlockStatus) const;
  std::vector<const FrameConfigItem*> GetDefaultFrameList() const;
  std::vector<const FrameConfigItem*> GetFrameList(bool isIgnoreTheme, const std::vector<eFrameType>& types) const;
  std::vector<const FrameConfigItem*> GetFrameList(eProfileUnlockStatus unlockStatus) const;
};

// AvatarConfig: the pictures of opponents, and those of players before they had a profile.
class AvatarConfig : public Resource {
  FIELDS(AvatarConfig)
  std::vector<AvatarConfigItem> Data;

  const AvatarConfigItem* GetConfig(int id) const;
  Res<Sprite> GetRandomAvatarSprite() const;
};
