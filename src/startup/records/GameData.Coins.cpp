/*
 * Keeps the player's coins, stars and boosters, and reports what changes to analytics. Coin
 * bookings end in ChangeCoin, which marks the save and notifies; the earn and spend methods then
 * tell GameTracking and ExportResourceManager. Boosters and powers live in two separate lists of
 * Data. ChangeBooster finds the entry by type and returns false if there is none, so nothing is
 * reported either. The Set methods turn a wanted amount into a difference and book that.
 */
#include "startup/records/GameData.h"

#include "engine/core/Log.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"
#include "startup/config/BoosterType.h"
#include "startup/config/ePrimitiveRewardType.h"
#include "startup/records/LevelUnlockData.h"
#include "startup/records/PuzzleData.h"
#include "startup/records/TestPlay.h"

// ---- Coins

void GameData::ChangeCoin(int64_t change) {
  // The old balance is kept because listeners get both values. As change has 64 bits, the sum
  // can't overflow before Saturated narrows it to int.
  int old = Data.Coin;
  Data.Coin = Saturated(old + change);
  SetDataChanged();
  OnCoinChanged(old, Data.Coin);
}

void GameData::CoinEarn(int amount, eTLocationType location, eTEarnLocation reason) {
  ChangeCoin(amount);
  GameTracking::TrackResourceEarn(eTResource::coin, amount, location, reason, "none");
  ExportResourceManager::I->AddEarned(location, reason, ePrimitiveRewardType::Coin, amount);
}

