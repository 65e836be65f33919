// LevelColors.cpp: counts the colors of a level, and chooses one for balls of the chains.
#include "level/balls/LevelColors.h"

#include "engine/core/Log.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/guns/GunSight.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

// Keeps a tally of balls for each style and answers from it which colors a chain or a gun may get.
// BeginBuild has to come before the counting, because it clears the tally and sets it up from the
// level's record; CountBall moves it from then on. CandidateColors runs over the tally's keys and
// asks IsThere about each color, and GetRandomColorBallStyle draws from that result.
FIELDS_OF(LevelColors)

static bool Contains(const std::vector<BallStyle>& colors, BallStyle color) { return std::ranges::count(colors, color) > 0; }

// ---- The tally

TrueWhile LevelColors::BeginBuild() {
  ballInfosDict.Clear();
  levelBallStyles.clear();
  for (BallStyle style : GetLevelBallStyles()) {
    // The zeros matter: CandidateColors sees only styles that have a key, and during the build it
    // must find colors of which no ball is counted yet.
    ballInfosDict.Set(style, 0);
    if (IsColor(style)) levelBallStyles.push_back(style);
  }
  return TrueWhile(isBuilding);
}

void LevelColors::CountBall(BallStyle style, int change) {
  int& count = ballInfosDict[style];
  // The count stops at zero: 0 with a change of -1 stays 0.
  count = std::max(count + change, 0);
}

bool LevelColors::IsThere(BallStyle color, const BaseGun* gun) const {
  if (isBuilding && Contains(levelBallStyles, color)) return true;
  if (BallsOf(color) < 1) return false;
  // The tally doesn't tell the sides apart, so for a gun in a match the chains of its side are
  // searched below.
  if (!gun || !Session()->IsPvp()) return true;
  const auto isOfColor = [color](const Ref<BallController>& ball) {
    return ball->ball->colorBall && ball->fixedBallInfo.clearStyle == color;
  };
  return std::ranges::any_of(Session()->curveControllers, [&](const Ref<PathController>& path) {
    return path->isBotPath == GunSight::IsOpponent(gun) && std::ranges::any_of(path->ballList, isOfColor);
  });
}

std::vector<BallStyle> LevelColors::CandidateColors(const BaseGun* gun) const {
  std::vector<BallStyle> colors;
  for (const auto& [style, count] : ballInfosDict)
    if (IsColor(style) && IsThere(style, gun)) colors.push_back(style);
  return colors;
}

// ---- Balls of a chain, and powers

BallStyle LevelColors::GetRandomColorBallStyle(BallStyle ignore) {
  std::vector<BallStyle> colors = CandidateColors();
  if (!colors.empty()) {
    CoreGameRandom::CShuffle(colors);
    // If the shuffle puts the ignored color first, the second one is taken. With Red ignored, Red
    // and Blue give Blue, but Red alone still gives Red.
    return colors[0] == ignore && colors.size() > 1 ? colors[1] : colors[0];
  }
  // No color is on the paths now, so one of the first path's record is taken.
  const std::shared_ptr<LevelConfig>& level = Session()->levelConfig;
  if (level && !level->pathInfos.empty())
    for (const BallInfo& info : level->pathInfos[0].ballInfos)
      if (IsColor(info.style)) colors.push_back(info.style);
  // Repeats are kept, so a color that three entries of the path name is in this list three times.
  if (!colors.empty()) return CoreGameRandom::CRandomItem(colors);
  Log::Error("Something went wrong: no path of this level names a color");
  return BallStyle::Orange;
}

// ---- What is there

std::vector<BallStyle> LevelColors::GetAllActiveColors() const {
  std::vector<BallStyle> colors;
  for (const Ref<PathController>& path : Session()->curveControllers)
    for (const BallController* ball : path->ballList) {
      // Diamonds get in by their style, and add their clearStyle like the others.
      const bool hasColor = ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
      if (hasColor && ball->ActiveInTree()) colors.push_back(ball->fixedBallInfo.clearStyle);
    }
  return colors;
}

std::vector<BallStyle> LevelColors::GetNormalColors() const {
  return {BallStyle::Orange, BallStyle::Yellow, BallStyle::Blue, BallStyle::Red, BallStyle::Green, BallStyle::Purple};
}

std::vector<BallStyle> LevelColors::GetLevelBallStyles() const {
  std::vector<BallStyle> styles;
  for (const PathInfo& path : Session()->levelConfig->pathInfos)
    for (const BallInfo& info : path.ballInfos)
      if (!Contains(styles, info.style)) styles.push_back(info.style);
  return styles;
}
