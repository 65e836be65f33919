// RewardTypes.cpp: the tables that lead from one enumeration to the other.
#include "config/rewards/RewardTypes.h"

#include <algorithm>

#include "config/BoosterType.h"
#include "config/rewards/ChestConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "player/collection/CollectionEnums.h"
#include "services/messages/ServerRecords.h"

ENUM_NAMES(ePrimitiveRewardType)
ENUM_NAMES(ePrimitiveRewardAddType)

using Reward = ePrimitiveRewardType;

namespace {
// One row of a table that is read in both directions: OtherOf searches by `reward`, RewardOf by
// `other`. Both take the first match, so neither column may hold a value twice.
template <class Other>
struct Pair {
  Reward reward;
  Other other;
};
// A row here is enough for a new pack: IsCollectionPackType and both conversions read this table.
constexpr Pair<ECollectionPack> CARD_PACKS[] = {
    {Reward::Shooter, ECollectionPack::SHOOTER}, {Reward::Bronze, ECollectionPack::BRONZE},
    {Reward::Silver, ECollectionPack::SILVER},   {Reward::Gold, ECollectionPack::GOLD},
    {Reward::Diamond, ECollectionPack::DIAMOND}, {Reward::Mystery, ECollectionPack::MYSTERY}};
// The chests are paired by name, so the two enumerations may number them differently.
constexpr Pair<eChestType> CHESTS[] = {{Reward::Chest01, eChestType::Chest01}, {Reward::Chest02, eChestType::Chest02},
                                       {Reward::Chest03, eChestType::Chest03}, {Reward::Chest04, eChestType::Chest04},
                                       {Reward::Chest05, eChestType::Chest05}, {Reward::Chest06, eChestType::Chest06},
                                       {Reward::Chest07, eChestType::Chest07}, {Reward::Chest08, eChestType::Chest08}};
// The rewards of the server.
constexpr Pair<eRewardType> FROM_SERVER[] = {{Reward::Coin, eRewardType::Coin},
                                             {Reward::Bomb, eRewardType::Bomb},
                                             {Reward::Hammer, eRewardType::Hammer},
                                             {Reward::Clock, eRewardType::Clock},
                                             {Reward::TNT, eRewardType::Tnt},
                                             {Reward::Horseshoe, eRewardType::Horseshoe},
                                             {Reward::RocketBall, eRewardType::Rocketball},
                                             {Reward::Colours, eRewardType::Colours},
                                             {Reward::DoubleCollect, eRewardType::Doublecollect},
                                             {Reward::Live, eRewardType::Live},
                                             {Reward::Shooter, eRewardType::Shooter},
                                             {Reward::Bronze, eRewardType::Bronze},
                                             {Reward::Silver, eRewardType::Silver},
                                             {Reward::Gold, eRewardType::Gold},
                                             {Reward::Diamond, eRewardType::Diamond},
                                             {Reward::Mystery, eRewardType::Mystery}};
}  // namespace

template <class Other, size_t N>
static bool IsIn(const Pair<Other> (&pairs)[N], Reward reward) {
  // Unlike the conversions, this writes nothing into the log, so it suits questions whose answer
  // is often no.
  return std::ranges::find(pairs, reward, &Pair<Other>::reward) != std::end(pairs);
}

// Returns None of the other enumeration, which is -1 in each.
template <class To, class From>
static To NoneOf(const char* conversion, From type) {
  // For example, a coin given to ConvertToChestType logs "ConvertToChestType failed! type:Coin".
  Log::Error(Text::Format("{0} failed! type:{1}", conversion, NameOf(type)));
  return To(-1);
}

// The compiler finds N from the table, so a table can grow without a change here. `conversion` is
// only for the log.
template <class Other, size_t N>
static Other OtherOf(const Pair<Other> (&pairs)[N], Reward reward, const char* conversion) {
  const auto* pair = std::ranges::find(pairs, reward, &Pair<Other>::reward);
  return pair == std::end(pairs) ? NoneOf<Other>(conversion, reward) : pair->other;
}

