// LevelColors.cpp: counts the colors of a level, and chooses one for each ball that needs it.
#include "gameplay/session/LevelColors.h"

#include "engine/core/Log.h"
#include "engine/render/Renderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GunSight.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(LevelColors)

static bool Contains(const std::vector<BallStyle>& colors, BallStyle color) { return std::ranges::count(colors, color) > 0; }

// ---- The tally

void LevelColors::BeginBuild() {
  isBuilding = true;
  ballInfosDict.Clear();
  levelBallStyles.clear();
  lastStartBallColor = {};
  lastColorSpawned = NO_BALL;
  spawnColorCount = StartBallIndex = 0;
  for (BallStyle style : GetLevelBallStyles()) {
    ballInfosDict.Set(style, 0);
    if (IsColor(style)) levelBallStyles.push_back(style);
  }
}

void LevelColors::CountBall(BallStyle style, int change) {
  int& count = ballInfosDict[style];
  count = std::max(count + change, 0);
}

bool LevelColors::IsThere(BallStyle color, const BaseGun* gun) const {
  if (isBuilding && Contains(levelBallStyles, color)) return true;
  if (BallsOf(color) < 1) return false;
  if (!gun || !Session()->IsPvp()) return true;
  const auto isOfColor = [color](const Ref<BallController>& ball) {
    return ball->ball->colorBall && ball->fixedBallInfo.clearStyle == color;
  };
  return std::ranges::any_of(Session()->curveControllers, [&](const Ref<PathController>& path) {
    return path->isBotPath == GunSight::IsOpponent(gun) && std::ranges::any_of(path->ballList, isOfColor);
  });
}

bool LevelColors::IsGone(BallStyle color, const BaseGun* gun) const {
  return !IsThere(color, gun) && !CandidateColors(gun).empty();
}

std::vector<BallStyle> LevelColors::CandidateColors(const BaseGun* gun) const {
  std::vector<BallStyle> colors;
  for (const auto& [style, count] : ballInfosDict)
    if (IsColor(style) && IsThere(style, gun)) colors.push_back(style);
  return colors;
}

// ---- The gun's balls

// The level's record may name the first balls. All others are chosen by chance.
BallStyle LevelColors::ChooseStartBall(const BaseGun* gun) {
  const std::vector<TowerBallInfo>& first = Session()->levelConfig->towerBallInfos;
  const int entry = int(first.size()) - 1 - StartBallIndex;  // The last one comes first.
  StartBallIndex++;
  const BallStyle wanted = entry >= 0 ? first[size_t(entry)].style : NO_BALL;
  // A color that has gone from the paths is of no use to the player.
  return IsThere(wanted, gun) ? wanted : GetRandomStartBallStyle(gun);
}

BallController* LevelColors::SpawnStartBall(const BaseGun* gun) {
  constexpr int START_BALL_LAYER = 3;
  FixedBallInfo info;
  info.style = info.clearStyle = ChooseStartBall(gun);
  spawnColorCount = info.style == lastColorSpawned ? spawnColorCount + 1 : 0;
  lastStartBallColor = lastColorSpawned = info.style;
  // The ball is made only when its color is chosen, or it would be in the way of the rays that look for balls.
  BallController* holder = BallController::Spawn(Session()->object);
  holder->SetData(nullptr, info);
  holder->object->physicsLayer = LAYER_SHOOTING_BALL;
  holder->SetMaskInteraction(eMaskInteraction::None);
  holder->ball->SetFrontFrame();
  holder->SetLayer(START_BALL_LAYER);
  return holder;
}

// Moves the colors that pass this test to the front. Otherwise the order stays.
template <class Test>
static void PutFirst(std::vector<BallStyle>& colors, Test test) {
  std::ranges::stable_partition(colors, test);
}

