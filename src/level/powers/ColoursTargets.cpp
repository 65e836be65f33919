// ColoursTargets.cpp: chooses a color, and the balls that have it.
#include "level/powers/ColoursTargets.h"

#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/session/RollixController.h"

namespace {
using Balls = std::vector<BallController*>;

BallStyle ColorOf(const BallController* ball) { return ball->fixedBallInfo.clearStyle; }

template <class Condition>
Balls ShowingBallsThat(Condition condition) {
  Balls balls = Session()->GetAllShowingBalls();
  std::erase_if(balls, [&](const BallController* ball) { return !condition(ball); });
  return balls;
}

// One group for each color, in the order in which the colors are met along the paths.
std::vector<Balls> GroupByColor(const Balls& balls) {
  Map<BallStyle, Balls> groupOf;
  for (BallController* ball : balls) groupOf[ColorOf(ball)].push_back(ball);
  std::vector<Balls> groups;
  for (auto& [color, group] : groupOf) groups.push_back(std::move(group));
  return groups;
}

// Which color is taken if several are equally frequent. Each use of LargestColorGroup has its own rule, and recorded games
// repeat only as long as it stays.
enum class eAmongEqual { FirstOnPaths, LastOnPaths, LowestNumber };

// The balls of the most frequent color; none if there are no balls.
Balls LargestColorGroup(const Balls& balls, eAmongEqual choice) {
  std::vector<Balls> groups = GroupByColor(balls);
  if (groups.empty()) return {};
  if (choice == eAmongEqual::LastOnPaths) std::ranges::reverse(groups);
  if (choice == eAmongEqual::LowestNumber) std::ranges::sort(groups, {}, [](const Balls& group) { return ColorOf(group.front()); });
  const auto sizeOf = [](const Balls& group) { return group.size(); };
  return *std::ranges::max_element(groups, {}, sizeOf);  // The first of the largest.
}

bool IsOnPaths(BallStyle color) {
  const Balls sameColor = ShowingBallsThat(
      [color](const BallController* ball) { return ball->IsColorBall() && ColorOf(ball) == color; });
  return LevelColors::I->ballInfosDict.Contains(color) && !sameColor.empty();
}
}  // namespace

BallStyle ColoursTargets::ChooseColor(BallStyle hitBy) {
  BallStyle color = hitBy;
  if (hitBy == BallStyle::Bomb) {
    const Balls uncovered = ShowingBallsThat([](const BallController* ball) { return ball->IsNormalBall(); });
    const Balls group = LargestColorGroup(uncovered, eAmongEqual::LastOnPaths);
    if (!group.empty()) color = ColorOf(group.front());
  } else if (!IsOnPaths(hitBy)) {
    color = LevelColors::I->GetRandomColorBallStyle(hitBy);
  }
  if (IsColor(color)) return color;

  const Balls plain = ShowingBallsThat([](const BallController* ball) { return ball->IsColorBall() && IsColor(ColorOf(ball)); });
  const Balls group = LargestColorGroup(plain, eAmongEqual::LowestNumber);
  constexpr BallStyle FIRST_COLOR{0};
  return group.empty() ? FIRST_COLOR : ColorOf(group.front());
}

void ColoursTargets::TakeColor(BallStyle color) {
  // All balls in sight are remembered, since one of them may take this color while the orb shoots.
  const Balls inSight = Session()->GetAllShowingBalls();
  balls.assign(inSight.begin(), inSight.end());
  targetStyle = color;
}

void ColoursTargets::TakeMostFrequent() {
  const Balls free = ShowingBallsThat(
      [](const BallController* ball) { return IsColor(ball->fixedBallInfo.style) && !ball->destroyBy; });
  const Balls chosen = LargestColorGroup(free, eAmongEqual::FirstOnPaths);
  balls.assign(chosen.begin(), chosen.end());
  targetStyle.reset();
}

std::vector<BallTarget> ColoursTargets::Now() const {
  std::vector<BallTarget> now;
  for (const BallTarget& remembered : balls) {
    BallController* ball = remembered.Ball();
    if (!ball) continue;
    const bool canBeTaken = ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
    const bool isWanted = !targetStyle || (canBeTaken && ColorOf(ball) == *targetStyle);
    if (isWanted) now.push_back(remembered);
  }
  return now;
}
