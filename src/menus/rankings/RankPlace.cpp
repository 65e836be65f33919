/*
 * Makes rows for players of the game's own events, and works out the gap that the own row tells.
 * For the gap it walks down the places above the player, first those shown elsewhere, then those
 * of the list, so both must be sorted from the best down.
 */
#include "menus/rankings/RankPlace.h"

#include "liveops/boards/BotPlayerData.h"
#include "player/GameDataProfile.h"

RankPlace RankPlace::Of(const BotPlayerData& player, int rank, eChestType chest) {
  const GameDataProfile& own = *GameDataProfile::I;
  const bool isOwn = player.IsPlayer();
  return {.rank = rank,
          .score = player.Score,
          .isOwn = isOwn,
          .chest = chest,
          .name = isOwn ? own.SeenName() : player.Name,
          .avatarId = isOwn ? own.AvatarId() : player.AvatarId};
}

// All who have the same points are passed together, so the target is the first one of them.
void RankPlace::SetOwnGap(std::vector<RankPlace>& places, const std::vector<RankPlace>& before, bool isOwnFirst) {
  const auto own = std::ranges::find(places, true, &RankPlace::isOwn);
  // A player outside these places gets no gap.
  if (own == places.end()) return;
  const RankPlace* target = nullptr;
  const auto look = [&](const RankPlace& other) {
    const bool isAhead = other.score > own->score || (!isOwnFirst && other.score == own->score);
    const bool hasOtherScore = !target || target->score != other.score;
    // An equal score doesn't replace the target. With 90, 80, 80 and an own 70 it stays at the
    // first 80, rank 2; the gap is 11, or 10 with isOwnFirst.
    if (isAhead && hasOtherScore) target = &other;
  };
  std::for_each(before.begin(), before.end(), look);
  std::for_each(places.begin(), own, look);
  if (target && target->rank < own->rank) {
    const int64_t neededLead = isOwnFirst ? 0 : 1;
    own->gap = std::max<int64_t>(1, target->score - own->score + neededLead);
    own->next = target->rank;
  } else if (own->rank == 1 && places.size() > 1) {
    // In a tie the lead is 0, and the row then shows no gap.
    own->gap = own->score - places[1].score;
  }
}
