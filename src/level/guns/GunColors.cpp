// GunColors.cpp: chooses a color that helps the player, and makes a ball of it.
#include "level/guns/GunColors.h"

#include "engine/render/Renderer.h"
#include "level/balls/BaseBall.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/guns/GunSight.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(GunColors)

void GunColors::BeginLevel() {
  lastStartBallColor = {};
  lastColorSpawned = NO_BALL;
  spawnColorCount = StartBallIndex = 0;
}

bool GunColors::IsGone(BallStyle color, const BaseGun* gun) const {
  return !LevelColors::I->IsThere(color, gun) && !LevelColors::I->CandidateColors(gun).empty();
}

// The level's record may name the first balls. All others are chosen by chance.
BallStyle GunColors::ChooseStartBall(const BaseGun* gun) {
  const std::vector<TowerBallInfo>& first = Session()->levelConfig->towerBallInfos;
  const int entry = int(first.size()) - 1 - StartBallIndex;  // The last one comes first.
  StartBallIndex++;
  const BallStyle wanted = entry >= 0 ? first[size_t(entry)].style : NO_BALL;
  // A color that has gone from the paths is of no use to the player.
  return LevelColors::I->IsThere(wanted, gun) ? wanted : GetRandomStartBallStyle(gun);
}

BallController* GunColors::SpawnStartBall(const BaseGun* gun) {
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

BallStyle GunColors::GetRandomStartBallStyle(const BaseGun* gun) {
  std::vector<BallStyle> colors = LevelColors::I->CandidateColors(gun);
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
    const auto useful = std::ranges::find_if(colors, [&](BallStyle color) { return std::ranges::count(runs, color) > 0; });
    if (useful != colors.end()) return *useful;
  }
  return ChooseSeenColor(colors, gun);
}

// The first of these colors that the gun sees. If it sees none of them, the first one.
BallStyle GunColors::ChooseSeenColor(const std::vector<BallStyle>& colors, const BaseGun* gun) const {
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
BallStyle GunColors::GetColorOfClearedLevel() const {
  const LevelColors& level = *LevelColors::I;
  std::vector<BallStyle> colors = level.GetAllActiveColors();
  if (colors.empty()) colors = level.ColorsOfRecord();
  if (colors.empty() && !Session()->IsEnd()) return lastStartBallColor;
  if (colors.empty()) colors = level.GetNormalColors();
  return CoreGameRandom::CRandomItem(colors);
}

std::vector<BallStyle> GunColors::GetRunsInReach(const BaseGun* gun) const {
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
