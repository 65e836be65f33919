// RewardsFromChest.h: moves the pictures of rewards to the places at which the player sees them.
#pragma once
#include "engine/core/Ref.h"

class RewardItemBase;

namespace RewardsFromChest {
constexpr float SECONDS_OF_FLIGHT = 0.25f;  // that a reward needs from the chest to its place

// Places lie within the parent of the items. If there are too few, the last one holds several rewards.
using Items = std::vector<Ref<RewardItemBase>>;
// Without a chest: shows the rewards at their places.
void ShowAt(const Items& items, const std::vector<Vec3>& places);
// Lets them fly out of the chest, one after the other. Returns how many seconds pass until the last one sets off. `chest` is a
// place in the world.
float FlyOut(const Items& items, const std::vector<Vec3>& places, Vec3 chest);
}  // namespace RewardsFromChest
