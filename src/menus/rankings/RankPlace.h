// RankPlace.h: what one row of a ranking shows.
#pragma once

struct BotPlayerData;
enum class eChestType : int;

struct RankPlace {
  // For events against players whom the game makes up. The player's own row gets the name and the face that the player has
  // now.
  static RankPlace Of(const BotPlayerData& player, int rank, eChestType chest = eChestType(-1));

  int rank = 0;  // from 1
  int64_t score = 0;
  bool isOwn = false;
  eChestType chest = eChestType(-1);
  std::string id, name;
  std::string teamId, teamName;
  int avatarId = 0;
  int flagId = -1;  // from 0 on the row is that of a team, and shows its flag in place of a face

  // Below the name stands the first of these that is set: the gap, the team's name, the level.
  int64_t gap = 0;  // the points to the place `next`; if `next` is 0, the player's lead on the second place
  int next = 0;
  int level = 0;

  // Sets the gap of the player's own place. `before`: places above these, which the screen shows elsewhere. `isOwnFirst`: with as
  // many points as others the player stands before them.
  static void SetOwnGap(std::vector<RankPlace>& places, const std::vector<RankPlace>& before, bool isOwnFirst);
};
