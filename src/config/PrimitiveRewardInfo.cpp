// PrimitiveRewardInfo.cpp: gives rewards to the player, each kind to the record that keeps it.
#include "config/PrimitiveRewardInfo.h"

#include "collection/records/CollectionEnums.h"
#include "collection/records/GunConfig.h"
#include "config/BoosterType.h"
#include "config/ChestConfig.h"
#include "config/ConfigConvertBoosterToCoin.h"
#include "config/GameConfig.h"
#include "config/GlobalTexts.h"
#include "config/RewardKeepers.h"
#include "config/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "online/records/ServerRecords.h"
#include "player/BoosterTimeData.h"
#include "player/GameData.h"
#include "player/PuzzleData.h"
#include "services/analytics/Earnings.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"

ENUM_NAMES(ePrimitiveRewardType)
ENUM_NAMES(ePrimitiveRewardAddType)
FIELDS_OF(PrimitiveRewardInfo, Type, Amount, AddType, Optional(SecondRewardType))
FIELDS_OF(PrimitiveRewardSpriteInfo, type, sprite)

using Reward = ePrimitiveRewardType;

// ---- Kinds

// Lists that were stored long ago have other names for three boosters. This returns the present one.
static Reward PresentName(Reward type) {
  if (type == Reward::Rainbow) return Reward::Hammer;
  if (type == Reward::Thunder) return Reward::TNT;
  return type == Reward::Laser ? Reward::Clock : type;
}

// The old names are replaced before the search, so Rainbow finds the entry of Hammer. A null
// result is what makes IsBoosterType false.
static const BoosterInfo* BoosterOf(Reward type) {
  auto info = std::ranges::find(BoosterInfo::All(), PresentName(type), &BoosterInfo::reward);
  return info == BoosterInfo::All().end() ? nullptr : &*info;
}

bool IsCoinType(Reward type) { return type == Reward::Coin; }
bool IsBoosterType(Reward type) { return BoosterOf(type) != nullptr; }
bool IsPowerupType(Reward type) { return type >= Reward::ThunderBolt && type <= Reward::ColorBrush; }
bool IsDoubleFestivalType(Reward type) { return type == Reward::DoubleFestival; }
// The tests for powers, packs and chests go by the order of the enumerators. A kind inserted
// between Shooter and Mystery would count as a pack, and would shift the results of
// ConvertToCollectionPackType for those behind it.
bool IsCollectionPackType(Reward type) { return type >= Reward::Shooter && type <= Reward::Mystery; }
bool IsChestType(Reward type) { return type >= Reward::Chest01 && type <= Reward::Chest08; }
bool IsCardType(Reward type) { return type == Reward::Card; }
bool HasNumber(Reward type) { return type == Reward::Gun || IsCardType(type); }

PrimitiveRewardInfo PrimitiveRewardInfo::Gun(int index) { return PrimitiveRewardInfo(Reward::Gun, index); }
PrimitiveRewardInfo PrimitiveRewardInfo::Card(int id) { return PrimitiveRewardInfo(Reward::Card, id); }

// ---- Granting

bool PrimitiveRewardInfo::GivesAnything() const {
  if (IsCardType(Type)) return RewardKeepers::HasCard(Amount);
  // Number 0 is a valid gun, so only WITHHELD rules a gun out. For things that are counted, 0
  // already means nothing.
  return Type != Reward::None && (HasNumber(Type) ? Amount != WITHHELD : Amount > 0);
}
bool PrimitiveRewardInfo::GiveAnything(const std::vector<PrimitiveRewardInfo>& rewards) {
  return std::ranges::any_of(rewards, &PrimitiveRewardInfo::GivesAnything);
}

