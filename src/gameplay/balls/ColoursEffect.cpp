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
bool IsPowerStyle(BallStyle style) { return style == BallStyle::Thunder || style == BallStyle::GainRocket; }
BallStyle ColorOf(const BallController* ball) { return ball->fixedBallInfo.clearStyle; }
bool HasColor(const BallController* ball) { return ball->IsColorBall() || ball->fixedBallInfo.style == BallStyle::Diamonds; }

template <class Test>
std::vector<BallController*> ShowingBallsThat(Test test) {
  std::vector<BallController*> balls = Session()->GetAllShowingBalls();
  std::erase_if(balls, [&](const BallController* ball) { return !test(ball); });
  return balls;
}

// In the order in which their colours are met.
std::vector<std::vector<BallController*>> ByColor(const std::vector<BallController*>& balls) {
  Map<BallStyle, std::vector<BallController*>> groups;
  for (BallController* ball : balls) groups[ColorOf(ball)].push_back(ball);
  std::vector<std::vector<BallController*>> list;
  for (auto& [color, group] : groups) list.push_back(std::move(group));
  return list;
}
bool IsSmaller(const std::vector<BallController*>& a, const std::vector<BallController*>& b) { return a.size() < b.size(); }

// A power gets the most frequent colour, and of equal ones the first.
std::vector<BallController*> BallsForPower() {
  auto groups = ByColor(
      ShowingBallsThat([](const BallController* ball) { return IsColor(ball->fixedBallInfo.style) && !ball->destroyBy; }));
  auto most = std::ranges::max_element(groups, IsSmaller);
  return most == groups.end() ? std::vector<BallController*>() : *most;
}
}  // namespace

// ---- A shot

void EffectColoursBall_Shoot::SetData(BallController* target, Vec3 startPos, float moveDuration, Action<> OnCompleted) {
  if (headFx) headFx->SetActive(false);
  callback = OnCompleted;
  aimedAt = target;
  object->SetPosition(startPos);
  Tweens::Move(object, target->object->Position(), moveDuration).OnComplete(Do(this, [this] {
    if (headFx) headFx->SetActive(true);
    Arrive();
  }));
}

void EffectColoursBall_Shoot::Arrive() {
  aimedAt = nullptr;
  std::exchange(callback, {})();
}

void EffectColoursBall_Shoot::Update() {
  if (!aimedAt || aimedAt->ActiveInTree()) return;
  Tweens::Kill(object);
  Arrive();
  GamePoolManager::FxPool()->Despawn(object);
}

void EffectColoursBall_Shoot::OnDisable() {
  Tweens::Kill(object);
  callback = {};
  aimedAt = nullptr;
}

// ---- The orb

void EffectColoursBall_Rotate::Setup(Vec3 position, BallStyle style, BallController* by, bool isHit) {
  owner = by;
  isBot = by->isDestroyByBot;
  acting = SpecialAction::Begin();
  colours = LevelStop(eStop::Colours);
  object->SetPosition(position);
  StartRoutine(CRActive(style, isHit));
}

void EffectColoursBall_Rotate::OnDisable() {
  acting = {};
  colours = {};
}

BallStyle EffectColoursBall_Rotate::ColorFor(BallStyle style) const {
  if (style == BallStyle::Bomb) {
    auto groups = ByColor(ShowingBallsThat([](const BallController* ball) { return ball->IsNormalBall(); }));
    std::stable_sort(groups.begin(), groups.end(), IsSmaller);
    if (!groups.empty()) style = ColorOf(groups.back()[0]);
  } else {
    auto colored = ShowingBallsThat([style](const BallController* ball) { return ball->IsColorBall() && ColorOf(ball) == style; });
    if (!LevelColors::I->ballInfosDict.Contains(style) || colored.empty()) style = LevelColors::I->GetRandomColorBallStyle(style);
  }
  if (IsColor(style)) return style;
  int counts[COLOR_COUNT] = {};
  for (const BallController* ball : ShowingBallsThat([](const BallController* ball) { return ball->IsColorBall(); }))
    if (IsColor(ColorOf(ball))) counts[size_t(ColorOf(ball))]++;
  return BallStyle(std::max_element(std::begin(counts), std::end(counts)) - std::begin(counts));
}

