#include "gameplay/session/RollixController.h"

#include "engine/animation/Tween.h"
#include "engine/core/Random.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"

namespace {
// Which target a destroyed ball counts for.
BallStyle TargetOf(BallStyle style, BallStyle clearStyle) {
  if (style == BallStyle::Sprite || style == BallStyle::Discolour) return clearStyle;
  return style == BallStyle::WhiteCloud ? BallStyle::Cloud : style;
}
bool GivesCoin(BallStyle style) {
  return style != BallStyle::Thunder && style != BallStyle::GainRocket && style != BallStyle::ColoursBall &&
         style != BallStyle::Bomb && style != BallStyle::Arrow;
}
}  // namespace

void RollixController::InitTarget() {
  const std::vector<LevelTargetInfo>& targets = levelConfig->levelTargetInfos;
  collectedAmount = 0;
  LevelTargetInfo first = targets.empty() ? LevelTargetInfo() : targets[0];  // as a designer may leave it for a while
  targetType = first.type;
  targetAmount = first.value;
  targetCollectDict.Clear();
  if (targetType == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) targetCollectDict[target.subType].amount += target.value;
  // Both sides of a match have the same to do.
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
  if (IsSkipEndgameStep) return;  // the tap has paid for all that still bursts
  auto flyCoin = [&] {
    auto flying = std::make_shared<SpecialAction>(SpecialAction::Begin());
    CollectCoinAnimation(position, Do(this, [flying] {
      *flying = {};
      LevelEvents::OnCollect();
    }));
  };
  int coinScore = ScoreEarnConfig::I->CoinScore();
  bool isCoin = ballStyle == BallStyle::Coin, isCollect = targetType == TargetType::Collect;
  if (isCollect) {
    if (TargetInfo* target = (isBot ? opponentTargetCollectDict : targetCollectDict).Find(TargetOf(ballStyle, clearStyle))) {
      bool wanted = !target->Done();
      target->current++;
      LevelEvents::OnCollect();
      if (wanted) CheckResult(isBot);
    }
    if (!isCoin) return;
  }
  if (isCoin && !isCollect) {
    bool isScored = targetType == TargetType::Reward || levelConfig->towerMoveType == GunType::GoldMiner;
    if (isScored) Score += coinScore;
    flyCoin();
    if (isScored) return;
  }
  if (!IsClosing() && !isCollect) {
    LevelEvents::OnCollect();
    return;
  }
  // The show after the last match pays for every ball.
  if (!GivesCoin(ballStyle)) return;
  Score += coinScore;
  flyCoin();
}

void RollixController::CollectCoin(Vec3 position) {
  Score += ScoreEarnConfig::I->CoinScore();
  CollectCoinAnimation(position, Do(this, [] { LevelEvents::OnCollect(); }));
}

// It swells, sways aside, then shoots to the counter.
void RollixController::CollectCoinAnimation(Vec3 startPos, Action<> onComplete) {
  LevelEvents::OnCollectCoin();
  bool isOfShow = IsClosing();  // a tap may end it before they land
  coinRewardAmount += isOfShow;
  LevelView& view = LevelView::Now();
  Vec3 endPos = view.CoinPosition();
  Object* coin = view.SpawnCoinFly();
  if (!coin) {
    coinRewardAmount += !isOfShow;
    onComplete();
    return;
  }
  coin->SetPosition(startPos);
  coin->SetLocalScale(1);
  Tweens::Scale(coin, 1.36f, 0.25f).SetEase(eEase::Linear);
  Tweens::Scale(coin, 1, 0.25f).SetDelay(0.25f).SetEase(eEase::Linear);

  Random& chance = Random::Game();
  float aside = chance.Range(0.5f, 1.0f);
  if (chance.Range(-1.0f, 1.0f) < 0) aside = -aside;
  Vec3 turn = startPos + Vec3(aside, chance.Range(-1.0f, -0.5f), 0);
  Tween sway = Tweens::Path(coin, {turn, endPos}, 5).SetSpeedBased().SetEase(eEase::Linear);
  Tweens::Move(coin, endPos, 125)
      .SetSpeedBased()
      .SetEase(eEase::InQuad)
      .SetDelay(chance.Range(0.4f, 0.5f))
      .OnStart(Do(coin, [sway] {
    sway.Kill();
  })).OnComplete(Do(this, [=, this, coin = Ref<Object>(coin)] {
    coinRewardAmount += !isOfShow;
    CoreGameSoundExt::PlayRising("CommonGetCoin");
    onComplete();
    if (coin) LevelView::Now().DespawnCoinFly(coin);
  }));
}
