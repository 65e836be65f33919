#include "gameplay/session/LevelColors.h"

#include "engine/core/Log.h"
#include "engine/render/Renderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(LevelColors)

static constexpr int MOST_REPEATS = 3;      // of a colour in the gun
static constexpr int LOADED = 2;            // balls that a gun holds
static constexpr int START_BALL_LAYER = 3;  // sorting order

static bool Contains(const std::vector<BallStyle>& list, BallStyle style) {
  return std::find(list.begin(), list.end(), style) != list.end();
}

void LevelColors::BeginBuild() {
  static_cast<ColorState&>(*this) = {};
  isBuilding = true;
  for (const PathInfo& path : Session()->levelConfig->pathInfos)
    for (const BallInfo& ball : path.ballInfos) {
      ballInfosDict.Set(ball.style, 1);
      if (IsColor(ball.style) && !Contains(levelBallStyles, ball.style)) levelBallStyles.push_back(ball.style);
    }
}

void LevelColors::EndBuild() {
  for (BallStyle style : GetLevelBallStyles()) ballInfosDict[style]--;
  isBuilding = false;
}

// While a chain rolls in, those that it will begin with.
std::vector<BallStyle> LevelColors::ColorsOnRoad() const {
  constexpr int FIRST = 12;  // balls that roll in at least
  const RollixController& session = *Session();
  std::vector<BallStyle> colors;
  for (const Ref<PathController>& path : session.curveControllers) {
    bool rollsIn = session.IsCurvePushing() || path->IsRushing();
    for (const Ref<BallController>& ball : path->ballList) {
      if (ball->distance < session.ballSize && !(rollsIn && ball->IndexOnPath < FIRST)) break;
      if (ball->IsColorBall()) colors.push_back(ball->fixedBallInfo.clearStyle);
    }
  }
  return colors;
}

// From any place that the gun can take.
std::vector<BallStyle> LevelColors::ColorsInReach() const {
  const RollixController& session = *Session();
  if (session.IsCurvePushing()) return ColorsOnRoad();
  std::vector<Vec3> places;
  for (const Ref<Object>& holder : session.gunHolders) places.push_back(holder->Position());
  if (session.levelConfig->towerMoveType == GunType::Slide && places.size() > 1) places.push_back((places[0] + places[1]) * 0.5f);
  std::vector<BallStyle> colors;
  for (Vec3 place : places)
    for (const BallController* ball : session.GetBallsInReach(place))
      if (ball->IsColorBall()) colors.push_back(ball->fixedBallInfo.clearStyle);
  return colors;
}

void LevelColors::CountBall(BallStyle style, int change) {
  int& count = ballInfosDict[style];
  count = std::max(count + change, 0);
}

int LevelColors::BallsOf(BallStyle style) const { return ballInfosDict.Get(style) - (isBuilding ? 1 : 0); }

std::vector<BallStyle> LevelColors::CandidateColors() const {
  std::vector<BallStyle> colors;
  for (const auto& [style, count] : ballInfosDict)
    if (IsColor(style) && count > 0) colors.push_back(style);
  return colors;
}

// ---- The gun's balls

BallController* LevelColors::SpawnStartBall() {
  FixedBallInfo info;
  const std::vector<TowerBallInfo>& first = Session()->levelConfig->towerBallInfos;
  if (StartBallIndex < int(first.size())) info.style = first[first.size() - 1 - size_t(StartBallIndex)].style;
  StartBallIndex++;
  // A colour that has gone from the paths is no use to the player.
  if (ballInfosDict.Get(info.style) < 1) info.style = GetRandomStartBallStyle();
  info.clearStyle = info.style;

  lastStartBallColor = info.style;
  spawnColorCount = info.clearStyle == lastColorSpawned ? spawnColorCount + 1 : 0;
  BallController* holder = BallController::Spawn(Session()->object);  // only now: it would hide what lies behind it
  holder->SetData(nullptr, info);
  holder->object->physicsLayer = LAYER_SHOOTING_BALL;
  holder->SetMaskInteraction(eMaskInteraction::None);
  holder->ball->SetFrontFrame();
  holder->SetLayer(START_BALL_LAYER);
  lastColorSpawned = info.clearStyle;
  return holder;
}

