// ProfileConfig.cpp: checks the conditions of pictures and frames, and finds them by id, type or condition.
#include "config/players/ProfileConfig.h"

#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "player/GameDataProfile.h"
#include "player/times/Lasting.h"
#include "services/store/SubScriptionManager.h"

ENUM_NAMES(eAvatarType)
ENUM_NAMES(eFrameType)
ENUM_NAMES(eProfileAvailableStatus)
ENUM_NAMES(eProfileUnlockStatus)
ENUM_NAMES(eProfileTimeUseStatus)
FIELDS_OF(ProfileCondition, available, unlock, timeUse)
FIELDS_OF(AvatarConfigItem, ID, isEpic, type, priority, isDefaultRandom, condition, avatar)
FIELDS_OF(FrameConfigItem, id, type, priority, isDefaultRandom, condition, frame, frame2, Optional(effectMask), Optional(effect))
FIELDS_OF(ProfileConfig, unknownAvatar, avatars, frames)
FIELDS_OF(AvatarConfig, Data)

// ---- Conditions

// Does this status count now? The passes of the three seasons count only in their season, the usual pass always.
template <class Status>
static bool IsPassOfNow(Status status) {
  // Serves both the available and the timeUse enum, which use the same names for the passes. In
  // the Xmas season, Pass and PassXmas count, but PassNewYear doesn't.
  eGameThemeType season = ProfileCondition::Season();
  switch (status) {
    case Status::PassXmas: return season == eGameThemeType::Xmas;
    case Status::PassNewYear: return season == eGameThemeType::NewYear;
    case Status::PassValentine: return season == eGameThemeType::Valentine;
    // Statuses that are no pass, such as None, end here too and give false.
    default: return status == Status::Pass;
  }
}

// Does it belong to the pass of one of the three seasons?
static bool IsThemed(eProfileUnlockStatus unlock) {
  return ProfileCondition::IsUnlockStatusPass(unlock) && unlock != eProfileUnlockStatus::Pass;
}

bool ProfileCondition::IsAvailableToShow(int id, eProfileAvailableStatus available, ePrimitiveRewardType type) {
  if (available == eProfileAvailableStatus::Always) return true;
  if (available == eProfileAvailableStatus::Vip) return GameRemoteConfig::I->IsShowVip();
  // A pass item needs both its season and an event that offers it now. IsOffered says no until
  // events replace it, so without events no pass item is shown.
  return IsPassOfNow(available) && IsOffered(type, id);
}

// For how long one video unlocks a picture or frame.
static int64_t SecondsForVideo(ePrimitiveRewardType type) {
  // Every type but Avatar gets the time of a frame.
  const bool isAvatar = type == ePrimitiveRewardType::Avatar;
  const int days = isAvatar ? GameDataProfile::DAY_UNLOCK_AVATAR_BY_ADS : GameDataProfile::DAY_UNLOCK_FRAME_BY_ADS;
  return DateTime::SECONDS_PER_DAY * days;
}

bool ProfileCondition::IsInTimeUse(int id, eProfileTimeUseStatus timeUse, int64_t lockTime, ePrimitiveRewardType type) {
  switch (timeUse) {
    case eProfileTimeUseStatus::None: return false;
    case eProfileTimeUseStatus::Unlimited: return true;
    // The comparison is strict: at the very second of the end, the item can no longer be used.
    case eProfileTimeUseStatus::LimitedTime: return TimeOnline::Now() < Lasting::End(lockTime, SecondsForVideo(type));
    case eProfileTimeUseStatus::Vip: return SubScriptionManager::I->IsHaveSubScription();
    // Having won a seasonal item isn't enough: outside its season the player can't use it. For the
    // usual pass, only IsGiven decides.
    default: return IsPassOfNow(timeUse) && IsGiven(type, id);
  }
}

bool ProfileCondition::IsUnlockStatusPass(eProfileUnlockStatus unlock) {
  // PassNextTime (201) lies between Pass (200) and PassXmas (250) and must not count, hence the
  // separate test for Pass. The range covers 250 to 252. A new season is included only if its
  // number lies between PassXmas and PassValentine; IsPassOfNow needs a case for it as well.
  return unlock == eProfileUnlockStatus::Pass ||
         (unlock >= eProfileUnlockStatus::PassXmas && unlock <= eProfileUnlockStatus::PassValentine);
}