// Asked anew each time: some may have gone, or have another colour now.
std::vector<BallController*> EffectColoursBall_Rotate::TargetsOf(BallStyle style) const {
  std::vector<BallController*> balls;
  for (const Ref<BallController>& ball : showing) {
    if (!ball->ActiveInTree() || ball->IndexOnPath < 0) continue;
    if (IsPowerStyle(style) || (HasColor(ball) && ColorOf(ball) == style)) balls.push_back(ball);
  }
  return balls;
}

Routine EffectColoursBall_Rotate::CRActive(BallStyle targetStyle, bool isSpawnNewPower) {
  co_await NextFrame();
  isCombo = false;
  if (!IsPowerStyle(targetStyle)) targetStyle = ColorFor(targetStyle);
  CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallStart");
  object->SetLocalScale(startScale);
  Tweens::Scale(object, endScale, delayShoot);
  co_await Seconds(delayShoot);

  std::vector<BallController*> seen = IsPowerStyle(targetStyle) ? BallsForPower() : Session()->GetAllShowingBalls();
  showing.assign(seen.begin(), seen.end());
  std::vector<Ref<EffectColoursBall_Shoot>> shots;
  for (BallController* ball : TargetsOf(targetStyle)) {
    if (!ball->ActiveInTree() || ball->IndexOnPath < 0) continue;  // taken by another power
    if (ball->fixedBallInfo.style == BallStyle::Discolour) ball->ball->StopAllRoutines();  // it keeps its colour now
    ball->destroyBy = owner;
    EffectColoursBall_Shoot* shot = GamePoolManager::FxPool()->Spawn(shoot, object->Position());
    shots.push_back(shot);
    shot->SetData(ball, object->Position(), shootMoveTime,
                  Do(this, [this, ball, targetStyle, isSpawnNewPower] { Hit(ball, targetStyle, isSpawnNewPower); }));
    co_await Seconds(shootInterval);
  }
  co_await Seconds(delayExplosive);

  if (explosive) GamePoolManager::SpawnFx(explosive, object->Position());
  if (!Session()->IsShowSkipped())
    CoreGameSound::FromAfar(isBot)->PlaySoundOne("StreakColorBallExplosion");  // the card of the win has come
  for (const Ref<EffectColoursBall_Shoot>& shot : shots) GamePoolManager::FxPool()->Despawn(shot->object);
  Burst(targetStyle);
  GamePoolManager::FxPool()->Despawn(object);  // lets the chains go
  // Gaps that others have made meanwhile have waited, too.
  for (const Ref<PathController>& path : Session()->curveControllers) path->CloseUp(isBot);
  Session()->CheckResult(isBot);
}

void EffectColoursBall_Rotate::Burst(BallStyle targetStyle) {
  float delay = 0;
  for (BallController* ball : TargetsOf(targetStyle)) {
    ball->destroyBy = nullptr;
    Tweens::Kill(ball->object);
    ball->object->SetLocalScale(1.0f);
    if (isCombo) {
      ball->StartRoutine(ball->DelayDestroyBall(BallStyle::ColoursBall, delay, isBot));
      delay += comboActiveInterval;
    } else {
      ball->DestroyBall({.by = BallStyle::ColoursBall, .isBot = isBot});
    }
  }
}

void EffectColoursBall_Rotate::Hit(BallController* ball, BallStyle style, bool isSpawnNewPower) {
  if (isSpawnNewPower && IsPowerStyle(style)) return ConvertTo(style, ball);
  PlayAnimHitScale(ball);
}

void EffectColoursBall_Rotate::ConvertTo(BallStyle power, BallController* ball) {
  if (!ball->ActiveInTree() || ball->IndexOnPath < 0) return;
  isCombo = true;
  FixedBallInfo data = ball->fixedBallInfo;
  ball->Clear();
  ball->TryRemoveObstacle();
  Session()->Collect(data.style, data.clearStyle, ball->object->Position(), isBot);
  data.style = power;
  data.obstacle = ExtraObstacleType::None;
  ball->SetData(ball->PathController, data, true);
}

void EffectColoursBall_Rotate::PlayAnimHitScale(BallController* ball) {
  if (!ball->ActiveInTree()) return;
  Tweens::Scale(ball->object, hitScale, hitScaleTime).SetEase(hitScaleEase).SetLoops(-1, eLoopType::Yoyo);
}
