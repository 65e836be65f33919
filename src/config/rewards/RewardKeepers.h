// RewardKeepers.h: GameData keeps most rewards that the player gets. Cards and some others belong to managers that this part
// of the code doesn't know. They set these functions before the game starts.
#pragma once
#include "config/rewards/PrimitiveRewardInfo.h"

namespace RewardKeepers {
// CollectionManager: cards, and packs of them to be opened later.
inline bool (*HasCard)(int id) = nullptr;  // Does any album hold this card?
// False if the player has all cards of the open albums, or will have them with those that are `onTheWay`.
inline bool (*NeedsCards)(const std::vector<int>& onTheWay) = nullptr;
inline void (*AddCard)(int id) = nullptr;
inline void (*AddPack)(ECollectionPack pack) = nullptr;
// DynamicEventManager gives these rewards to the event that can use them. Returns false if no running event can.
inline bool (*TakeForEvent)(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) = nullptr;
// The festival: for how many more seconds the player's balls count double.
inline int64_t (*DoubleFestivalTime)() = nullptr;
}  // namespace RewardKeepers
