/*
 * Turns what a lost level still lacked into a short sentence, or into an empty string when that
 * was too much. Words picks the count by the kind of goal, as a pair of what is left and the
 * whole, and one test decides for all kinds whether it was near. A pair of zeros fails that test,
 * so the helpers return it when there is nothing fit to tell.
 */
#include "gameplay/interface/NearMiss.h"

#include <cmath>

#include "engine/data/Terms.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/RollixController.h"

std::string NearMiss::ThingOf(BallStyle style) {
  static const Map<BallStyle, std::string> TERMS = {
      {BallStyle::Crystall, "Thing_Crystal"},      {BallStyle::Diamonds, "Thing_Diamond"},
      {BallStyle::SceneSnow, "Thing_Snowman"},     {BallStyle::CircleBall, "Thing_Ring"},
      {BallStyle::Honeycomb, "Thing_Honey"},       {BallStyle::OctopusBall, "Thing_Octopus"},
      {BallStyle::Coin, "Target_Reward"},          {BallStyle::GainBomb, "Thing_BombBall"},
      {BallStyle::Bommerang, "Thing_Boomerang"},   {BallStyle::Thunder, "Boomerang_Name"},
      {BallStyle::ColoursBall, "ColourBall_Name"}, {BallStyle::GainRocket, "RocketBall_Name"}};
  // Colors give an empty term, which makes Words speak of balls. A style that is not in the table
  // gets a term built from its name.
  return IsColor(style) ? "" : TERMS.Get(style, "Thing_" + NameOf(style));
}

namespace {
// What is left of a level's goal: how many of how many, and the lesson's name of the thing; none for balls.
struct Missing {
  int left = 0, all = 0;
  std::string thing;
};

// The whole is the fixed balls of each path plus the most that its pattern may add.
Missing MissingBalls(const RollixController& session) {
  Missing missing{int(session.GetAllBalls().size())};
  for (const Ref<PathController>& path : session.curveControllers)
    if (path->needCheckAddMoreBall()) return {};  // more would come
  for (const PathInfo& path : session.levelConfig->pathInfos) missing.all += int(path.fixedBalls.size()) + path.patternInfo.maxBall;
  return missing;
}

// Adds up unfinished targets only if they share one word. Red lacking 3 and Blue lacking 2 make 5
// balls, since both have the empty term; two different things give nothing. Finished targets still
// count in the whole.
Missing MissingThings(const RollixController& session) {
  Missing missing;
  bool isFirst = true;
  for (const auto& [style, target] : session.targetCollectDict) {
    missing.all += target.amount;
    if (target.Done()) continue;
    // The first unfinished target has no earlier word to be compared with.
    if (!std::exchange(isFirst, false) && missing.thing != NearMiss::ThingOf(style)) return {};  // too much to tell
    missing.left += target.amount - target.current;
    missing.thing = NearMiss::ThingOf(style);
  }
  return missing;
}
}  // namespace

std::string NearMiss::Words() {
  const RollixController& session = *RollixController::I;
  if (session.LoseReason == eLoseReason::None) return {};
  // Stays at zero for a goal of another kind, which then gives no words. Remaining time is rounded
  // up, so 4.2 seconds are told as 5.
  Missing missing;
  if (session.targetType == TargetType::Collect) missing = MissingThings(session);
  else if (session.targetType == TargetType::ClearAll) missing = MissingBalls(session);
  else if (session.targetType == TargetType::Boss) missing = {BaseBoss::HeartsLeft(), BaseBoss::TotalHearts()};
  else if (session.targetType == TargetType::Living)
    missing = {int(std::ceil(LevelClock::I->RemainLivingTime())), session.targetAmount};
  constexpr int NEAR = 20;
  // At most 20, and at most a third of the whole: 5 of 15 is near, 5 of 14 is not, and 21 of 100
  // is too many.
  bool isNear = missing.left > 0 && missing.left <= NEAR && missing.left * 3 <= missing.all;
  if (!isNear) return {};
  std::string count = std::to_string(missing.left);
  // A named thing has one sentence for any count. The terms below tell one from several, except
  // for seconds.
  if (!missing.thing.empty()) return Terms::Get("ThingsShort", {{"Thing", Terms::Get(missing.thing)}, {"Count", count}});
  bool isOne = missing.left == 1;
  const char* term = session.targetType == TargetType::Boss       ? (isOne ? "OneHitLeft" : "HitsLeft")
                     : session.targetType == TargetType::ClearAll ? (isOne ? "OneBallLeft" : "BallsLeft")
                     : session.targetType == TargetType::Living   ? "SecondsShort"
                                                                  : (isOne ? "OneBallShort" : "BallsShort");
  return Terms::Get(term, {{"Count", count}});
}
