// PlayerBoosters.cpp: changes the amounts of boosters and powers, and tells statistics.
#include "player/PlayerBoosters.h"

#include <algorithm>

#include "config/BoosterConfig.h"
#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "player/Saturated.h"
#include "player/levels/PuzzleData.h"
#include "player/levels/TestPlay.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingHelper.h"

// ---- The two lists

int PlayerBoosters::GetBoosterAmount(BoosterType type) const {
  const auto booster = std::ranges::find(record.Boosters, type, &BoosterDataSave::Type);
  return booster == record.Boosters.end() ? 0 : booster->Amount;
}

// The pointer leads into the vector. Adding another entry may move the whole list, so use the
// pointer at once and don't keep it across calls that can add one.
BoosterDataSave* PlayerBoosters::GetBoosterDataSave(BoosterType type) {
  if (IsPower(type)) {
    Log::Error("DON'T use 'GetBoosterDataSave' to get power-ups. Use 'GetRandomBoosterSave' instead!");
    return nullptr;
  }
  const auto booster = std::ranges::find(record.Boosters, type, &BoosterDataSave::Type);
  return booster == record.Boosters.end() ? &record.Boosters.emplace_back(BoosterDataSave{type}) : &*booster;
}

RandomBoosterSave* PlayerBoosters::GetRandomBoosterSave(BoosterType type) {
  // Random is let through besides the powers, so it can have an entry in this list as well.
  if (!IsPower(type) && type != BoosterType::Random) {
    Log::Error("DON'T use 'GetRandomBoosterSave' to get boosters. Use 'GetBoosterDataSave' instead!");
    return nullptr;
  }
  const auto power = std::ranges::find(record.randomBoosters, type, &RandomBoosterSave::boosterType);
  return power == record.randomBoosters.end() ? &record.randomBoosters.emplace_back(RandomBoosterSave{type}) : &*power;
}

// Unlike the two getters above, this never adds an entry, so a change to an unknown type leaves no
// trace in the record. The pointer is good only until its list grows or shrinks.
int* PlayerBoosters::FindAmount(BoosterType type) {
  if (IsPower(type)) {
    const auto power = std::ranges::find(record.randomBoosters, type, &RandomBoosterSave::boosterType);
    return power == record.randomBoosters.end() ? nullptr : &power->amount;
  }
  const auto booster = std::ranges::find(record.Boosters, type, &BoosterDataSave::Type);
  // The type is checked as well as the list: an entry in Boosters whose type isn't a booster
  // counts as missing.
  const bool isThere = IsBooster(type) && booster != record.Boosters.end();
  return isThere ? &booster->Amount : nullptr;
}

void PlayerBoosters::RepairBoosters() {
  for (const BoosterConfigItem& item : GameConfig::I->BoosterConfig->Boosters) {
    // Each of them gets an entry in the list of its kind. A game from before 23 December 2026 may have put one into the other.
    if (IsBooster(item.Type)) {
      // Called only for its side effect: a missing entry is added with amount 0, and one that
      // exists keeps its amount and its flag. So this may run again at any time.
      GetBoosterDataSave(item.Type);
      std::erase_if(record.randomBoosters, [&](const RandomBoosterSave& power) { return power.boosterType == item.Type; });
    } else if (IsPower(item.Type)) {
      GetRandomBoosterSave(item.Type);
      std::erase_if(record.Boosters, [&](const BoosterDataSave& booster) { return booster.Type == item.Type; });
    }
  }
}

// Null if no booster in the list is unlocked, so callers must check. Amounts of 3, 1 and 1 give
// the last entry. The pointer leads into the list and shares its limits.
const BoosterDataSave* PlayerBoosters::GetMinBoosterDataUnlocked() const {
  const BoosterDataSave* fewest = nullptr;
  for (const BoosterDataSave& booster : record.Boosters) {
    if (!IsBooster(booster.Type) || !PuzzleData::I->IsBoosterUnlocked(booster.Type)) continue;
    const bool isFewer = !fewest || booster.Amount <= fewest->Amount;  // Of several equal ones, the last one counts.
    if (isFewer) fewest = &booster;
  }
  return fewest;
}

// ---- Changes

