// BoosterType.h: the player uses a booster by a tap in a level. A power is a special ball, which appears in the level by
// itself or is chosen before it. The table in BoosterType.cpp says for each of them which reward and which words of
// statistics belong to it.
//
//   for (BoosterType type : AllBoosters()) player.AddBooster(type, 1, from, why);
#pragma once
#include "engine/types/Fields.h"

enum class ePrimitiveRewardType : int;
enum class eTResource : int;
enum class eTSpendReason : int;
namespace GameTracking {
enum class eTutorialStep : int;
}

// Saved games store the numbers of these. Random and None are no boosters.
ENUM(BoosterType, None = -1, Clock, ColorBomb, Hammer, TNT, Random, ThunderBolt, Rocket, ColorBrush, Boomerang, ColourBall,
     RocketBall)

// Old powers appear in no level any more, but stored lists still name them.
enum class eBoosterKind : int { Booster, Power, OldPower };

struct BoosterInfo {
  BoosterType type;
  eBoosterKind kind;
  ePrimitiveRewardType reward;
  // For statistics:
  eTResource resource;                   // the word for the booster itself
  eTSpendReason purchase;                // the word for buying it
  GameTracking::eTutorialStep firstUse;  // the step of the lesson that ends with its first use
  int place;                             // its index in LevelTrackingInfo::Used::counts; -1: it isn't counted

  static const std::vector<BoosterInfo>& All();
  static const BoosterInfo* Of(BoosterType type);  // null for None and Random
};

bool IsBooster(BoosterType type);
bool IsPower(BoosterType type);                 // true for old powers, too
const std::vector<BoosterType>& AllBoosters();  // in the order in which the server counts them
const std::vector<BoosterType>& AllPowers();    // without old powers
