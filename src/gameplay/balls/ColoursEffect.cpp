// ColoursEffect.cpp: the orb of a colours ball chooses a color, shoots at all balls of that color, and destroys them.
#include "gameplay/balls/ColoursEffect.h"

#include "engine/animation/Tween.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(EffectColoursBall_Shoot, Optional(headFx))
FIELDS_OF(EffectColoursBall_Rotate, shoot, Optional(explosive), startScale, endScale, delayShoot, shootInterval, shootMoveTime,
          delayExplosive, comboActiveInterval, hitScale, hitScaleTime, hitScaleEase)

namespace {
using Balls = std::vector<BallController*>;

bool IsConvertingPower(BallStyle style) { return style == BallStyle::Thunder || style == BallStyle::GainRocket; }
BallStyle ColorOf(const BallController* ball) { return ball->fixedBallInfo.clearStyle; }
bool IsOnPath(const BallController* ball) { return ball->ActiveInTree() && ball->IndexOnPath >= 0; }
bool CanBeStruckByColor(const BallController* ball) {
  return ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds;
}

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
bool IsSmaller(const Balls& a, const Balls& b) { return a.size() < b.size(); }

// The balls that a thunder or rocket ball may convert: those of the most frequent color. Of two equally frequent colors the one that
// is met first is taken.
Balls GetBallsToConvert() {
  const std::vector<Balls> groups = GroupByColor(
      ShowingBallsThat([](const BallController* ball) { return IsColor(ball->fixedBallInfo.style) && !ball->destroyBy; }));
  const auto largest = std::ranges::max_element(groups, IsSmaller);
  return largest == groups.end() ? Balls() : *largest;
}

// Used when a bomb has hit the colours ball: the most frequent color of balls without a cover. Of two equally frequent colors the one
// that is met last is taken. Without any such ball the answer is `otherwise`.
BallStyle GetMostFrequentUncoveredColor(BallStyle otherwise) {
  std::vector<Balls> groups = GroupByColor(ShowingBallsThat([](const BallController* ball) { return ball->IsNormalBall(); }));
  if (groups.empty()) return otherwise;
  std::ranges::stable_sort(groups, IsSmaller);
  return ColorOf(groups.back().front());
}

// The plain color that most balls have. Of two equally frequent colors the one with the lower number is taken.
BallStyle GetMostFrequentColor() {
  int counts[COLOR_COUNT] = {};
  for (const BallController* ball : ShowingBallsThat([](const BallController* each) { return each->IsColorBall(); }))
    if (IsColor(ColorOf(ball))) counts[size_t(ColorOf(ball))]++;
  return BallStyle(std::ranges::max_element(counts) - std::begin(counts));
}
}  // namespace

// ---- EffectColoursBall_Shoot

void EffectColoursBall_Shoot::SetData(BallController* target, Vec3 startPos, float moveDuration, Action<> OnCompleted) {
  if (headFx) headFx->SetActive(false);
  onCompleted = OnCompleted;
  targetBall = target;
  object->SetPosition(startPos);
  Tweens::Move(object, target->object->Position(), moveDuration).OnComplete(Do(this, [this] {
    if (headFx) headFx->SetActive(true);
    Complete();
  }));
}

void EffectColoursBall_Shoot::Complete() {
  targetBall = nullptr;
  std::exchange(onCompleted, {})();
}

void EffectColoursBall_Shoot::Update() {
  const bool hasLostTarget = targetBall && !targetBall->ActiveInTree();
  if (!hasLostTarget) return;
  Tweens::Kill(object);
  Complete();
  GamePoolManager::FxPool()->Despawn(object);
}

void EffectColoursBall_Shoot::OnDisable() {
  Tweens::Kill(object);
  onCompleted = {};
  targetBall = nullptr;
}

// ---- EffectColoursBall_Rotate: the course of the effect

void EffectColoursBall_Rotate::Setup(Vec3 position, BallStyle style, BallController* coloursBall, bool isHit) {
  owner = coloursBall;
  isBot = coloursBall->isDestroyByBot;
  specialAction = SpecialAction::Begin();
  chainStop = LevelStop(eStop::Colours);
  object->SetPosition(position);
  StartRoutine(CRActive(style, isHit));
}

void EffectColoursBall_Rotate::OnDisable() {
  specialAction = {};
  chainStop = {};
}

Routine EffectColoursBall_Rotate::CRActive(BallStyle targetStyle, bool canConvert) {
  co_await NextFrame();
  hasConverted = false;
  if (!IsConvertingPower(targetStyle)) targetStyle = ChooseColor(targetStyle);

  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallStart");
  object->SetLocalScale(startScale);
  Tweens::Scale(object, endScale, delayShoot);
  co_await Seconds(delayShoot);

  RememberShowingBalls(targetStyle);
  std::vector<Ref<EffectColoursBall_Shoot>> shots;
  for (BallController* ball : GetTargets(targetStyle)) {
    if (!IsOnPath(ball)) continue;  // Another power has taken it since the first shot.
    shots.push_back(ShootAt(ball, targetStyle, canConvert));
    co_await Seconds(shootInterval);
  }
  co_await Seconds(delayExplosive);

  Explode(shots);
  DestroyTargets(targetStyle);
  ReleaseChains();
}