bool PlayerBoosters::ChangeBooster(BoosterType type, int64_t change) {
  // An unknown type is only logged here. It then gets null from FindAmount, and the method returns
  // false.
  if (!IsBooster(type) && !IsPower(type)) Log::Error("BoosterType " + NameOf(type) + " does not exist");
  // Since change has 64 bits, the sum below is made in 64 bits and can't overflow before Saturated
  // turns it into an int.
  int* amount = FindAmount(type);
  if (!amount) return false;
  *amount = Saturated(*amount + change);
  // With 2 held and 5 taken, a booster ends at -3 and a power at 0.
  if (change < 0 && IsPower(type)) *amount = std::max(*amount, 0);  // Boosters may fall below 0, powers may not.
  MarkForSave();
  // The events come last, so that listeners read the new amount. The pointer isn't used from here
  // on, as a listener may add an entry and move the list.
  OnBoosterChanged(type);
  EventOnBoosterChanged();
  return true;
}

void PlayerBoosters::AddBooster(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  // A type without an entry ends here, so statistics don't hear of boosters that the player didn't
  // get.
  if (!ChangeBooster(type, amount)) return;
  GameTracking::TrackResourceEarn(TrackingHelper::ToResource(type), amount, locationType, reason, "none");
  ExportResourceManager::I->AddEarned(locationType, reason, ConvertToPrimitiveType(type), amount);
}

void PlayerBoosters::AddBooster(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo) {
  if (!ChangeBooster(type, amount)) return;
  ExportResourceManager::I->AddSourceData(trackSourceInfo, ConvertToPrimitiveType(type), amount, ePrimitiveRewardAddType::Item);
}

void PlayerBoosters::MinusBooster(BoosterType type, int amount, const std::string& reason) {
  // Widened before the minus sign, because the lowest int has no positive counterpart.
  if (!ChangeBooster(type, -int64_t(amount))) return;
  const eTSpendReason use = TrackingHelper::ToSpendByUse(type);
  GameTracking::TrackResourceSpend(TrackingHelper::ToResource(type), amount, eTLocationType::ingame, use);
  ExportResourceManager::I->AddSinkData(reason.empty() ? NameOf(use) : reason, ConvertToPrimitiveType(type), amount,
                                        ePrimitiveRewardAddType::Item);
}

// Works by the difference, so that statistics hear of a gain or a loss: from 5 to 8 it adds 3,
// from 5 to 2 it takes 3. An equal amount or a missing entry does nothing.
void PlayerBoosters::SetBoosterAmount(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo) {
  const int* held = FindAmount(type);
  if (held && *held < amount) AddBooster(type, amount - *held, trackSourceInfo);
  else if (held && *held > amount) MinusBooster(type, *held - amount, trackSourceInfo.reason);
}

// The location and the reason are used only when the amount rises. When it falls, the empty text
// makes MinusBooster report the name of the use instead.
void PlayerBoosters::SetBoosterAmount(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  const int* held = FindAmount(type);
  if (held && *held < amount) AddBooster(type, amount - *held, locationType, reason);
  else if (held && *held > amount) MinusBooster(type, *held - amount, "");
}

void PlayerBoosters::PlusBooster(BoosterType type, int value) {
  // Powers are left out here, although ChangeBooster would take them.
  if (IsBooster(type)) ChangeBooster(type, value);
}

void PlayerBoosters::GiveUnlockGift(BoosterType type) {
  constexpr int GIFT_OF_BOOSTERS = 2, GIFT_OF_POWERS = 3;
  if (TestPlay::On()) return;
  const BoosterInfo* info = BoosterInfo::Of(type);
  // These checks come before the getters below, which would add an entry even for a type that gets
  // no gift.
  if (!info || info->kind == eBoosterKind::OldPower || !PuzzleData::I->IsBoosterUnlocked(type)) return;
  const bool isPower = info->kind == eBoosterKind::Power;
  // The kind picks the getter, since the wrong one returns null. A missing entry is added here, so
  // AddBooster finds one afterwards.
  bool& isGiven = isPower ? GetRandomBoosterSave(type)->isAdded : GetBoosterDataSave(type)->isUnlocked;
  if (isGiven) return;
  // Set before AddBooster, whose events may lead back here: a nested call then sees the flag and
  // gives nothing. AddBooster also marks the record for saving, which covers the flag.
  isGiven = true;
  AddBooster(type, isPower ? GIFT_OF_POWERS : GIFT_OF_BOOSTERS, eTLocationType::progression, eTEarnLocation::unlock);
}
