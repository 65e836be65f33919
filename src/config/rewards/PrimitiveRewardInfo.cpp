// PrimitiveRewardInfo.cpp: gives rewards to the player, each kind to the record that keeps it.
#include "config/rewards/PrimitiveRewardInfo.h"

#include "config/BoosterType.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "config/rewards/ConfigConvertBoosterToCoin.h"
#include "config/rewards/RewardKeepers.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/pictures/Sprite.h"
#include "player/GameData.h"
#include "player/collection/GunConfig.h"
#include "player/levels/PuzzleData.h"
#include "player/times/BoosterTimeData.h"
#include "services/analytics/Earnings.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/store/IAPPackages.h"

// One Amount and one AddType serve both Type and, if there is one, SecondRewardType.
FIELDS_OF(PrimitiveRewardInfo, Type, Amount, AddType, Optional(SecondRewardType))
FIELDS_OF(PrimitiveRewardSpriteInfo, type, sprite)

using Reward = ePrimitiveRewardType;

PrimitiveRewardInfo PrimitiveRewardInfo::Gun(int index) { return PrimitiveRewardInfo(Reward::Gun, index); }
PrimitiveRewardInfo PrimitiveRewardInfo::Card(int id) { return PrimitiveRewardInfo(Reward::Card, id); }

// For a gun, Amount is its number, and 0 is a valid one, so only negative numbers are refused. A
// card must also be known to RewardKeepers. Of other kinds, an amount of 0 gives nothing.
bool PrimitiveRewardInfo::GivesAnything() const {
  if (IsCardType(Type)) return RewardKeepers::HasCard(Amount);
  return Type != Reward::None && (HasNumber(Type) ? Amount >= 0 : Amount > 0);
}
bool PrimitiveRewardInfo::GiveAnything(const std::vector<PrimitiveRewardInfo>& rewards) {
  return std::ranges::any_of(rewards, &PrimitiveRewardInfo::GivesAnything);
}

// The number of a gun or card would look like a quantity, so these have no text.
std::string PrimitiveRewardInfo::GetAmountText() const {
  return HasNumber(Type) ? "" : GlobalTexts::GetAmountText(AddType, Amount);
}

// ---- Giving

void PrimitiveRewardInfo::Claim(eTLocationType locationType, eTEarnLocation reason) const {
  if (Amount < 0) return;  // A reward never takes anything from the player.
  // One branch handles Type. Claim converts nothing: locked boosters and guns that the player has
  // already must have gone through CheckListConvertToCoin before, as in ClaimAll.
  if (IsBoosterType(Type)) HandleRewardBooster(ConvertToBoosterType(Type), locationType, reason);
  else if (IsCollectionPackType(Type)) GivePacks(locationType, reason);
  else if (HasNumber(Type)) GiveSingleThing(reason);
  else if (Type == Reward::Coin) GameData::I->CoinEarn(Amount, locationType, reason);
  else if (Type == Reward::Star) GameData::I->AddStar(Amount, locationType, reason);
  else if (Type == Reward::DoubleFestival) HandleDoubleFestival(locationType, reason);
  else Log::Error("TODO: " + NameOf(Type));
  if (SecondRewardType) ClaimSecondReward(locationType, reason);
}

// Gives the second reward by building a reward of its own with the same Amount and AddType. That
// one has no second reward, so Claim calls itself no deeper than once. Kinds other than boosters,
// packs and DoubleFestival are only logged here.
void PrimitiveRewardInfo::ClaimSecondReward(eTLocationType locationType, eTEarnLocation reason) const {
  const Reward second = *SecondRewardType;
  const bool isPossible = IsBoosterType(second) || IsCollectionPackType(second) || second == Reward::DoubleFestival;
  if (isPossible) PrimitiveRewardInfo(second, Amount, AddType).Claim(locationType, reason);
  else if (second == Reward::Coin) Log::Error("Coin should not be at SecondRewardType");
  else Log::Error("TODO: " + NameOf(second));
}

// Three powers are of an older kind, which levels don't use any more. The player gets the power that has taken its place.
static BoosterType PresentKind(BoosterType type) {
  if (type == BoosterType::ThunderBolt) return BoosterType::Boomerang;
  if (type == BoosterType::Rocket) return BoosterType::RocketBall;
  return type == BoosterType::ColorBrush ? BoosterType::ColourBall : type;
}

// With the addType Item, Amount is a number of boosters. Otherwise it is seconds in which the
// booster is free, which go to BoosterTimeData and are reported here under the present kind.
void PrimitiveRewardInfo::HandleRewardBooster(BoosterType boosterType, eTLocationType locationType, eTEarnLocation reason) const {
  boosterType = PresentKind(boosterType);
  if (AddType == ePrimitiveRewardAddType::Item) return GameData::I->AddBooster(boosterType, Amount, locationType, reason);
  BoosterTimeData::I->AddTime(boosterType, Amount);
  ExportResourceManager::I->AddEarned(locationType, reason, ConvertToPrimitiveType(boosterType), Amount,
                                      ePrimitiveRewardAddType::Time);
}