template <class Other, size_t N>
static Reward RewardOf(const Pair<Other> (&pairs)[N], Other other, const char* conversion) {
  // The projection makes the search compare the second column only.
  const auto* pair = std::ranges::find(pairs, other, &Pair<Other>::other);
  return pair == std::end(pairs) ? NoneOf<Reward>(conversion, other) : pair->reward;
}

// ---- Boosters

// Lists that were stored long ago have other names for three boosters. This returns the present one.
static Reward PresentName(Reward type) {
  // BoosterOf goes through this before it searches, so both names lead to the same booster:
  // Rainbow is looked up as Hammer, and Hammer stays as it is.
  if (type == Reward::Rainbow) return Reward::Hammer;
  if (type == Reward::Thunder) return Reward::TNT;
  return type == Reward::Laser ? Reward::Clock : type;
}

// Null if the reward is no booster. It logs nothing, which lets IsBoosterType ask about any kind.
// The pointer leads into the list of BoosterInfo::All and isn't the caller's to delete.
static const BoosterInfo* BoosterOf(Reward type) {
  auto info = std::ranges::find(BoosterInfo::All(), PresentName(type), &BoosterInfo::reward);
  return info == BoosterInfo::All().end() ? nullptr : &*info;
}

BoosterType ConvertToBoosterType(Reward type) {
  // Coins have no booster, and callers may ask all the same. This returns None early so that no
  // error is logged.
  if (type == Reward::Coin) return BoosterType::None;
  const BoosterInfo* info = BoosterOf(type);
  return info ? info->type : NoneOf<BoosterType>("ConvertToBoosterType", type);
}

// A booster without a BoosterInfo gives None and an error in the log.
Reward ConvertToPrimitiveType(BoosterType type) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  return info ? info->reward : NoneOf<Reward>("ConvertToPrimitiveType", type);
}

// ---- Kinds

bool IsCoinType(Reward type) { return type == Reward::Coin; }
// True for the older names Rainbow, Thunder and Laser, too, because BoosterOf translates them.
bool IsBoosterType(Reward type) { return BoosterOf(type) != nullptr; }
// ThunderBolt isn't Thunder: the latter is the older name of TNT, and the answer for it is false.
bool IsPowerupType(Reward type) { return type == Reward::ThunderBolt || type == Reward::Rocket || type == Reward::ColorBrush; }
bool IsDoubleFestivalType(Reward type) { return type == Reward::DoubleFestival; }
// A single card is no pack: Card has no row in the table.
bool IsCollectionPackType(Reward type) { return IsIn(CARD_PACKS, type); }
bool IsChestType(Reward type) { return IsIn(CHESTS, type); }
bool IsCardType(Reward type) { return type == Reward::Card; }
// A gun with the amount 5 is gun number 5, not five guns. To add two such amounts would name a
// different gun.
bool HasNumber(Reward type) { return type == Reward::Gun || IsCardType(type); }

// ---- Other enumerations

ECollectionPack ConvertToCollectionPackType(Reward type) { return OtherOf(CARD_PACKS, type, "ConvertToCollectionPackType"); }
Reward ConvertToPrimitiveType(ECollectionPack type) { return RewardOf(CARD_PACKS, type, "ConvertToPrimitiveType"); }
// Ask IsChestType first if the reward may be something else; otherwise each miss leaves an error
// in the log.
eChestType ConvertToChestType(Reward type) { return OtherOf(CHESTS, type, "ConvertToChestType"); }
Reward ConvertToPrimitiveType(eChestType type) { return RewardOf(CHESTS, type, "ConvertToPrimitiveType"); }
// The server's enumeration spells some names differently, such as Tnt, and has its own type, so
// the table decides and not the number. A kind without a row, for example a new one, becomes None,
// which callers must expect.
Reward ConvertRewardTypeToPrimitiveRewardType(eRewardType type) {
  return RewardOf(FROM_SERVER, type, "eRewardType Convert To PrimitiveType");
}
