// ChainBalls.cpp: picks balls from the chains by what they are and where they are.
#include "level/chain/ChainBalls.h"

#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"

namespace {
// Builds flat lists of balls by walking each path's chain from its front ball to its last. Most
// getters only hand a test to one shared walk; the lists of style changes and of runs walk by
// themselves, because there a ball is judged by the one taken before it. Nothing here changes a
// ball or a path.
constexpr float OUT_OF_START = 0.5f;  // Balls farther along have come out of the start.

template <class Test>
std::vector<BallController*> BallsThat(const std::vector<Ref<PathController>>& paths, Test test) {
  std::vector<BallController*> balls;
  for (const Ref<PathController>& path : paths)
    for (const Ref<BallController>& ball : path->ballList)
      if (test(ball.Get())) balls.push_back(ball);
  return balls;
}
}  // namespace

std::vector<BallController*> ChainBalls::GetAllBalls() const {
  return BallsThat(curveControllers, [](const BallController*) { return true; });
}

// The limit itself doesn't count: a ball at exactly 0.5 is left out here, though
// GetConnectBallsList takes it.
std::vector<BallController*> ChainBalls::GetAllShowingBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) { return ball->distance > OUT_OF_START; });
}

std::vector<BallController*> ChainBalls::GetColorBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) {
    return ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
  });
}

std::vector<BallController*> ChainBalls::GetNormalBalls() const {
  return BallsThat(curveControllers, [](const BallController* ball) { return ball->IsNormalBall(); });
}

std::vector<BallController*> ChainBalls::GetListBallForProp() const {
  // Less than OUT_OF_START, so a ball at 0.4 can be picked here while GetAllShowingBalls still
  // leaves it out.
  constexpr float FAR_ENOUGH = 0.3f;
  return BallsThat(curveControllers, [](const BallController* ball) {
    return ball->IsNormalBall() && ball->propType == ExtraPropType::None && ball->distance > FAR_ENOUGH;
  });
}

// Bosses aim at these places. Below a portal, a gate or a roof an attack would be lost.
std::vector<Vec3> ChainBalls::GetAllActiveBallPositions() const {
  std::vector<Vec3> places;
  for (const BallController* ball : GetAllBalls())
    if (ball->ActiveInTree() && !ball->IsHidden()) places.push_back(ball->object->Position());
  return places;
}

std::vector<BallController*> ChainBalls::GetDifferenceListOnPath(const PathController* path) const {
  std::vector<BallController*> list;
  if (path->ballList.empty()) return list;
  BallController* before = path->BallAt(0);
  // The front ball is listed wherever it is, even if it hasn't come out of the start.
  list.push_back(before);
  for (const Ref<BallController>& ball : path->ballList) {
    if (ball->distance <= OUT_OF_START) continue;
    // Out of the start, styles A A B B A give the balls 0, 2 and 4. This compares `style`, not the
    // `clearStyle` by which GetConnectBallsList forms its runs.
    if (ball->fixedBallInfo.style != before->fixedBallInfo.style) list.push_back(ball);
    before = ball;
  }
  return list;
}

std::vector<BallController*> ChainBalls::GetAllDifferenceList() const {
  std::vector<BallController*> all;
  for (const Ref<PathController>& path : curveControllers)
    for (BallController* ball : GetDifferenceListOnPath(path)) all.push_back(ball);
  return all;
}

std::vector<std::vector<BallController*>> ChainBalls::GetConnectBallsList(float min, bool includeHiddenBall,
                                                                          bool checkNormalBallOnly) const {
  const auto isWanted = [=](const BallController* ball) {
    const BallStyle style = ball->fixedBallInfo.style;
    const bool isOut = ball->distance >= OUT_OF_START;
    const bool isPlain = IsColor(style) || style == BallStyle::Sprite;
    return (isOut || includeHiddenBall) && (isPlain || !checkNormalBallOnly);
  };
  std::vector<std::vector<BallController*>> runs;
  for (const Ref<PathController>& path : curveControllers) {
    // Each path opens a run of its own, so balls of two paths never share one. It stays empty if
    // the path has no wanted ball.
    runs.emplace_back();
    const BallController* before = nullptr;
    for (const Ref<BallController>& ball : path->ballList) {
      if (!isWanted(ball)) continue;
      // This looks at the ball taken before, so the first one at `min` or less still gets in. With
      // `min` 5 and balls at 7, 6, 5 and 4, the ball at 5 is the last.
      if (before && before->distance <= min) break;
      // Unwanted balls never become `before`, so IsNear compares the two nearest wanted ones. A
      // ball with `destroyBy` set can end a run, but the next ball begins a new one.
      const bool continuesRun = !before || (before->fixedBallInfo.clearStyle == ball->fixedBallInfo.clearStyle &&
                                            path->IsNear(before, ball) && !before->destroyBy);
      if (!continuesRun) runs.emplace_back();
      runs.back().push_back(ball);
      before = ball;
    }
  }
  return runs;
}