void PrimitiveRewardInfo::GivePacks(eTLocationType locationType, eTEarnLocation reason) const {
  // AddPack is called once for each pack, while the report below is made once with the whole
  // amount.
  for (int i = 0; i < Amount; i++) RewardKeepers::AddPack(ConvertToCollectionPackType(Type));
  ExportResourceManager::I->AddEarned(locationType, reason, Type, Amount, ePrimitiveRewardAddType::CollectionPack);
}

// Amount is the number of the card or gun here, so one thing is given however large it is. For a
// gun, the reason decides whether it is kept as bought (shop) or as collected.
void PrimitiveRewardInfo::GiveSingleThing(eTEarnLocation reason) const {
  Earnings::Note(*this);
  if (IsCardType(Type)) return RewardKeepers::AddCard(Amount);
  constexpr bool USE_IT_AT_ONCE = false;
  GameData::I->UnlockGun(Amount, USE_IT_AT_ONCE, reason == eTEarnLocation::shop ? GunUnlockType::IAP : GunUnlockType::COLLECT);
}

void PrimitiveRewardInfo::HandleDoubleFestival(eTLocationType locationType, eTEarnLocation reason) const {
  // The earning is noted only if TakeForEvent returns true. The copy leaves out the second reward,
  // which Claim handles separately.
  if (RewardKeepers::TakeForEvent(*this, locationType, reason)) Earnings::Note(PrimitiveRewardInfo(Type, Amount, AddType));
}

// ---- What is paid in coins

static int CoinsFor(Reward type, ePrimitiveRewardAddType addType, int amount) {
  return ConfigConvertBoosterToCoin::ConvertBoosterToCoin(ConvertToBoosterType(type), addType, amount,
                                                          GameConfig::I->configConvertBoosterToCoin->records);
}

// The lock is that of the power which the player would really get: a ThunderBolt reward is locked
// as long as Boomerang is.
static bool IsLocked(Reward type) { return !PuzzleData::I->IsBoosterUnlocked(PresentKind(ConvertToBoosterType(type))); }

static bool HasSecondBooster(const PrimitiveRewardInfo& reward) {
  return reward.SecondRewardType && IsBoosterType(*reward.SecondRewardType);
}

// These functions return nothing if the player gets the reward itself. `earlier` are the rewards that the player gets before it.
using Rewards = std::vector<PrimitiveRewardInfo>;

// Two boosters are never parted. If one of them is locked, both become coins.
static std::optional<int64_t> CoinsForBoosters(const PrimitiveRewardInfo& data) {
  const bool isAnyLocked = IsLocked(data.Type) || (HasSecondBooster(data) && IsLocked(*data.SecondRewardType));
  if (!isAnyLocked) return {};
  // Both boosters share Amount. With an Amount of 2 and prices of 50 and 30 for a piece, the sum
  // is 100 + 60 = 160. It has 64 bits, since two saturated values together can exceed an int.
  int64_t coins = CoinsFor(data.Type, data.AddType, data.Amount);
  if (HasSecondBooster(data)) coins += CoinsFor(*data.SecondRewardType, data.AddType, data.Amount);
  return coins;
}

// The numbers of all guns, or of all cards, in this list.
static std::vector<int> NumbersOf(bool (*isOfKind)(Reward), const Rewards& rewards) {
  std::vector<int> numbers;
  for (const PrimitiveRewardInfo& reward : rewards)
    if (isOfKind(reward.Type)) numbers.push_back(reward.Amount);
  return numbers;
}

// A gun that the player has already is paid by its price. The first gun has none.
static std::optional<int64_t> CoinsForGun(int gun, const Rewards& earlier) {
  // Guns from earlier in the same list aren't unlocked yet, because the whole list is converted
  // before anything is claimed. Counting them here makes the second of two equal guns turn into
  // coins.
  const std::vector<int> newGuns = NumbersOf([](Reward type) { return type == Reward::Gun; }, earlier);
  const bool isOwned = GameData::I->IsUnlockGun(gun) || std::ranges::count(newGuns, gun) > 0;
  if (!isOwned) return {};
  const int price = IAPPackages::I->PriceInCoins(GunConfig::I->GetGunInfor(gun)->packageName);
  // Without a price the result is empty, just as for a new gun, and the reward stays a gun.
  return price > 0 ? std::optional<int64_t>(price) : std::nullopt;
}

