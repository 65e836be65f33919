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

FIELDS_OF(ColoursBall, rotate)
FIELDS_OF(EffectColoursBall_Shoot, Optional(headFx))
FIELDS_OF(EffectColoursBall_Rotate, shoot, Optional(explosive), startScale, endScale, delayShoot, shootInterval, shootMoveTime,
          delayExplosive, comboActiveInterval, hitScale, hitScaleTime, hitScaleEase)

namespace {
using Balls = std::vector<BallController*>;

bool IsConvertingPower(BallStyle style) { return style == BallStyle::Thunder || style == BallStyle::GainRocket; }
BallStyle ColorOf(const BallController* ball) { return ball->fixedBallInfo.clearStyle; }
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

// Which color is taken if several are equally frequent. Each use of LargestColorGroup has its own rule, and recorded games repeat
// only as long as it stays.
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

// ---- EffectColoursBall_Shoot

void EffectColoursBall_Shoot::SetData(BallController* target, Vec3 startPos, float moveDuration, Action<> OnCompleted) {
  if (headFx) headFx->SetActive(false);
  targetBall = target;
  isFlying = true;
  object->SetPosition(startPos);
  Tweens::Move(object, target->object->Position(), moveDuration).OnComplete(Do(this, [this, OnCompleted] {
    if (headFx) headFx->SetActive(true);
    isFlying = false;
    OnCompleted();
  }));
}

void EffectColoursBall_Shoot::OnDisable() {
  Tweens::Kill(object);
  isFlying = false;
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

void EffectColoursBall_Rotate::Update() {
  const auto lost = std::ranges::partition(shots, [](const Ref<EffectColoursBall_Shoot>& shot) { return !shot->HasLostTarget(); });
  for (const Ref<EffectColoursBall_Shoot>& shot : lost) GamePoolManager::FxPool()->Despawn(shot->object);
  shots.erase(lost.begin(), lost.end());
}

void EffectColoursBall_Rotate::OnDisable() {
  ReturnShots();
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
  const Balls chosen = GetTargets(targetStyle);
  const std::vector<BallTarget> targets(chosen.begin(), chosen.end());
  for (const BallTarget& target : targets) {
    if (!target.Ball()) continue;  // Another power has taken it since the first shot.
    ShootAt(target.Ball(), targetStyle, canConvert);
    co_await Seconds(shootInterval);
  }
  co_await Seconds(delayExplosive);

  Explode();
  DestroyTargets(targetStyle);
  ReleaseChains();
}

void EffectColoursBall_Rotate::ShootAt(BallController* ball, BallStyle style, bool canConvert) {
  const bool changesItsColor = ball->fixedBallInfo.style == BallStyle::Discolour;
  if (changesItsColor) ball->ball->StopAllRoutines();  // From now on it keeps the color for which it was chosen.
  ball->destroyBy = owner;
  EffectColoursBall_Shoot* shot = GamePoolManager::FxPool()->Spawn(shoot, object->Position());
  shots.push_back(shot);
  const BallTarget target = ball;
  shot->SetData(ball, object->Position(), shootMoveTime, Do(this, [=, this] { Hit(target, style, canConvert); }));
}

void EffectColoursBall_Rotate::Explode() {
  if (explosive) GamePoolManager::SpawnFx(explosive, object->Position());
  // If the player has skipped the closing show of the level, the result is on the screen already, and no explosion should be
  // heard.
  if (!Session()->IsShowSkipped()) CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallExplosion");
  ReturnShots();
}

void EffectColoursBall_Rotate::ReturnShots() {
  if (GamePoolManager::IsInstanceValid()) {  // Not when the game ends.
    for (const Ref<EffectColoursBall_Shoot>& shot : shots)
      if (shot) GamePoolManager::FxPool()->Despawn(shot->object);
  }
  shots.clear();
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

void EffectColoursBall_Rotate::RememberShowingBalls(BallStyle targetStyle) {
  Balls balls = Session()->GetAllShowingBalls();
  if (IsConvertingPower(targetStyle)) {
    // A thunder or rocket ball converts the balls of one color, except those that another power has already chosen.
    const Balls free = ShowingBallsThat(
        [](const BallController* ball) { return IsColor(ball->fixedBallInfo.style) && !ball->destroyBy; });
    balls = LargestColorGroup(free, eAmongEqual::FirstOnPaths);
  }
  showingBalls.assign(balls.begin(), balls.end());
}

// Looks at the balls anew with each call, because some of them may have burst or changed their color meanwhile.
std::vector<BallController*> EffectColoursBall_Rotate::GetTargets(BallStyle style) const {
  Balls targets;
  for (const BallTarget& showing : showingBalls) {
    BallController* ball = showing.Ball();
    if (!ball) continue;
    const bool hasTargetColor = CanBeStruckByColor(ball) && ColorOf(ball) == style;
    if (IsConvertingPower(style) || hasTargetColor) targets.push_back(ball);
  }
  return targets;
}

// ---- What a shot does to its ball

void EffectColoursBall_Rotate::Hit(BallTarget target, BallStyle style, bool canConvert) {
  BallController* ball = target.Ball();
  if (!ball) return;
  if (canConvert && IsConvertingPower(style)) ConvertTo(style, ball);
  else Pulse(ball);
}

void EffectColoursBall_Rotate::ConvertTo(BallStyle power, BallController* ball) {
  hasConverted = true;
  FixedBallInfo info = ball->fixedBallInfo;
  ball->Clear();
  ball->TryRemoveObstacle();
  // The old ball counts for the level's target, as if it had burst.
  Session()->Collect(info.style, info.clearStyle, ball->object->Position(), isBot);
  info.style = power;
  info.obstacle = ExtraObstacleType::None;
  ball->ChangeData(info);
}

void EffectColoursBall_Rotate::Pulse(BallController* ball) {
  Tweens::Scale(ball->object, hitScale, hitScaleTime).SetEase(hitScaleEase).SetLoops(-1, eLoopType::Yoyo);
}

// ---- ColoursBall

void ColoursBall::ActiveSpecialBall(const FixedBallInfo& origin, bool isHit) {
  BaseBall::ActiveSpecialBall(origin, isHit);
  Object* effect = GamePoolManager::FxPool()->Spawn(rotate, object->Position());
  effect->Get<EffectColoursBall_Rotate>()->Setup(object->Position(), origin.style, owner, isHit);
}
