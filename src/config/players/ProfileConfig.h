// ProfileConfig.h: the pictures (avatars) and frames for players' profiles, and under which condition a player may use each.
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/rewards/PrimitiveRewardInfo.h"
#include "engine/pictures/Sprite.h"
#include "framework/core/AssetConfig.h"

ENUM(eAvatarType, Common, Human, Epic)
ENUM(eFrameType, Common, Vip)
// The condition of a picture or frame: when the game offers it, how the player unlocks it, and how long the player may use it
// then. Vip is the club, Pass the season pass. PassXmas, PassNewYear and PassValentine are passes of these seasons.
ENUM(eProfileAvailableStatus, None = -1, Always, Vip = 100, Pass = 200, PassXmas = 250, PassNewYear, PassValentine)
ENUM(eProfileUnlockStatus, None = -1, Free, Vip = 100, Pass = 200, PassNextTime, PassXmas = 250, PassNewYear, PassValentine)
ENUM(eProfileTimeUseStatus, None = -1, Unlimited, LimitedTime, Vip = 100, Pass = 200, PassXmas = 250, PassNewYear, PassValentine)

struct ProfileCondition {
  FIELDS(ProfileCondition)
  eProfileAvailableStatus available = eProfileAvailableStatus::Always;
  eProfileUnlockStatus unlock = eProfileUnlockStatus::Free;
  eProfileTimeUseStatus timeUse = eProfileTimeUseStatus::Unlimited;

  // `type` says whether `id` is that of an Avatar or of a Frame.
  static bool IsAvailableToShow(int id, eProfileAvailableStatus available, ePrimitiveRewardType type);
  static bool IsInTimeUse(int id, eProfileTimeUseStatus timeUse, int64_t lockTime, ePrimitiveRewardType type);
  static bool IsUnlockStatusVip(eProfileUnlockStatus unlock) { return unlock == eProfileUnlockStatus::Vip; }
  static bool IsUnlockStatusPass(eProfileUnlockStatus unlock);
  static bool IsUnlockStatusPassNextTime(eProfileUnlockStatus unlock) { return unlock == eProfileUnlockStatus::PassNextTime; }

  // Events set these functions before the game starts. Without events, nothing can be won.
  using Question = bool (*)(ePrimitiveRewardType type, int id);
  using SeasonNow = eGameThemeType (*)();
  static inline constinit Question IsOffered = [](ePrimitiveRewardType, int) {
    return false;
  };  // Can the player win it in an event now?
  static inline constinit Question IsGiven = [](ePrimitiveRewardType, int) { return false; };    // Has the player won it there?
  static inline constinit SeasonNow Season = [] { return eGameThemeType::Default; };
};

struct AvatarConfigItem {
  FIELDS(AvatarConfigItem)
  int ID = -1;
  bool isEpic = false;
  eAvatarType type = eAvatarType::Common;
  int priority = 0;
  bool isDefaultRandom = false;  // New players may start with it.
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
  std::vector<AvatarConfigItem> avatars;  // Their ids count from 0, in the order of the list. So do those of the frames.
  std::vector<FrameConfigItem> frames;

  const std::vector<AvatarConfigItem>& Avatars() const { return avatars; }
  const AvatarConfigItem& UnknownAvatar() const { return unknownAvatar; }
  const std::vector<FrameConfigItem>& Frames() const { return frames; }

  // If there is no such id, these return unknownAvatar and the default frame.
  const AvatarConfigItem& GetAvatar(int id) const;
  const FrameConfigItem& GetFrame(int id) const;
  const FrameConfigItem& DefaultFrame() const { return GetFrame(DEFAULT_FRAME_ID); }

  std::vector<const AvatarConfigItem*> GetDefaultAvatarList() const;
  // All pictures of these types, in the order of the types. `isIgnoreTheme` leaves out those of the three seasons.
  std::vector<const AvatarConfigItem*> GetAvatarList(bool isIgnoreTheme, const std::vector<eAvatarType>& types) const;
  std::vector<const AvatarConfigItem*> GetAvatarList(eProfileUnlockStatus unlockStatus) const;
  std::vector<const FrameConfigItem*> GetDefaultFrameList() const;
  std::vector<const FrameConfigItem*> GetFrameList(bool isIgnoreTheme, const std::vector<eFrameType>& types) const;
  std::vector<const FrameConfigItem*> GetFrameList(eProfileUnlockStatus unlockStatus) const;
};

// AvatarConfig: the pictures of opponents. Players used them, too, before GameDataProfile existed.
class AvatarConfig : public Resource {
  FIELDS(AvatarConfig)
  std::vector<AvatarConfigItem> Data;

  const AvatarConfigItem* GetConfig(int id) const;
  Res<Sprite> GetRandomAvatarSprite() const;
};
