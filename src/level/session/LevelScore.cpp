// LevelScore.cpp: counts what bursts for the goal, for coins and for points.
#include "level/session/LevelScore.h"

#include "engine/tweens/Tween.h"
#include "level/balls/BallController.h"
#include "level/balls/BallStyle.h"
#include "level/config/ScoreEarnConfig.h"
#include "level/effects/CoinFlight.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelView.h"
#include "level/session/RollixController.h"

// ---- The goal

void LevelScore::InitTarget() {
  const std::vector<LevelTargetInfo>& targets = session.levelConfig->levelTargetInfos;
  // A designer's new level may have no target yet.
  const LevelTargetInfo first = targets.empty() ? LevelTargetInfo() : targets[0];
  session.collectedAmount = 0;
  session.targetType = first.type;
  session.targetAmount = first.value;
  session.targetCollectDict.Clear();
  if (session.targetType == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) session.targetCollectDict[target.subType].amount += target.value;
  // Both sides of a match have the same goal.
  session.opponentTargetCollectDict = session.levelMode == LevelMode::Pvp ? session.targetCollectDict : CollectGoal();
}

std::vector<BallStyle> LevelScore::GetTargetCollectStyles() const {
  std::vector<BallStyle> styles;
  const std::vector<LevelTargetInfo>& targets = session.levelConfig->levelTargetInfos;
  if (!targets.empty() && targets[0].type == TargetType::Collect)
    for (const LevelTargetInfo& target : targets) styles.push_back(target.subType);
  return styles;
}

int LevelScore::GetTextTargetCollectLeft() const {
  int left = 0;
  for (const auto& [style, target] : session.targetCollectDict) left += target.amount - target.current;
  return std::max(left, 0);
}

// ---- Collecting

// Which target a burst ball counts for.
static BallStyle TargetOf(BallStyle style, BallStyle clearStyle) {
  if (style == BallStyle::Sprite || style == BallStyle::Discolour) return clearStyle;
  return style == BallStyle::WhiteCloud ? BallStyle::Cloud : style;
}

// In the closing show each ball becomes a coin, except these powers.
static bool GivesCoin(BallStyle style) {
  constexpr BallStyle POWERS[] = {BallStyle::Thunder, BallStyle::GainRocket, BallStyle::ColoursBall, BallStyle::Bomb,
                                  BallStyle::Arrow};
  return std::ranges::count(POWERS, style) == 0;
}

void LevelScore::Collect(BallStyle ballStyle, BallStyle clearStyle, Vec3 position, bool isBot) {
  if (session.IsShowSkipped()) return;  // The player has got the points for all that still bursts.
  const bool isCollecting = session.targetType == TargetType::Collect;
  if (isCollecting) CountForTarget(TargetOf(ballStyle, clearStyle), isBot);

  if (ballStyle == BallStyle::Coin) {
    // A coin always flies to the counter. It also brings points where the player has to collect things or gold.
    const bool bringsPoints = isCollecting || session.targetType == TargetType::Reward || session.IsLevelBonus;
    if (bringsPoints) session.Score += ScoreEarnConfig::I->CoinScore();
    LetCoinFly(position);
    if (!bringsPoints) LevelEvents::OnCollect();
  } else if (session.IsClosing()) {
    if (!GivesCoin(ballStyle)) return;
    session.Score += ScoreEarnConfig::I->CoinScore();
    LetCoinFly(position);
  } else if (!isCollecting) {
    LevelEvents::OnCollect();
  }
}

void LevelScore::CountForTarget(BallStyle style, bool isBot) {
  TargetInfo* target = session.CollectGoalOf(isBot).Find(style);
  if (!target) return;
  const bool wasWanted = !target->Done();
  target->current++;
  LevelEvents::OnCollect();
  if (wasWanted) session.CheckResult(isBot);
}

// The verdict on the level waits for the coin.
void LevelScore::LetCoinFly(Vec3 position) {
  auto flying = std::make_shared<SpecialAction>(SpecialAction::Begin());
  CollectCoinAnimation(position, Do(&session, [flying] {
    *flying = {};
    LevelEvents::OnCollect();
  }));
}

void LevelScore::CollectCoin(Vec3 position) {
  session.Score += ScoreEarnConfig::I->CoinScore();
  CollectCoinAnimation(position, Do(&session, [] { LevelEvents::OnCollect(); }));
}

// The player has the coin when it lands. Only in the closing show the player has it at once, since a tap may end the show
// before.
void LevelScore::CollectCoinAnimation(Vec3 startPos, Action<> onComplete) {
  LevelEvents::OnCollectCoin();
  const bool isPaidAtOnce = session.IsClosing();
  if (isPaidAtOnce) session.coinRewardAmount++;
  CoinFlight::Begin(startPos, Do(&session, [this, isPaidAtOnce, onComplete] {
    if (!isPaidAtOnce) session.coinRewardAmount++;
    onComplete();
  }));
}

// ---- Points

// The points of the computer's player count, too, but no text appears for them.
void LevelScore::AddScoreWithText(bool isBot, int score, Vec3 position, ScoreTextType scoreType, ScoreTextType subType,
                                  int subCount) {
  session.Score += score;
  if (score == 0 || isBot) return;
  LevelView& view = LevelView::Now();
  if (scoreType == ScoreTextType::aceClear) view.ShowAceClearText(position);
  else if (scoreType == ScoreTextType::gapClear) view.ShowGapClearText(position);
  else if (scoreType == ScoreTextType::number && subType == ScoreTextType::combo) view.ShowComboText(position, subCount);
}

// `isBot` is also true for a stray shot of the computer's player that has burst something on the player's chain.
void LevelScore::AddScoreOnMatch(bool isBot, int score, int strikeCount, Vec3 position) {
  const bool isCombo = session.ComboCount > 1 && !isBot;
  AddScoreWithText(false, score, position, ScoreTextType::number, isCombo ? ScoreTextType::combo : ScoreTextType::strike,
                   isCombo ? session.ComboCount : strikeCount);
  if (score <= 0 || isCombo) return;
  constexpr float SWELLING = 0.08f;  // So many seconds the balls are still whole. The number comes as they burst.
  ScoreTextInfo text{.Text = "+" + std::to_string(score), .Position = Vec2(position), .isBot = isBot};
  Tweens::DelayedCall(SWELLING, Do(&session, [this, text] { session.scoreTextQueue.push_back(text); })).SetTarget(session.object);
}

void LevelScore::AddBoosterScore(BoosterType booster) { session.Score += ScoreEarnConfig::I->GetBoosterScore(booster); }

// ---- The bomb counter

float LevelScore::GetBombActivationPointByCombo(int matchCount, int chainCount) const {
  constexpr float COMBO_FACTOR = 0.02f;
  const float bonus = session.ComboCount >= 2 ? COMBO_FACTOR * float(session.ComboCount) : 0;
  return session.scoreFactor * (1 + bonus) * float(matchCount - chainCount);
}

void LevelScore::GetCoinFarthestCollectDistance(const std::vector<BallController*>& balls) {
  session.coinFarthestDistance = 1;
  auto lowest = std::min_element(balls.begin(), balls.end(),
                                 [](const auto* a, const auto* b) { return a->object->Position().y < b->object->Position().y; });
  if (lowest == balls.end()) return;
  Vec2 way = (*lowest)->object->Position() - session.CollectPosition;
  session.coinFarthestDistance = std::max(way.Length(), 1.0f);
}