EffectColoursBall_Shoot* EffectColoursBall_Rotate::ShootAt(BallController* ball, BallStyle style, bool canConvert) {
  const bool changesItsColor = ball->fixedBallInfo.style == BallStyle::Discolour;
  if (changesItsColor) ball->ball->StopAllRoutines();  // From now on it keeps the color for which it was chosen.
  ball->destroyBy = owner;
  EffectColoursBall_Shoot* shot = GamePoolManager::FxPool()->Spawn(shoot, object->Position());
  shot->SetData(ball, object->Position(), shootMoveTime, Do(this, [=, this] { Hit(ball, style, canConvert); }));
  return shot;
}

void EffectColoursBall_Rotate::Explode(const std::vector<Ref<EffectColoursBall_Shoot>>& shots) {
  if (explosive) GamePoolManager::SpawnFx(explosive, object->Position());
  // If the player has skipped the closing show of the level, the result is on the screen already, and no explosion should be heard.
  if (!Session()->IsShowSkipped()) CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallExplosion");
  for (const Ref<EffectColoursBall_Shoot>& shot : shots) GamePoolManager::FxPool()->Despawn(shot->object);
}

void EffectColoursBall_Rotate::DestroyTargets(BallStyle targetStyle) {
  float delay = 0;
  for (BallController* ball : GetTargets(targetStyle)) {
    ball->destroyBy = nullptr;
    Tweens::Kill(ball->object);
    ball->object->SetLocalScale(1.0f);
    if (hasConverted) {
      ball->StartRoutine(ball->DelayDestroyBall(BallStyle::ColoursBall, delay, isBot));
      delay += comboActiveInterval;
    } else {
      ball->DestroyBall({.by = BallStyle::ColoursBall, .isBot = isBot});
    }
  }
}

void EffectColoursBall_Rotate::ReleaseChains() {
  GamePoolManager::FxPool()->Despawn(object);  // OnDisable lets the chains move again.
  // Gaps can't close while the chains stand still. Other balls may have burst meanwhile, so every path is looked at.
  for (const Ref<PathController>& path : Session()->curveControllers) path->CloseUp(isBot);
  Session()->CheckResult(isBot);
}

// ---- Which balls are struck

BallStyle EffectColoursBall_Rotate::ChooseColor(BallStyle hitBy) const {
  BallStyle color = hitBy;
  if (hitBy == BallStyle::Bomb) {
    color = GetMostFrequentUncoveredColor(hitBy);
  } else {
    const Balls sameColor = ShowingBallsThat(
        [hitBy](const BallController* ball) { return ball->IsColorBall() && ColorOf(ball) == hitBy; });
    const bool isOnPaths = LevelColors::I->ballInfosDict.Contains(hitBy) && !sameColor.empty();
    if (!isOnPaths) color = LevelColors::I->GetRandomColorBallStyle(hitBy);
  }
  return IsColor(color) ? color : GetMostFrequentColor();
}

void EffectColoursBall_Rotate::RememberShowingBalls(BallStyle targetStyle) {
  const Balls balls = IsConvertingPower(targetStyle) ? GetBallsToConvert() : Session()->GetAllShowingBalls();
  showingBalls.assign(balls.begin(), balls.end());
}

// Looks at the balls anew with each call, because some of them may have burst or changed their color meanwhile.
std::vector<BallController*> EffectColoursBall_Rotate::GetTargets(BallStyle style) const {
  Balls targets;
  for (const Ref<BallController>& ball : showingBalls) {
    if (!IsOnPath(ball)) continue;
    const bool hasTargetColor = CanBeStruckByColor(ball) && ColorOf(ball) == style;
    if (IsConvertingPower(style) || hasTargetColor) targets.push_back(ball);
  }
  return targets;
}

// ---- What a shot does to its ball

void EffectColoursBall_Rotate::Hit(BallController* ball, BallStyle style, bool canConvert) {
  if (canConvert && IsConvertingPower(style)) ConvertTo(style, ball);
  else Pulse(ball);
}

void EffectColoursBall_Rotate::ConvertTo(BallStyle power, BallController* ball) {
  if (!IsOnPath(ball)) return;
  hasConverted = true;
  FixedBallInfo info = ball->fixedBallInfo;
  ball->Clear();
  ball->TryRemoveObstacle();
  // The old ball counts for the level's target, as if it had burst.
  Session()->Collect(info.style, info.clearStyle, ball->object->Position(), isBot);
  info.style = power;
  info.obstacle = ExtraObstacleType::None;
  ball->SetData(ball->PathController, info, true);
}

void EffectColoursBall_Rotate::Pulse(BallController* ball) {
  if (!ball->ActiveInTree()) return;
  Tweens::Scale(ball->object, hitScale, hitScaleTime).SetEase(hitScaleEase).SetLoops(-1, eLoopType::Yoyo);
}
