// BoosterType.h: boosters are used in a level; powers come up in it, or are chosen before. What each one is stands in the table in
// BoosterType.cpp.
//
//   for (BoosterType type : AllBoosters()) player.AddBooster(type, 1, from, why);
#pragma once
#include "engine/core/Fields.h"

enum class ePrimitiveRewardType : int;
enum class eTResource : int;
enum class eTSpendReason : int;
namespace GameTracking {
enum class eTutorialStep : int;
}

// Saved games store the numbers.
ENUM(BoosterType, None = -1, Clock, ColorBomb, Hammer, TNT, Random, ThunderBolt, Rocket, ColorBrush, Boomerang, ColourBall,
     RocketBall)

enum class eBoosterKind : int { Booster, Power, OldPower };  // old ones are only found in stored lists

struct BoosterInfo {
  BoosterType type;
  eBoosterKind kind;
  ePrimitiveRewardType reward;
  // Words for statistics: for owning it, for buying it, for using it the first time; and its place in LevelTrackingInfo::Used::counts.
  eTResource resource;
  eTSpendReason purchase;
  GameTracking::eTutorialStep firstUse;
  int place;

  static const std::vector<BoosterInfo>& All();
  static const BoosterInfo* Of(BoosterType type);  // none for None and Random
};

bool IsBooster(BoosterType type);
bool IsPower(BoosterType type);  // also an old one
const std::vector<BoosterType>& AllBoosters();  // in the order in which the server counts them
const std::vector<BoosterType>& AllPowers();  // without old ones