void GameData::CoinEarn(int amount, const TrackSourceInfo& trackSourceInfo) {
  ChangeCoin(amount);
  GameTracking::TrackCoinEarn(amount, trackSourceInfo);
  ExportResourceManager::I->AddSourceData(trackSourceInfo, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
}

void GameData::CoinSpend(int amount, eTLocationType location, eTSpendReason reason) {
  // Widened before the minus, because the lowest int has no positive counterpart in 32 bits.
  ChangeCoin(-int64_t(amount));
  // Of the two CoinSpend overloads, this one also feeds the spending total and its milestones.
  OnCoinSpent(amount);
  GameTracking::TrackResourceSpend(eTResource::coin, amount, location, reason);
  ExportResourceManager::I->AddSpent(reason, ePrimitiveRewardType::Coin, amount);
}

void GameData::CoinSpend(int amount, const std::string& reason) {
  ChangeCoin(-int64_t(amount));
  GameTracking::TrackCoinSpend(amount, reason);
  ExportResourceManager::I->AddSinkData(reason, ePrimitiveRewardType::Coin, amount, ePrimitiveRewardAddType::Item);
}

void GameData::SetCoin(int amount, const TrackSourceInfo& trackSourceInfo) {
  // With 100 coins held, a target of 250 earns 150 and a target of 40 spends 60. An equal target
  // books nothing.
  int missing = Saturated(int64_t(amount) - Data.Coin);
  if (missing > 0) CoinEarn(missing, trackSourceInfo);
  if (missing < 0) CoinSpend(Saturated(-int64_t(missing)), trackSourceInfo.reason);
}

void GameData::SetCoin(int amount, eTLocationType location, eTEarnLocation reason) {
  // The difference is booked as earned whatever its sign, so a lower target goes through CoinEarn
  // as a negative amount.
  CoinEarn(Saturated(int64_t(amount) - Data.Coin), location, reason);
}

void GameData::PayOwedCoins() {
  int coins = Data.collectCoinCount;
  if (coins <= 0) return;
  // The debt is cleared before the coins are booked, so a coin listener that comes back here finds
  // nothing owed.
  SetCollectCoinCount(0);
  CoinEarn(coins, eTLocationType::progression, eTEarnLocation::level_coin);
}

void GameData::OnCoinSpent(int spentAmount) {
  SetTotalCoinSpend(Saturated(int64_t(Data.TotalCoinSpend) + spentAmount));
  // Each milestone is told once, when the sum has passed it.
  for (int i = std::max(Data.SpentVirCoinMilestoneIndex, 0); i < int(std::size(GameTracking::ARR_SPEND_COIN_MILESTONES)); i++) {
    int milestone = GameTracking::ARR_SPEND_COIN_MILESTONES[i];
    // A total that just equals the milestone doesn't count yet. One large payment can pass several
    // milestones, and each of them is then reported in this loop.
    if (milestone >= Data.TotalCoinSpend) continue;
    GameTracking::TrackVirtualCoinSpent(milestone);
    // Stores the index after the one reported, which is where the next call starts.
    SetSpentVirCoinMilestoneIndex(i + 1);
  }
}

// ---- Stars

void GameData::AddStar(int amount, eTLocationType location, eTEarnLocation reason) {
  if (amount < 1) return;
  Store(Data.Star, Saturated(int64_t(Data.Star) + amount));
  GameTracking::TrackResourceEarn(eTResource::star, amount, location, reason, "none");
  // Listeners get the new total, not the amount added.
  OnStarsEarned(Data.Star);
}

void GameData::ValidateStarSave() {
  LevelUnlockData* levels = LevelUnlockData::I;
  // Levels are kept in another file. A win of which only that one was written is no win, or it would never be paid.
  const std::vector<int>& stars = levels->GetAllStarInfo();
  // With MaxLevelPlayed at 7, eight entries of which the last has stars mean that level 7 was won
  // there but never booked here.
  bool halfBooked = int(stars.size()) == Data.MaxLevelPlayed + 1 && stars.back() > 0;
  if (halfBooked) levels->ResetLevel(Data.MaxLevelPlayed, true);
  // Counted after the reset, so the stars of a dropped win are left out.
  int total = levels->GetTotalLevelStarCount();
  if (Data.NeedUpdateStar) {
    Data.NeedUpdateStar = false;
    // While the flag is set, the level stars come on top of those held: 5 held and 20 in levels
    // give 25. Without the flag the result is 20.
    if (total > Data.Star) Store(Data.Star, Saturated(int64_t(Data.Star) + total));
  } else if (total > Data.Star) {
    Store(Data.Star, total);
  }
}

// ---- Boosters and powers

template <class Entry>
static Entry& FindOrAdd(std::vector<Entry>& list, BoosterType Entry::* key, BoosterType type) {
  for (Entry& entry : list)
    if (entry.*key == type) return entry;
  list.emplace_back().*key = type;
  return list.back();
}

// Reading can change the list: a type without an entry gets one.
int GameData::GetBoosterAmount(BoosterType type) { return FindOrAdd(Data.Boosters, &BoosterDataSave::Type, type).Amount; }

BoosterDataSave* GameData::GetBoosterDataSave(BoosterType type) {
  if (!IsPower(type)) return &FindOrAdd(Data.Boosters, &BoosterDataSave::Type, type);
  Log::Error("DON'T use 'GetBoosterDataSave' to get power-ups. Use 'GetRandomBoosterSave' instead!");
  return nullptr;
}

RandomBoosterSave* GameData::GetRandomBoosterSave(BoosterType type) {
  if (IsPower(type) || type == BoosterType::Random) return &FindOrAdd(Data.randomBoosters, &RandomBoosterSave::boosterType, type);
  Log::Error("DON'T use 'GetRandomBoosterSave' to get boosters. Use 'GetBoosterDataSave' instead!");
  return nullptr;
}

// Unlike the getters above, this never creates an entry: null means that the player has none for
// the type. The pointer goes straight into the list, so it mustn't be kept while entries are
// added.
int* GameData::BoosterAmount(BoosterType type) {
  if (IsBooster(type))
    for (BoosterDataSave& booster : Data.Boosters)
      if (booster.Type == type) return &booster.Amount;
  if (IsPower(type))
    for (RandomBoosterSave& power : Data.randomBoosters)
      if (power.boosterType == type) return &power.amount;
  return nullptr;
}

bool GameData::ChangeBooster(BoosterType type, int64_t change) {
  if (!IsBooster(type) && !IsPower(type)) Log::Error("BoosterType " + NameOf(type) + " does not exist");
  int* amount = BoosterAmount(type);
  if (!amount) return false;
  *amount = Saturated(*amount + change);
  // Powers stop at zero when they are used: 2 minus 5 leaves 0. Boosters have no such floor.
  if (change < 0 && IsPower(type)) *amount = std::max(*amount, 0);
  SetDataChanged();
  OnBoosterChanged(type);
  EventOnBoosterChanged();
  return true;
}

void GameData::AddBooster(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  // Without an entry nothing was added, so nothing may be reported as earned.
  if (!ChangeBooster(type, amount)) return;
  GameTracking::TrackResourceEarn(TrackingHelper::ToResource(type), amount, locationType, reason, "none");
  ExportResourceManager::I->AddEarned(locationType, reason, ConvertToPrimitiveType(type), amount);
}

void GameData::AddBooster(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo) {
  if (!ChangeBooster(type, amount)) return;
  ExportResourceManager::I->AddSourceData(trackSourceInfo, ConvertToPrimitiveType(type), amount, ePrimitiveRewardAddType::Item);
}

void GameData::MinusBooster(BoosterType type, int amount, const std::string& reason) {
  if (!ChangeBooster(type, -int64_t(amount))) return;
  GameTracking::TrackResourceSpend(TrackingHelper::ToResource(type), amount, eTLocationType::ingame,
                                   TrackingHelper::ToSpendByUse(type));
  std::string use = reason.empty() ? NameOf(TrackingHelper::ToSpendByUse(type)) : reason;
  ExportResourceManager::I->AddSinkData(use, ConvertToPrimitiveType(type), amount, ePrimitiveRewardAddType::Item);
}

void GameData::SetBoosterAmount(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo) {
  const int* held = BoosterAmount(type);
  // Holding 3, a target of 5 adds 2 and a target of 1 takes 2 away. A type without an entry is
  // left alone.
  if (held && *held < amount) AddBooster(type, amount - *held, trackSourceInfo);
  else if (held && *held > amount) MinusBooster(type, *held - amount, trackSourceInfo.reason);
}

void GameData::SetBoosterAmount(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  const int* held = BoosterAmount(type);
  if (held && *held < amount) AddBooster(type, amount - *held, locationType, reason);
  else if (held && *held > amount) MinusBooster(type, *held - amount, "");
}

// Changes a booster without booking it in analytics; powers are ignored.
void GameData::PlusBooster(BoosterType type, int value) {
  int* amount = IsBooster(type) ? BoosterAmount(type) : nullptr;
  if (!amount) return;
  *amount = Saturated(int64_t(*amount) + value);
  EventOnBoosterChanged();
}

void GameData::GiveUnlockGift(BoosterType type) {
  if (TestPlay::On()) return;
  constexpr int BOOSTERS = 2, POWERS = 3;
  const BoosterInfo* info = BoosterInfo::Of(type);
  if (!info || info->kind == eBoosterKind::OldPower) return;
  bool power = info->kind == eBoosterKind::Power;
  // Tested before the flag is set, so a type that is still locked keeps its gift for later.
  if (!PuzzleData::I->IsBoosterUnlocked(type)) return;
  // The getters also create a missing entry, which AddBooster below needs in order to find an
  // amount to raise.
  bool& given = power ? GetRandomBoosterSave(type)->isAdded : GetBoosterDataSave(type)->isUnlocked;
  // Sets the flag and looks at its former value in one step, so each type gets its gift once.
  if (std::exchange(given, true)) return;
  AddBooster(type, power ? POWERS : BOOSTERS, eTLocationType::progression, eTEarnLocation::unlock);
}

const BoosterDataSave* GameData::GetMinBoosterDataUnlocked() {
  const BoosterDataSave* fewest = nullptr;
  for (const BoosterDataSave& booster : Data.Boosters) {
    if (!IsBooster(booster.Type) || !PuzzleData::I->IsBoosterUnlocked(booster.Type)) continue;
    // On a tie the later entry wins: amounts of 2, 1 and 1 return the third. With no unlocked
    // booster the result is null.
    if (!fewest || booster.Amount <= fewest->Amount) fewest = &booster;
  }
  return fewest;
}