BallStyle LevelColors::GetRandomStartBallStyle() {
  const RollixController& session = *Session();
  std::vector<BallStyle> colors = CandidateColors();
  if (colors.empty()) {
    colors = GetAllActiveColors();
    if (colors.empty()) colors = levelBallStyles;
    if (colors.empty() && !session.IsEnd()) return lastStartBallColor;
    if (colors.empty()) colors = GetNormalColors();
    return CoreGameRandom::CRandomItem(colors);
  }
  CoreGameRandom::CShuffle(colors);
  if (spawnColorCount >= MOST_REPEATS && colors.size() > 1) std::erase(colors, lastColorSpawned);
  if (session.levelMode == LevelMode::Pvp || !session.BaseGun) return colors[0];
  // One of the gun's two balls is always of use, best for what the level wants. The other one's colour can at least be seen.
  auto firstOf = [&](const std::vector<BallStyle>& wanted) {
    return std::ranges::find_if(colors, [&](BallStyle color) { return Contains(wanted, color); });
  };
  if (std::vector<BallStyle> inReach = ColorsInReach(); !session.BaseGun->IsLoadedWith(inReach)) {
    std::ranges::stable_partition(colors, [&](BallStyle color) { return session.IsCollectDictHasTarget(color); });
    if (auto useful = firstOf(inReach); useful != colors.end()) return *useful;
  }
  auto seen = firstOf(ColorsOnRoad());
  return seen == colors.end() ? colors[0] : *seen;
}

BallStyle LevelColors::GetRandomNextBallStyle() {
  lastColorSpawned = GetRandomStartBallStyle();
  spawnColorCount = 0;
  return lastColorSpawned;
}

// In a match any colour of the chains will do. What a designer has chosen stays, and need not fit before the first shot.
ShotColors LevelColors::GetShotColors() const {
  int chosen = int(Session()->levelConfig->towerBallInfos.size());
  bool isMatch = Session()->levelMode == LevelMode::Pvp, isFirst = StartBallIndex <= LOADED && chosen > 0;
  ShotColors colors;
  colors.onRoad = isMatch || StartBallIndex - LOADED < chosen ? CandidateColors() : ColorsOnRoad();
  if (!isMatch && !isFirst) colors.inReach = ColorsInReach();
  for (std::vector<BallStyle>* list : {&colors.inReach, &colors.onRoad})
    std::erase_if(*list, [this](BallStyle color) { return ballInfosDict.Get(color) < 1; });
  return colors;
}

// ---- Special balls

BallStyle LevelColors::GetRandomColorBallStyle(BallStyle ignore) {
  std::vector<BallStyle> colors = CandidateColors();
  if (!colors.empty()) {
    CoreGameRandom::CShuffle(colors);
    return colors[0] == ignore && colors.size() > 1 ? colors[1] : colors[0];
  }
  if (const auto& level = Session()->levelConfig; level && !level->pathInfos.empty())
    for (const BallInfo& info : level->pathInfos[0].ballInfos)
      if (IsColor(info.style)) colors.push_back(info.style);
  if (!colors.empty()) return CoreGameRandom::CRandomItem(colors);
  Log::Error("Something went wrong");
  return BallStyle::Orange;
}

// ---- What is there

std::vector<BallStyle> LevelColors::GetAllActiveColors() const {
  std::vector<BallStyle> colors;
  for (const Ref<PathController>& path : Session()->curveControllers)
    for (const BallController* ball : path->ballList) {
      bool counts = ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
      if (counts && ball->ActiveInTree()) colors.push_back(ball->fixedBallInfo.clearStyle);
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
