/*
 * Draws default names and avatar ids from the game's random numbers. Common avatars have the ids
 * below DefaultMaxAvatarID, and epic ones follow up to DefaultMaxAvatarIDEpic, which is itself
 * excluded.
 */
#include "config/players/RandomPlayer.h"

#include "config/GlobalConstants.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"

std::string RandomPlayer::GetDefaultUserName() {
  // The range gives the number nine digits, without leading zeros.
  return Text::Format(GlobalConstants::DefaultUserName, Random::Game().Range(100'000'000, 1'000'000'000));
}

int RandomPlayer::GetRandomAvatarId(bool includeEpic) {
  return Random::Game().Range(0, includeEpic ? GlobalConstants::DefaultMaxAvatarIDEpic : GlobalConstants::DefaultMaxAvatarID);
}

int RandomPlayer::GetRandomAvatarIdWithPercent(float defaultPercent) {
  // With 70, a draw of 69.9 gives a common avatar and one of 70 an epic one. With 0, it is always
  // epic.
  if (defaultPercent > Random::Game().Range(0.0f, 100.0f)) return GetRandomAvatarId(false);
  return Random::Game().Range(GlobalConstants::DefaultMaxAvatarID, GlobalConstants::DefaultMaxAvatarIDEpic);
}