static std::optional<int64_t> CoinsForCard(int card, const Rewards& earlier) {
  constexpr int WORTH = 100;
  // NeedsCards is told of the cards that come earlier in the list, since the player's record
  // doesn't hold them yet. A card that RewardKeepers doesn't know is never paid in coins;
  // CheckListConvertToCoin leaves it out beforehand.
  const bool isOfUse = !RewardKeepers::HasCard(card) || RewardKeepers::NeedsCards(NumbersOf(&IsCardType, earlier));
  return isOfUse ? std::nullopt : std::optional<int64_t>(WORTH);
}

// Only boosters, cards and guns can turn into coins. For other kinds, such as stars and packs, the
// result is empty, and they pass unchanged.
static std::optional<int64_t> CoinsInPlaceOf(const PrimitiveRewardInfo& data, const Rewards& earlier) {
  if (IsBoosterType(data.Type)) return CoinsForBoosters(data);
  if (IsCardType(data.Type)) return CoinsForCard(data.Amount, earlier);
  return data.Type == Reward::Gun ? CoinsForGun(data.Amount, earlier) : std::nullopt;
}

// Callers need isHasToCoin because a result of type Coin may also be a reward that was coins from
// the start. The new Coin reward has no second reward, so the caller must look after that one
// itself.
static PrimitiveRewardInfo ConvertAfter(const Rewards& earlier, const PrimitiveRewardInfo& data, bool& isHasToCoin) {
  const std::optional<int64_t> coins = CoinsInPlaceOf(data, earlier);
  isHasToCoin = coins.has_value();
  return isHasToCoin ? PrimitiveRewardInfo(Reward::Coin, Saturated(*coins)) : data;
}

PrimitiveRewardInfo PrimitiveRewardInfo::ConvertToCoin(const PrimitiveRewardInfo& data) {
  bool isHasToCoin = false;
  return ConvertToCoin(data, isHasToCoin);
}

// Judges the reward alone, with no earlier ones. Two equal guns passed one after the other would
// both stay guns, so a list belongs in CheckListConvertToCoin.
PrimitiveRewardInfo PrimitiveRewardInfo::ConvertToCoin(const PrimitiveRewardInfo& data, bool& isHasToCoin) {
  return ConvertAfter({}, data, isHasToCoin);
}

// Goes through the rewards in order. `list` is the result and also what counts as earlier for the
// next reward, so the order of the input decides which of two equal guns is kept and which is
// paid.
std::vector<PrimitiveRewardInfo> PrimitiveRewardInfo::CheckListConvertToCoin(const std::vector<PrimitiveRewardInfo>& listData) {
  std::vector<PrimitiveRewardInfo> list;
  for (const PrimitiveRewardInfo& data : listData) {
    const bool isCardGone = IsCardType(data.Type) && !RewardKeepers::HasCard(data.Amount);
    const bool isUnknown = data.Type == Reward::None && !data.SecondRewardType;  // Only newer versions of the game know it.
    if (isCardGone || isUnknown) continue;
    bool isConverted = false;
    const PrimitiveRewardInfo reward = ConvertAfter(list, data, isConverted);
    const auto earlierCoins = std::ranges::find_if(list, [](const PrimitiveRewardInfo& earlier) {
      return earlier.Type == Reward::Coin && !earlier.SecondRewardType;  // The amount counts for a second reward, too.
    });
    // Only coins from a conversion are merged, and only into coins before them. Coin 50 and then a
    // locked booster worth 30 give one Coin 80; the other way round, Coin 30 and Coin 50 stay
    // apart. The iterator must not be used after push_back, which can make it invalid.
    if (isConverted && earlierCoins != list.end()) earlierCoins->Amount = Saturated(int64_t(earlierCoins->Amount) + reward.Amount);
    else list.push_back(reward);
    // The coins stand for boosters only. Anything else that came with them is still given.
    const bool isSecondLeft = isConverted && data.SecondRewardType && !HasSecondBooster(data);
    // A locked booster that came with a DoubleFestival, for example, leaves coins and then the
    // DoubleFestival with the original Amount and AddType.
    if (isSecondLeft) list.emplace_back(*data.SecondRewardType, data.Amount, data.AddType);
  }
  return list;
}

void PrimitiveRewardInfo::ClaimAll(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                   eTEarnLocation reason) {
  // The whole list is converted before the first Claim, so a gun unlocked by this loop can't count
  // as owned for its own reward. A list that was converted just before passes unchanged.
  // GivenRewards::Give depends on that: it has already counted the coins that are claimed here.
  // Converting again after the claim could turn the new guns into coins.
  for (const PrimitiveRewardInfo& given : CheckListConvertToCoin(rewards)) given.Claim(locationType, reason);
}
