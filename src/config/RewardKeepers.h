// RewardKeepers.h: who keeps the rewards that GameData doesn't. They have handed in these functions.
#pragma once
#include "config/PrimitiveRewardInfo.h"

namespace RewardKeepers {
// CollectionManager: cards, and packs of them to be opened later.
inline bool (*HasCard)(int id) = nullptr;  // does an album hold it?
inline void (*AddCard)(int id) = nullptr;
inline void (*AddPack)(ECollectionPack pack) = nullptr;
// DynamicEventManager: what only one event can use, as time of double balls. False: none does.
inline bool (*TakeForEvent)(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) = nullptr;
// The festival: seconds of double balls that he has.
inline int64_t (*DoubleFestivalTime)() = nullptr;
}  // namespace RewardKeepers
