#include "gameplay/session/LevelColors.h"

#include "engine/core/Log.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(LevelColors)

namespace {
constexpr int MOST_REPEATS = 3;      // of a colour in the gun
constexpr int START_BALL_LAYER = 3;  // sorting order

bool Contains(const std::vector<BallStyle>& list, BallStyle style) { return std::ranges::count(list, style) > 0; }

// ---- What a gun sees, and what it can hit

bool IsRival(const BaseGun* gun) { return gun && gun == Session()->OpponentGun.Get(); }
bool IsOnItsChain(const BaseGun* gun, const BallController* ball) { return ball->PathController->isBotPath == IsRival(gun); }

std::vector<BallController*> BallsOnRoad(const BaseGun* gun) {
  std::vector<BallController*> balls = Session()->GetAllBalls();
  std::erase_if(balls, [gun](const BallController* ball) {
    return !IsOnItsChain(gun, ball) || (ball->distance < Session()->ballSize && !ball->PathController->RollsIn(ball));
  });
  return balls;
}

// From any place that it can take, and what is just rolling in.
std::vector<BallController*> BallsInReach(const BaseGun* gun) {
  const RollixController& session = *Session();
  std::vector<Vec3> places;
  for (const Ref<Object>& holder : session.gunHolders) places.push_back(holder->Position());
  if (session.levelConfig->towerMoveType == GunType::Slide && places.size() > 1) places.push_back((places[0] + places[1]) * 0.5f);
  if (session.IsPvp()) places = {gun->object->Position()};
  std::vector<BallController*> balls = BallsOnRoad(gun);
  std::erase_if(balls, [](const BallController* ball) { return !ball->PathController->RollsIn(ball); });
  for (Vec3 place : places)
    for (BallController* ball : session.GetBallsInReach(place))
      if (IsOnItsChain(gun, ball)) balls.push_back(ball);
  return balls;
}

// The run that a shot on its way will join.
std::vector<BallController*> GetRunAhead(const BallController* shot) {
  constexpr float FAR = 100;
  CastHit hit = Session()->FirstHit(shot->object->Position(), shot->MoveDirect, FAR);
  BallController* met = hit ? hit.Get<BallController>() : nullptr;
  if (!met) return {};
  const PathController* path = met->PathController;
  BallController* beside = path->BallAt(met->IndexOnPath + (Dot(Vec2(met->MoveDirect), hit.normal) < 0 ? 1 : -1));
  for (BallController* ball : {met, beside})
    if (ball && ball->fixedBallInfo.clearStyle == shot->fixedBallInfo.clearStyle && path->IsNear(ball, met))
      return path->GetMatchList(ball);
  return {};
}

// What the shot will burst: a run, and those that close up behind it, one after another.
std::vector<BallController*> GetBurstAhead(const BallController* shot) {
  std::vector<BallController*> gone = GetRunAhead(shot);
  if (gone.size() + 1 < PathController::MATCH) return {};
  while (true) {
    auto [first, last] = std::ranges::minmax(gone, {}, &BallController::IndexOnPath);
    const PathController* path = first->PathController;
    BallController *before = path->BallAt(first->IndexOnPath - 1), *behind = path->BallAt(last->IndexOnPath + 1);
    if (!before || !behind || before->fixedBallInfo.clearStyle != behind->fixedBallInfo.clearStyle) return gone;
    std::vector<BallController*> run = path->GetMatchList(before), rest = path->GetMatchList(behind);
    if (run.empty() || rest.empty() || run.size() + rest.size() < PathController::MATCH) return gone;
    for (const auto& part : {run, rest}) gone.insert(gone.end(), part.begin(), part.end());
  }
}

// What bursts already, or as soon as a shot has landed, is gone before the next one.
void LeaveOutWhatBursts(std::vector<BallController*>& balls) {
  std::vector<BallController*> gone;
  for (const Ref<BallController>& shot : BallController::InFlight())
    for (BallController* ball : GetBurstAhead(shot)) gone.push_back(ball);
  std::erase_if(balls, [&gone](BallController* ball) {
    return !ball->PathController->GetBurst(ball).empty() || std::ranges::count(gone, ball) > 0;
  });
}
}  // namespace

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

void LevelColors::CountBall(BallStyle style, int change) {
  int& count = ballInfosDict[style];
  count = std::max(count + change, 0);
}

