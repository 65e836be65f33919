// RollixController.Score.cpp: points, the texts that praise the player for them, and what a match adds to the counter of bombs.
#include "gameplay/session/RollixController.h"

#include "engine/animation/Tween.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelView.h"

// The points of the computer's player count, too, but no text appears for them.
void RollixController::AddScoreWithText(bool isBot, int score, Vec3 position, ScoreTextType scoreType, ScoreTextType subType,
                                        int subCount) {
  Score += score;
  if (score == 0 || isBot) return;
  LevelView& view = LevelView::Now();
  if (scoreType == ScoreTextType::aceClear) view.ShowAceClearText(position);
  else if (scoreType == ScoreTextType::gapClear) view.ShowGapClearText(position);
  else if (scoreType == ScoreTextType::number && subType == ScoreTextType::combo) view.ShowComboText(position, subCount);
}

// `isBot` is also true for a stray shot of the computer's player that has burst something on the player's chain.
void RollixController::AddScoreOnMatch(bool isBot, int score, int strikeCount, Vec3 position) {
  const bool isCombo = ComboCount > 1 && !isBot;
  AddScoreWithText(false, score, position, ScoreTextType::number, isCombo ? ScoreTextType::combo : ScoreTextType::strike,
                   isCombo ? ComboCount : strikeCount);
  if (score <= 0 || isCombo) return;
  constexpr float SWELLING = 0.08f;  // So many seconds the balls are still whole. The number comes as they burst.
  ScoreTextInfo text{.Text = "+" + std::to_string(score), .Position = Vec2(position), .isBot = isBot};
  Tweens::DelayedCall(SWELLING, Do(this, [this, text] { scoreTextQueue.push_back(text); })).SetTarget(object);
}

void RollixController::HandleBoosterActiveCompleted(bool, BoosterType skill, Vec3) {
  Score += ScoreEarnConfig::I->GetBoosterScore(skill);
}

// ---- The bomb counter

// `chainCount` balls of the match were chained, and are still there.
float RollixController::GetBombActivationPointByCombo(int matchCount, int chainCount) const {
  const float bonus = ComboCount >= 2 ? COMBO_FACTOR * float(ComboCount) : 0;
  return scoreFactor * (1 + bonus) * float(matchCount - chainCount);
}

// How far the lowest of these balls is from the counter.
void RollixController::GetCoinFarthestCollectDistance(const std::vector<BallController*>& balls) {
  coinFarthestDistance = 1;
  auto lowest = std::min_element(balls.begin(), balls.end(),
                                 [](const auto* a, const auto* b) { return a->object->Position().y < b->object->Position().y; });
  if (lowest == balls.end()) return;
  Vec2 way = (*lowest)->object->Position() - CollectPosition;
  coinFarthestDistance = std::max(way.Length(), 1.0f);
}
