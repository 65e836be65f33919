// BoosterType.cpp: the table of all boosters and powers.
#include "config/BoosterType.h"

#include "config/rewards/ePrimitiveRewardType.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"

// Answers questions about boosters from a single table. All() copies it once into a list that
// lives as long as the program, so the pointers from Of stay valid. IsBooster and IsPower look up
// a row's kind, and AllOf filters the rows by it. AllBoosters and AllPowers keep its results from
// their first call on.
ENUM_NAMES(BoosterType)

// The server's copy of an account holds the amounts of boosters in this order, so a new one comes behind the others.
const std::vector<BoosterInfo>& BoosterInfo::All() {
  using enum BoosterType;
  using enum eBoosterKind;
  using Reward = ePrimitiveRewardType;
  using Word = eTResource;
  using Buy = eTSpendReason;
  using Step = GameTracking::eTutorialStep;
  // The last number doesn't follow the order of the rows: Clock stands second, but is counted at
  // index 2.
  static constexpr BoosterInfo TABLE[] = {
      {ColorBomb, Booster, Reward::Bomb, Word::bomb, Buy::buy_bomb, Step::TapUseBomb, 0},
      {Clock, Booster, Reward::Clock, Word::clock, Buy::buy_clock, Step::TapUseClock, 2},
      {Hammer, Booster, Reward::Hammer, Word::hammer, Buy::buy_hammer, Step::TapUseHammer, 1},
      {TNT, Booster, Reward::TNT, Word::tnt, Buy::buy_tnt, Step::TapUseTNT, 3},
      {Boomerang, Power, Reward::Horseshoe, Word::thunder, Buy::buy_horseshoe, Step::None, 4},
      {ColourBall, Power, Reward::Colours, Word::colours, Buy::buy_colours, Step::None, 5},
      {RocketBall, Power, Reward::RocketBall, Word::rocket, Buy::buy_rocket, Step::None, 6},
      {ThunderBolt, OldPower, Reward::ThunderBolt, Word::None, Buy::None, Step::None, -1},
      {Rocket, OldPower, Reward::Rocket, Word::None, Buy::None, Step::None, -1},
      {ColorBrush, OldPower, Reward::ColorBrush, Word::None, Buy::None, Step::None, -1},
  };
  // The enum has 12 names, so 10 rows are needed. Only the number is checked, not whether a type
  // stands twice.
  static_assert(std::size(TABLE) == COUNT_OF<BoosterType> - 2, "each type has a row, but None and Random");
  static const std::vector<BoosterInfo> all(std::begin(TABLE), std::end(TABLE));
  return all;
}

const BoosterInfo* BoosterInfo::Of(BoosterType type) {
  for (const BoosterInfo& info : All())
    if (info.type == type) return &info;
  return nullptr;
}

bool IsBooster(BoosterType type) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  return info && info->kind == eBoosterKind::Booster;
}
// None and Random have no row, so both this and IsBooster are false for them.
bool IsPower(BoosterType type) {
  const BoosterInfo* info = BoosterInfo::Of(type);
  return info && info->kind != eBoosterKind::Booster;
}

// Keeps the order of the table, not of the enum: ColorBomb comes before Clock.
static std::vector<BoosterType> AllOf(eBoosterKind kind) {
  std::vector<BoosterType> types;
  for (const BoosterInfo& info : BoosterInfo::All())
    if (info.kind == kind) types.push_back(info.type);
  return types;
}
const std::vector<BoosterType>& AllBoosters() {
  static const std::vector<BoosterType> boosters = AllOf(eBoosterKind::Booster);
  return boosters;
}
const std::vector<BoosterType>& AllPowers() {
  static const std::vector<BoosterType> powers = AllOf(eBoosterKind::Power);
  return powers;
}
