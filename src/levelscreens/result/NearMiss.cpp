// NearMiss.cpp: counts what a lost level has lacked, and puts it into words.
#include "levelscreens/result/NearMiss.h"

#include <cmath>

#include "engine/data/Terms.h"
#include "level/balls/BallStyle.h"
#include "level/bosses/BossFight.h"
#include "level/chain/PathController.h"
#include "level/ending/LevelClock.h"
#include "level/session/RollixController.h"

// Measures how far a lost level was from its goal and chooses a sentence if it was close. Words
// asks MissingOfGoal, which counts by the kind of goal and returns what is left, the size of the
// whole goal and perhaps the term of a thing. An empty Missing has nothing left, so it leads to no
// sentence; the counting functions return it when a number would mislead. ThingOf supplies the
// terms for goals of collected balls.
std::string NearMiss::ThingOf(BallStyle style) {
  static const Map<BallStyle, std::string> TERMS = {
      {BallStyle::Crystall, "Thing_Crystal"},      {BallStyle::Diamonds, "Thing_Diamond"},
      {BallStyle::SceneSnow, "Thing_Snowman"},     {BallStyle::CircleBall, "Thing_Ring"},
      {BallStyle::Honeycomb, "Thing_Honey"},       {BallStyle::OctopusBall, "Thing_Octopus"},
      {BallStyle::Coin, "Target_Reward"},          {BallStyle::GainBomb, "Thing_BombBall"},
      {BallStyle::Bommerang, "Thing_Boomerang"},   {BallStyle::Thunder, "Boomerang_Name"},
      {BallStyle::ColoursBall, "ColourBall_Name"}, {BallStyle::GainRocket, "RocketBall_Name"}};
  // A style without an entry gets a term built from its name, so a new style needs either an entry
  // above or a term of that form.
  return IsColor(style) ? "" : TERMS.Get(style, "Thing_" + NameOf(style));
}

namespace {
// How much of a goal is missing.
struct Missing {
  int left = 0, all = 0;
  std::string thing;  // its term; empty for plain balls, hits and seconds
};

Missing MissingBalls(const RollixController& session) {
  Missing missing{.left = int(session.GetAllBalls().size())};
  for (const Ref<PathController>& path : session.curveControllers) {
    const bool wouldMoreBallsCome = path->needCheckAddMoreBall();
    // While a path can still send balls, those on the board aren't all that is missing, so no
    // number is given.
    if (wouldMoreBallsCome) return {};
  }
  // The whole goal is summed over the paths: two paths with 10 fixed balls and a maxBall of 50
  // each make 120.
  for (const PathInfo& path : session.levelConfig->pathInfos) missing.all += int(path.fixedBalls.size()) + path.patternInfo.maxBall;
  return missing;
}

// Nothing if several kinds of things are missing: that would be too long for a sentence.
Missing MissingThings(const RollixController& session) {
  Missing missing;
  for (const auto& [style, target] : session.targetCollectDict) {
    // Finished targets count here too, since `left` is compared with the whole goal.
    missing.all += target.amount;
    if (target.Done()) continue;
    const std::string thing = NearMiss::ThingOf(style);
    const bool isFirst = missing.left == 0;
    // Compares terms, not styles. Two red and three blue balls both have the empty term and add up
    // to 5, but crystals and diamonds give nothing.
    if (!isFirst && missing.thing != thing) return {};
    missing.left += target.amount - target.current;
    missing.thing = thing;
  }
  return missing;
}

Missing MissingOfGoal(const RollixController& session) {
  switch (session.targetType) {
    case TargetType::Collect: return MissingThings(session);
    case TargetType::ClearAll: return MissingBalls(session);
    case TargetType::Boss: return {.left = BossFight::HeartsLeft(), .all = BossFight::TotalHearts()};
    // Rounded up, so that 0.3 seconds count as 1 and not as 0, which would mean that nothing is
    // missing.
    case TargetType::Living: return {.left = int(std::ceil(LevelClock::I->RemainLivingTime())), .all = session.targetAmount};
    default: return {};
  }
}

const char* TermFor(TargetType goal, bool isOne) {
  switch (goal) {
    case TargetType::Boss: return isOne ? "OneHitLeft" : "HitsLeft";
    case TargetType::ClearAll: return isOne ? "OneBallLeft" : "BallsLeft";
    case TargetType::Living: return "SecondsShort";
    default: return isOne ? "OneBallShort" : "BallsShort";
  }
}
}  // namespace

std::string NearMiss::Words() {
  constexpr int MOST = 20, SMALLEST_PART = 3;
  const RollixController& session = *RollixController::I;
  if (session.LoseReason == eLoseReason::None) return {};
  const Missing missing = MissingOfGoal(session);
  // At most 20 may be left, and at most a third of the goal. 7 of 21 passes, since 7 * 3 = 21; 7
  // of 20 fails, and so does 25 of 200.
  const bool isNearMiss = missing.left > 0 && missing.left <= MOST && missing.left * SMALLEST_PART <= missing.all;
  if (!isNearMiss) return {};
  const std::string count = std::to_string(missing.left);
  // Collected things have their own sentence. Plain balls have no term and go on to TermFor.
  if (!missing.thing.empty()) return Terms::Get("ThingsShort", {{"Thing", Terms::Get(missing.thing)}, {"Count", count}});
  return Terms::Get(TermFor(session.targetType, missing.left == 1), {{"Count", count}});
}