// Three powers are of an older kind, which levels don't use any more. The player gets the power that has taken its place.
static BoosterType PresentKind(BoosterType type) {
  // PresentName replaces reward names before the table is searched; this replaces the booster type
  // that the search has found. Whoever gives a booster or asks whether it is unlocked has to go
  // through here, or the two would speak of different boosters.
  if (type == BoosterType::ThunderBolt) return BoosterType::Boomerang;
  if (type == BoosterType::Rocket) return BoosterType::RocketBall;
  return type == BoosterType::ColorBrush ? BoosterType::ColourBall : type;
}

void PrimitiveRewardInfo::Claim(eTLocationType locationType, eTEarnLocation reason) const {
  if (Amount < 0) return;  // An amount below 0 is a slip in a table. A reward never takes anything from the player.
  if (IsBoosterType(Type)) {
    HandleRewardBooster(ConvertToBoosterType(Type), locationType, reason);
  } else {
    switch (Type) {
      case Reward::Coin: GameData::I->CoinEarn(Amount, locationType, reason); break;
      case Reward::DoubleFestival: HandleDoubleFestival(locationType, reason); break;
      case Reward::Gun: {
        constexpr bool USE_IT_AT_ONCE = false;
        const GunUnlockType how = reason == eTEarnLocation::shop ? GunUnlockType::IAP : GunUnlockType::COLLECT;
        Earnings::Note(*this);
        GameData::I->UnlockGun(Amount, USE_IT_AT_ONCE, how);
        break;
      }
      case Reward::Card:
        Earnings::Note(*this);
        RewardKeepers::AddCard(Amount);
        break;
      case Reward::Star: GameData::I->AddStar(Amount, locationType, reason); break;
      // Packs would end here and be lost, which is why ClaimAll hands them to GivePacks and
      // doesn't call Claim for them.
      default: Log::Error("TODO: " + NameOf(Type));
    }
  }
  if (SecondRewardType) ClaimSecondReward(locationType, reason);
}

static void GivePacks(Reward type, int amount, eTLocationType locationType, eTEarnLocation reason) {
  // AddPack takes one pack at a time, while the earnings get a single entry with the whole amount.
  for (int i = 0; i < amount; i++) RewardKeepers::AddPack(ConvertToCollectionPackType(type));
  ExportResourceManager::I->AddEarned(locationType, reason, type, amount, ePrimitiveRewardAddType::CollectionPack);
}

void PrimitiveRewardInfo::ClaimAll(const std::vector<PrimitiveRewardInfo>& rewards, eTLocationType locationType,
                                   eTEarnLocation reason) {
  for (const PrimitiveRewardInfo& reward : rewards) {
    // Conversion comes first, so that a locked booster reaches Claim as coins. These coins have no
    // SecondRewardType: the worth of a second booster is already in their amount and isn't given
    // twice.
    PrimitiveRewardInfo given = ConvertToCoin(reward);
    if (!IsCollectionPackType(given.Type)) {
      given.Claim(locationType, reason);
      continue;
    }
    GivePacks(given.Type, given.Amount, locationType, reason);
    // Claim, which otherwise sees to the second reward, was passed over for packs.
    if (given.SecondRewardType) given.ClaimSecondReward(locationType, reason);
  }
}

// SecondRewardType must be set, as both callers check. The second reward shares Amount and AddType
// with the first: 3 of one booster as Item bring 3 of the other as Item. A kind that no branch
// knows gives nothing but a line in the log.
void PrimitiveRewardInfo::ClaimSecondReward(eTLocationType locationType, eTEarnLocation reason) const {
  if (IsBoosterType(*SecondRewardType)) HandleRewardBooster(ConvertToBoosterType(*SecondRewardType), locationType, reason);
  else if (*SecondRewardType == Reward::DoubleFestival) HandleDoubleFestival(locationType, reason);
  else if (IsCollectionPackType(*SecondRewardType)) GivePacks(*SecondRewardType, Amount, locationType, reason);
  else if (*SecondRewardType == Reward::Coin) Log::Error("Coin should not be at SecondRewardType");
  else Log::Error("TODO: " + NameOf(*SecondRewardType));
}