// ---- Look-ups

template <class Item, class Test>
static std::vector<const Item*> All(const std::vector<Item>& items, Test test) {
  // The pointers lead into the config's own list, in its order. They dangle if that list is
  // changed or destroyed.
  std::vector<const Item*> found;
  for (const Item& item : items)
    if (test(item)) found.push_back(&item);
  return found;
}

template <class Item>
static std::vector<const Item*> DefaultsOf(const std::vector<Item>& items) {
  // Both conditions are needed: an item marked for new players is still left out if it has to be
  // unlocked first.
  return All(items, [](const Item& item) { return item.isDefaultRandom && item.condition.unlock == eProfileUnlockStatus::Free; });
}

template <class Item, class Type>
static std::vector<const Item*> OfTypes(const std::vector<Item>& items, bool isIgnoreTheme, const std::vector<Type>& types) {
  std::vector<const Item*> found;
  // The outer loop runs over the types, so the result is grouped by them: {Epic, Common} gives all
  // epic pictures first, then the common ones, each group in list order. A type named twice gives
  // its items twice, and no types give an empty list. The field priority doesn't affect the order.
  for (Type type : types)
    for (const Item* item : All(items, [=](const Item& each) { return each.type == type; }))
      if (!isIgnoreTheme || !IsThemed(item->condition.unlock)) found.push_back(item);
  return found;
}

const AvatarConfigItem& ProfileConfig::GetAvatar(int id) const {
  for (const AvatarConfigItem& item : avatars)
    if (item.ID == id) return item;
  // DEFAULT_AVATAR_ID is -1 and the ids in the list count from 0, so the default avatar ends up
  // here as well.
  return unknownAvatar;
}

const FrameConfigItem& ProfileConfig::GetFrame(int id) const {
  for (const FrameConfigItem& item : frames)
    if (item.id == id) return item;
  // Stops an endless recursion: an unknown id such as 999 leads to a second call with 0, and if 0
  // were missing too, that call would repeat itself forever.
  if (id == DEFAULT_FRAME_ID) throw std::runtime_error("ProfileConfig lacks its default frame");
  return GetFrame(DEFAULT_FRAME_ID);
}

std::vector<const AvatarConfigItem*> ProfileConfig::GetDefaultAvatarList() const { return DefaultsOf(avatars); }
std::vector<const FrameConfigItem*> ProfileConfig::GetDefaultFrameList() const { return DefaultsOf(frames); }

std::vector<const AvatarConfigItem*> ProfileConfig::GetAvatarList(bool isIgnoreTheme, const std::vector<eAvatarType>& types) const {
  return OfTypes(avatars, isIgnoreTheme, types);
}
std::vector<const FrameConfigItem*> ProfileConfig::GetFrameList(bool isIgnoreTheme, const std::vector<eFrameType>& types) const {
  return OfTypes(frames, isIgnoreTheme, types);
}

std::vector<const AvatarConfigItem*> ProfileConfig::GetAvatarList(eProfileUnlockStatus unlockStatus) const {
  // The status must match exactly: asking for Pass doesn't return the pictures of PassXmas,
  // although IsUnlockStatusPass accepts both.
  return All(avatars, [=](const AvatarConfigItem& item) { return item.condition.unlock == unlockStatus; });
}
std::vector<const FrameConfigItem*> ProfileConfig::GetFrameList(eProfileUnlockStatus unlockStatus) const {
  return All(frames, [=](const FrameConfigItem& item) { return item.condition.unlock == unlockStatus; });
}

const AvatarConfigItem* AvatarConfig::GetConfig(int id) const {
  for (const AvatarConfigItem& item : Data)
    if (item.ID == id) return &item;
  // Unlike ProfileConfig::GetAvatar, this has no substitute picture, so callers must check for
  // null.
  return nullptr;
}

// Type, condition and isDefaultRandom play no part here: any entry of Data may come up.
Res<Sprite> AvatarConfig::GetRandomAvatarSprite() const { return Random::Engine().Pick(Data).avatar; }
