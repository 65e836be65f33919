// RollixController.Targets.cpp: the goals of a level, and what happens with things that are collected.
#include "gameplay/session/RollixController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"

namespace {
// Which target a burst ball counts for.
BallStyle TargetOf(BallStyle style, BallStyle clearStyle) {
  if (style == BallStyle::Sprite || style == BallStyle::Discolour) return clearStyle;
  return style == BallStyle::WhiteCloud ? BallStyle::Cloud : style;
}

// In the closing show each ball becomes a coin, except powers.
bool GivesCoin(BallStyle style) {
  switch (style) {
    case BallStyle::Thunder:
    case BallStyle::GainRocket:
    case BallStyle::ColoursBall:
    case BallStyle::Bomb:
    case BallStyle::Arrow: return false;
    default: return true;
  }
}
}  // namespace

void RollixController::InitTarget() {
  const std::vector<LevelTargetInfo>& targets = levelConfig->levelTargetInfos;
  collectedAmount = 0;
  const LevelTargetInfo first = targets.empty() ? LevelTargetInfo() : targets[0];  // A designer's new level may have no target yet.
  targetType = first.type;
  targetAmount = first.value;
  targetCollectDict.Clear();
  if (targetType == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) targetCollectDict[target.subType].amount += target.value;
  // Both sides of a match have the same goal.
  opponentTargetCollectDict.Clear();
  if (levelMode == LevelMode::Pvp) opponentTargetCollectDict = targetCollectDict;
}

bool RollixController::IsCollectDictHasTarget(BallStyle style, bool isBot) const {
  const TargetInfo* target = (isBot ? opponentTargetCollectDict : targetCollectDict).Find(style);
  return target && !target->Done();
}

std::vector<BallStyle> RollixController::GetTargetCollectStyles() const {
  std::vector<BallStyle> styles;
  const std::vector<LevelTargetInfo>& targets = levelConfig->levelTargetInfos;
  if (!targets.empty() && targets[0].type == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) styles.push_back(target.subType);
  return styles;
}

int RollixController::GetTextTargetCollectLeft() const {
  int left = 0;
  for (const auto& [style, target] : targetCollectDict) left += target.amount - target.current;
  return std::max(left, 0);
}

// ---- Collecting

void RollixController::Collect(BallStyle ballStyle, BallStyle clearStyle, Vec3 position, bool isBot) {
  if (IsShowSkipped()) return;  // The player has got the points for all that still bursts.
  const bool isCoin = ballStyle == BallStyle::Coin;
  const int coinScore = ScoreEarnConfig::I->CoinScore();
  if (targetType == TargetType::Collect) {
    CountForTarget(TargetOf(ballStyle, clearStyle), isBot);
    if (!isCoin) return;
  } else if (isCoin) {
    const bool isGoldWanted = targetType == TargetType::Reward || levelConfig->towerMoveType == GunType::GoldMiner;
    if (isGoldWanted) Score += coinScore;
    LetCoinFly(position);
    if (isGoldWanted) return;
  }
  if (!IsClosing() && targetType != TargetType::Collect) {
    LevelEvents::OnCollect();
    return;
  }
  if (!GivesCoin(ballStyle)) return;
  Score += coinScore;
  LetCoinFly(position);
}

void RollixController::CountForTarget(BallStyle style, bool isBot) {
  TargetInfo* target = (isBot ? opponentTargetCollectDict : targetCollectDict).Find(style);
  if (!target) return;
  const bool wasWanted = !target->Done();
  target->current++;
  LevelEvents::OnCollect();
  if (wasWanted) CheckResult(isBot);
}

// The verdict on the level waits for the coin.
void RollixController::LetCoinFly(Vec3 position) {
  auto flying = std::make_shared<SpecialAction>(SpecialAction::Begin());
  CollectCoinAnimation(position, Do(this, [flying] {
    *flying = {};
    LevelEvents::OnCollect();
  }));
}

void RollixController::CollectCoin(Vec3 position) {
  Score += ScoreEarnConfig::I->CoinScore();
  CollectCoinAnimation(position, Do(this, [] { LevelEvents::OnCollect(); }));
}

// The coin swells, sways aside, and then shoots to the counter. The player has it when it lands. Only in the closing show the
// player has it at once, since a tap may end the show before.
void RollixController::CollectCoinAnimation(Vec3 startPos, Action<> onComplete) {
  LevelEvents::OnCollectCoin();
  const bool isPaidAtOnce = IsClosing();
  if (isPaidAtOnce) coinRewardAmount++;
  LevelView& view = LevelView::Now();
  const Vec3 endPos = view.CoinPosition();
  Object* coin = view.SpawnCoinFly();
  if (!coin) {  // Nothing can be shown.
    if (!isPaidAtOnce) coinRewardAmount++;
    onComplete();
    return;
  }
  constexpr float SWOLLEN = 1.36f, SECONDS_TO_SWELL = 0.25f;
  coin->SetPosition(startPos);
  coin->SetLocalScale(1);
  Tweens::Scale(coin, SWOLLEN, SECONDS_TO_SWELL).SetEase(eEase::Linear);
  Tweens::Scale(coin, 1, SECONDS_TO_SWELL).SetDelay(SECONDS_TO_SWELL).SetEase(eEase::Linear);

  Random& chance = Random::Game();
  float aside = chance.Range(0.5f, 1.0f);
  if (chance.Range(-1.0f, 1.0f) < 0) aside = -aside;
  const Vec3 turn = startPos + Vec3(aside, chance.Range(-1.0f, -0.5f), 0);
  constexpr float SWAYING = 5, SHOOTING = 125;  // units a second
  Tween sway = Tweens::Path(coin, {turn, endPos}, SWAYING).SetSpeedBased().SetEase(eEase::Linear);
  Tweens::Move(coin, endPos, SHOOTING)
      .SetSpeedBased()
      .SetEase(eEase::InQuad)
      .SetDelay(chance.Range(0.4f, 0.5f))
      .OnStart(Do(coin, [sway] {
    sway.Kill();
  })).OnComplete(Do(this, [=, this, coin = Ref<Object>(coin)] {
    if (!isPaidAtOnce) coinRewardAmount++;
    CoreGameSoundExt::PlayRising("CommonGetCoin");
    onComplete();
    if (coin) LevelView::Now().DespawnCoinFly(coin);
  }));
}