void PrimitiveRewardInfo::HandleRewardBooster(BoosterType boosterType, eTLocationType locationType, eTEarnLocation reason) const {
  // None comes from a failed conversion, which has already written its line into the log.
  if (boosterType == BoosterType::None) return;
  boosterType = PresentKind(boosterType);
  // AddBooster is told the place and the reason, but AddTime isn't, so time is reported separately
  // below. ThunderBolt with 600 as Time thus becomes 600 seconds of Boomerang, and is reported
  // under the reward kind of Boomerang.
  if (AddType == ePrimitiveRewardAddType::Item) return GameData::I->AddBooster(boosterType, Amount, locationType, reason);
  BoosterTimeData::I->AddTime(boosterType, Amount);
  ExportResourceManager::I->AddEarned(locationType, reason, ConvertToPrimitiveType(boosterType), Amount,
                                      ePrimitiveRewardAddType::Time);
}

void PrimitiveRewardInfo::HandleDoubleFestival(eTLocationType locationType, eTEarnLocation reason) const {
  // Only what an event has accepted is noted. The note is built anew because this reward may have
  // come here through its SecondRewardType; its own Type would then name the first reward.
  if (RewardKeepers::TakeForEvent(*this, locationType, reason))
    Earnings::Note(PrimitiveRewardInfo(Reward::DoubleFestival, Amount, AddType));
}

std::string PrimitiveRewardInfo::GetAmountText() const {
  // The amount of a gun or card is its number, which would look like a count if it were shown.
  return HasNumber(Type) ? "" : GlobalTexts::GetAmountText(AddType, Amount);
}

// ---- Locked boosters are paid in coins

static int CoinsFor(Reward type, ePrimitiveRewardAddType addType, int amount) {
  return ConfigConvertBoosterToCoin::ConvertBoosterToCoin(ConvertToBoosterType(type), addType, amount,
                                                          GameConfig::I->configConvertBoosterToCoin->records);
}

// The question is asked of the successor, because HandleRewardBooster gives that one. ThunderBolt
// therefore stays locked for as long as Boomerang does.
static bool IsLocked(Reward type) { return !PuzzleData::I->IsBoosterUnlocked(PresentKind(ConvertToBoosterType(type))); }

PrimitiveRewardInfo PrimitiveRewardInfo::ConvertToCoin(const PrimitiveRewardInfo& data) {
  bool isHasToCoin = false;
  return ConvertToCoin(data, isHasToCoin);
}

PrimitiveRewardInfo PrimitiveRewardInfo::ConvertToCoin(const PrimitiveRewardInfo& data, bool& isHasToCoin) {
  isHasToCoin = false;
  if (!IsBoosterType(data.Type)) return data;
  const bool hasSecondBooster = data.SecondRewardType && IsBoosterType(*data.SecondRewardType);
  isHasToCoin = IsLocked(data.Type) || (hasSecondBooster && IsLocked(*data.SecondRewardType));
  if (!isHasToCoin) return data;

  // A reward is never split. If one of its two boosters is locked, both become coins.
  int64_t coins = CoinsFor(data.Type, data.AddType, data.Amount);
  // The second booster is priced for the same amount. If 3 of the first are worth 300 coins and 3
  // of the second 150, the result is a single reward of 450 coins. The sum is kept in 64 bits, so
  // that it can't overflow before Saturated brings it back to an int.
  if (hasSecondBooster) coins += CoinsFor(*data.SecondRewardType, data.AddType, data.Amount);
  return PrimitiveRewardInfo(Reward::Coin, Saturated(coins));
}