BallStyle LevelColors::GetRandomStartBallStyle(const BaseGun* gun) {
  std::vector<BallStyle> colors = CandidateColors(gun);
  if (colors.empty()) return GetColorOfClearedLevel();
  CoreGameRandom::CShuffle(colors);
  constexpr int MOST_REPEATS = 3;
  if (spawnColorCount >= MOST_REPEATS && colors.size() > 1) std::erase(colors, lastColorSpawned);
  if (!gun) return colors[0];
  // Two balls of one color are of little use if the next balls that roll in have others. So colors that the gun lacks come
  // first.
  PutFirst(colors, [gun](BallStyle color) { return !gun->IsLoadedWith({color}); });

  // One of the gun's two balls should be able to burst something. If the other one can't, this one shall, and best a target.
  const std::vector<BallStyle> runs = GetRunsInReach(gun);
  if (!gun->IsLoadedWith(runs)) {
    const CollectGoal& goal = Session()->CollectGoalOf(GunSight::IsOpponent(gun));
    PutFirst(colors, [&goal](BallStyle color) { return goal.Wants(color); });
    const auto useful = std::ranges::find_if(colors, [&](BallStyle color) { return Contains(runs, color); });
    if (useful != colors.end()) return *useful;
  }
  return ChooseSeenColor(colors, gun);
}

// The first of these colors that the gun sees. If it sees none of them, the first one.
BallStyle LevelColors::ChooseSeenColor(const std::vector<BallStyle>& colors, const BaseGun* gun) const {
  std::vector<BallController*> balls = GunSight::GetBallsInSight(gun);
  GunSight::LeaveOutWhatBursts(balls);
  for (BallStyle color : colors) {
    const auto isOfColor = [color](const BallController* ball) {
      return ball->IsColorBall() && ball->fixedBallInfo.clearStyle == color;
    };
    if (std::ranges::any_of(balls, isOfColor)) return color;
  }
  return colors[0];
}

// No ball counts for the tally any more, but the gun still needs a color.
BallStyle LevelColors::GetColorOfClearedLevel() const {
  std::vector<BallStyle> colors = GetAllActiveColors();
  if (colors.empty()) colors = levelBallStyles;
  if (colors.empty() && !Session()->IsEnd()) return lastStartBallColor;
  if (colors.empty()) colors = GetNormalColors();
  return CoreGameRandom::CRandomItem(colors);
}

std::vector<BallStyle> LevelColors::GetRunsInReach(const BaseGun* gun) const {
  std::vector<BallController*> balls = GunSight::GetBallsInReach(gun);
  GunSight::LeaveOutWhatBursts(balls);
  std::vector<BallStyle> colors;
  for (const BallController* ball : balls)
    if (ball->PathController->IsInRun(ball)) colors.push_back(ball->fixedBallInfo.clearStyle);
  // A shot that flies at a single ball of its color makes two of it. The player counts on the third one.
  for (const Ref<BallController>& shot : BallController::InFlight()) {
    const std::vector<BallController*> run = GunSight::GetRunAhead(shot);
    if (run.size() == 1 && GunSight::IsOnItsSide(gun, run[0])) colors.push_back(shot->fixedBallInfo.clearStyle);
  }
  return colors;
}

// ---- Balls of a chain, and powers

BallStyle LevelColors::GetRandomColorBallStyle(BallStyle ignore) {
  std::vector<BallStyle> colors = CandidateColors();
  if (!colors.empty()) {
    CoreGameRandom::CShuffle(colors);
    return colors[0] == ignore && colors.size() > 1 ? colors[1] : colors[0];
  }
  // No color is on the paths now, so one of the first path's record is taken.
  const std::shared_ptr<LevelConfig>& level = Session()->levelConfig;
  if (level && !level->pathInfos.empty())
    for (const BallInfo& info : level->pathInfos[0].ballInfos)
      if (IsColor(info.style)) colors.push_back(info.style);
  if (!colors.empty()) return CoreGameRandom::CRandomItem(colors);
  Log::Error("Something went wrong: no path of this level names a color");
  return BallStyle::Orange;
}

// ---- What is there

std::vector<BallStyle> LevelColors::GetAllActiveColors() const {
  std::vector<BallStyle> colors;
  for (const Ref<PathController>& path : Session()->curveControllers)
    for (const BallController* ball : path->ballList) {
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
