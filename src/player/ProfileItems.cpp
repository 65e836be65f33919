// ProfileItems.cpp: decides what the player may keep.
#include "player/ProfileItems.h"

#include <algorithm>

#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Random.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(ProfileUnlockInfo, id, status, lockTime)

// ---- The two kinds

static int IdOf(const AvatarConfigItem& item) { return item.ID; }
static int IdOf(const FrameConfigItem& item) { return item.id; }

template <class Item>
static std::vector<int> IdsOf(const std::vector<const Item*>& items) {
  std::vector<int> ids;
  for (const Item* item : items) ids.push_back(IdOf(*item));
  return ids;
}

const ProfileCondition& ProfileItems::ConditionOf(int id) const {
  const ProfileConfig& config = *ProfileConfig::I;
  return type == ePrimitiveRewardType::Avatar ? config.GetAvatar(id).condition : config.GetFrame(id).condition;
}

int ProfileItems::AnyDefault() const {
  const ProfileConfig& config = *ProfileConfig::I;
  const bool isAvatar = type == ePrimitiveRewardType::Avatar;
  const std::vector<int> defaults = isAvatar ? IdsOf(config.GetDefaultAvatarList()) : IdsOf(config.GetDefaultFrameList());
  if (!defaults.empty()) return Random::Game().Pick(defaults);
  return isAvatar ? config.UnknownAvatar().ID : config.DefaultFrame().id;
}

void ProfileItems::AddOfClub() {
  constexpr auto CLUB = eProfileUnlockStatus::Vip;
  const ProfileConfig& config = *ProfileConfig::I;
  const bool isAvatar = type == ePrimitiveRewardType::Avatar;
  for (int id : isAvatar ? IdsOf(config.GetAvatarList(CLUB)) : IdsOf(config.GetFrameList(CLUB)))
    Add(id, eProfileTimeUseStatus::Vip);
}

// ---- What is held

const ProfileUnlockInfo* ProfileItems::Find(int id) const {
  const auto info = std::ranges::find(held, id, &ProfileUnlockInfo::id);
  return info == held.end() ? nullptr : &*info;
}

void ProfileItems::Add(int id, eProfileTimeUseStatus status, int64_t lockTime) {
  auto info = std::ranges::find(held, id, &ProfileUnlockInfo::id);
  if (info == held.end()) info = held.insert(info, ProfileUnlockInfo());
  Store(*info, {id, status, lockTime});
}

void ProfileItems::AddForDays(int id, int days) {
  Add(id, eProfileTimeUseStatus::LimitedTime, TimeOnline::Now() + days * DateTime::SECONDS_PER_DAY);
}

// ---- What has ended

bool ProfileItems::Concerns(eReasons reasons, eProfileTimeUseStatus status) {
  const bool isOfClub = status == eProfileTimeUseStatus::Vip;
  return isOfClub == (reasons == eReasons::Club);
}

bool ProfileItems::HasEnded(const ProfileUnlockInfo& info) const {
  return !ProfileCondition::IsInTimeUse(info.id, info.status, info.lockTime, type);
}

void ProfileItems::DropEnded(eReasons reasons) {
  // What was held for a limited time stays in the record for more than a year after its end. So a clock that is a year ahead
  // for an evening takes away nothing for good.
  constexpr int64_t SECONDS_KEPT = 400 * DateTime::SECONDS_PER_DAY;
  const size_t dropped = std::erase_if(held, [&](const ProfileUnlockInfo& info) {
    const bool isLimited = info.status == eProfileTimeUseStatus::LimitedTime;
    const bool isKeptLonger = isLimited && TimeOnline::Now() < info.lockTime + SECONDS_KEPT;
    return !isKeptLonger && Concerns(reasons, info.status) && HasEnded(info);
  });
  if (dropped > 0) MarkForSave();
}

bool ProfileItems::MayKeepChoice(eReasons reasons) const {
  const eProfileUnlockStatus unlock = ConditionOf(chosenId).unlock;
  if (unlock == eProfileUnlockStatus::Free) return true;
  const ProfileUnlockInfo* info = Find(chosenId);
  if (info) return !Concerns(reasons, info->status) || !HasEnded(*info);
  // An item of the club may have been chosen on the player's other phone, which is a member, while this one has no note of it.
  return unlock == eProfileUnlockStatus::Vip && reasons != eReasons::Club;
}

void ProfileItems::ReplaceEndedChoice(eReasons reasons) {
  if (MayKeepChoice(reasons)) return;
  Change(endedChoiceId, chosenId);
  Change(chosenId, AnyDefault());
}

void ProfileItems::BringEndedChoiceBack() {
  const ProfileUnlockInfo* info = Find(endedChoiceId);
  if (!info || HasEnded(*info)) return;
  Change(chosenId, endedChoiceId);
  Change(endedChoiceId, -1);
}