int LevelColors::BallsOf(BallStyle style) const { return ballInfosDict.Get(style) - (isBuilding ? 1 : 0); }

bool LevelColors::IsThere(BallStyle color, const BaseGun* gun) const {
  if (ballInfosDict.Get(color) < 1) return false;
  if (!gun || !Session()->IsPvp()) return true;
  auto isOfColor = [color](const Ref<BallController>& ball) {
    return ball->ball->colorBall && ball->fixedBallInfo.clearStyle == color;
  };
  return std::ranges::any_of(Session()->curveControllers, [&](const Ref<PathController>& path) {
    return path->isBotPath == IsRival(gun) && std::ranges::any_of(path->ballList, isOfColor);
  });
}

bool LevelColors::IsGone(BallStyle color, const BaseGun* gun) const {
  auto isThere = [&](const auto& each) { return IsColor(each.first) && IsThere(each.first, gun); };
  return !IsThere(color, gun) && std::ranges::any_of(ballInfosDict, isThere);
}

std::vector<BallStyle> LevelColors::CandidateColors(const BaseGun* gun) const {
  std::vector<BallStyle> colors;
  for (const auto& [style, count] : ballInfosDict)
    if (IsColor(style) && IsThere(style, gun)) colors.push_back(style);
  return colors;
}

// ---- The gun's balls

BallController* LevelColors::SpawnStartBall(const BaseGun* gun) {
  FixedBallInfo info;
  const std::vector<TowerBallInfo>& first = Session()->levelConfig->towerBallInfos;
  if (StartBallIndex < int(first.size())) info.style = first[first.size() - 1 - size_t(StartBallIndex)].style;
  StartBallIndex++;
  // A colour that has gone from the paths is no use to the player.
  if (!IsThere(info.style, gun)) info.style = GetRandomStartBallStyle(gun);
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

BallStyle LevelColors::GetRandomStartBallStyle(const BaseGun* gun) {
  const RollixController& session = *Session();
  std::vector<BallStyle> colors = CandidateColors(gun);
  if (colors.empty()) {
    colors = GetAllActiveColors();
    if (colors.empty()) colors = levelBallStyles;
    if (colors.empty() && !session.IsEnd()) return lastStartBallColor;
    if (colors.empty()) colors = GetNormalColors();
    return CoreGameRandom::CRandomItem(colors);
  }
  CoreGameRandom::CShuffle(colors);
  if (spawnColorCount >= MOST_REPEATS && colors.size() > 1) std::erase(colors, lastColorSpawned);
  if (!gun) return colors[0];
  // Two balls of one colour are of little use when the next wave begins with others.
  std::ranges::stable_partition(colors, [gun](BallStyle color) { return !gun->IsLoadedWith({color}); });
  // One of the gun's two balls can burst something, best what the level wants. The other one's colour can at least be seen.
  if (std::vector<BallStyle> runs = GetRunsInReach(gun); !gun->IsLoadedWith(runs)) {
    std::ranges::stable_partition(colors, [&](BallStyle color) { return session.IsCollectDictHasTarget(color, IsRival(gun)); });
    auto useful = std::ranges::find_if(colors, [&](BallStyle color) { return Contains(runs, color); });
    if (useful != colors.end()) return *useful;
  }
  std::vector<BallController*> balls = BallsOnRoad(gun);
  LeaveOutWhatBursts(balls);
  auto isSeen = [&](BallStyle color) {
    return std::ranges::any_of(
        balls, [color](const BallController* ball) { return ball->IsColorBall() && ball->fixedBallInfo.clearStyle == color; });
  };
  auto seen = std::ranges::find_if(colors, isSeen);
  return seen == colors.end() ? colors[0] : *seen;
}

std::vector<BallStyle> LevelColors::GetRunsInReach(const BaseGun* gun) const {
  std::vector<BallController*> balls = BallsInReach(gun);
  LeaveOutWhatBursts(balls);
  std::vector<BallStyle> colors;
  for (const BallController* ball : balls)
    if (ball->PathController->IsInRun(ball)) colors.push_back(ball->fixedBallInfo.clearStyle);
  // A shot makes two of a single ball, and its player counts on the third.
  for (const Ref<BallController>& shot : BallController::InFlight())
    if (std::vector<BallController*> run = GetRunAhead(shot); run.size() == 1 && IsOnItsChain(gun, run[0]))
      colors.push_back(shot->fixedBallInfo.clearStyle);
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