std::vector<PrimitiveRewardInfo> PrimitiveRewardInfo::CheckListConvertToCoin(const std::vector<PrimitiveRewardInfo>& listData) {
  std::vector<PrimitiveRewardInfo> list;
  for (const PrimitiveRewardInfo& data : listData) {
    if (IsCardType(data.Type) && !RewardKeepers::HasCard(data.Amount)) continue;
    bool isConverted = false;
    const PrimitiveRewardInfo reward = ConvertToCoin(data, isConverted);
    // The search is made afresh for each reward, since push_back may move the list and leave an
    // old iterator dangling.
    const auto earlierCoins = std::ranges::find(list, Reward::Coin, &PrimitiveRewardInfo::Type);
    // Only coins from a conversion are merged; coins that were in the list from the start keep
    // their own entry. From 50 coins, a locked booster worth 200 and 30 coins come two rewards:
    // 250 and 30. If no coins stand before the locked booster, its coins become an entry, which
    // later conversions add to.
    if (isConverted && earlierCoins != list.end()) earlierCoins->Amount = Saturated(int64_t(earlierCoins->Amount) + reward.Amount);
    else list.push_back(reward);
  }
  return list;
}

// ---- Other enumerations

// Returns None of the other enumeration, which is -1 in each.
template <class To, class From>
static To Failed(const char* what, From type) {
  Log::Error(Text::Format("{0} failed! type:{1}", what, NameOf(type)));
  return To(-1);
}

BoosterType ConvertToBoosterType(Reward type) {
  // Coins have no booster type by nature, so they return None without an error in the log.
  if (type == Reward::Coin) return BoosterType::None;
  const BoosterInfo* info = BoosterOf(type);
  return info ? info->type : Failed<BoosterType>("ConvertToBoosterType", type);
}

Reward ConvertToPrimitiveType(BoosterType type) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  return info ? info->reward : Failed<Reward>("ConvertToPrimitiveType", type);
}

ECollectionPack ConvertToCollectionPackType(Reward type) {
  // The distance from Shooter is the value of the pack: Shooter gives 0, the kind after it 1. Both
  // enumerations must therefore list the packs in the same order.
  if (IsCollectionPackType(type)) return ECollectionPack(int(type) - int(Reward::Shooter));
  return Failed<ECollectionPack>("ConvertToCollectionPackType", type);
}

Reward ConvertToPrimitiveType(ECollectionPack type) {
  Reward reward = Reward(int(type) + int(Reward::Shooter));
  // The range is checked after the addition. A pack of -1 lands just before Shooter and is
  // refused, as is a value that lands behind Mystery.
  return IsCollectionPackType(reward) ? reward : Failed<Reward>("ConvertToPrimitiveType", type);
}

eChestType ConvertToChestType(Reward type) {
  // Chests work like packs, counted from Chest01, which gives 0. The conversion back adds the same
  // offset, so a change to one has to be made in the other.
  if (IsChestType(type)) return eChestType(int(type) - int(Reward::Chest01));
  return Failed<eChestType>("ConvertToChestType", type);
}

Reward ConvertToPrimitiveType(eChestType type) {
  Reward reward = Reward(int(type) + int(Reward::Chest01));
  return IsChestType(reward) ? reward : Failed<Reward>("ConvertToPrimitiveType", type);
}

Reward ConvertRewardTypeToPrimitiveRewardType(eRewardType type) {
  // The position in this array is the value of eRewardType: 0 gives Coin, 4 gives TNT, 10 gives
  // Shooter. Inserting or reordering entries changes what existing values mean.
  static constexpr Reward KINDS[] = {Reward::Coin,          Reward::Bomb,      Reward::Hammer,     Reward::Clock,
                                     Reward::TNT,           Reward::Horseshoe, Reward::RocketBall, Reward::Colours,
                                     Reward::DoubleCollect, Reward::Live,      Reward::Shooter,    Reward::Bronze,
                                     Reward::Silver,        Reward::Gold,      Reward::Diamond,    Reward::Mystery};
  // The array has 16 entries, so 15 gives Mystery, while 16 and values below 0 are logged and
  // return None.
  if (int(type) >= 0 && size_t(type) < std::size(KINDS)) return KINDS[size_t(type)];
  return Failed<Reward>("eRewardType Convert To PrimitiveType", type);
}
