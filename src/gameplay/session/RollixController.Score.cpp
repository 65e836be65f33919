#include "gameplay/session/RollixController.h"

#include "engine/animation/Tween.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/BallController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelView.h"

// The rival's points count, too, but nobody is praised for them.
void RollixController::AddScoreWithText(bool isBot, int score, Vec3 position, ScoreTextType scoreType, ScoreTextType subType,
                                        int subCount) {
  Score += score;
  if (score == 0 || isBot) return;
  LevelView& view = LevelView::Now();
  if (scoreType == ScoreTextType::aceClear) view.ShowAceClearText(position);
  else if (scoreType == ScoreTextType::gapClear) view.ShowGapClearText(position);
  else if (scoreType == ScoreTextType::number && subType == ScoreTextType::combo) view.ShowComboText(position, subCount);
}

// Nobody is praised for what a stray shot of the rival has burst.
void RollixController::AddScoreOnMatch(bool isBot, int score, int strikeCount, Vec3 position) {
  bool combo = ComboCount > 1 && !isBot;
  AddScoreWithText(false, score, position, ScoreTextType::number, combo ? ScoreTextType::combo : ScoreTextType::strike,
                   combo ? ComboCount : strikeCount);
  if (score <= 0 || combo) return;
  constexpr float SWELLING = 0.08f;  // the balls are still whole: the number comes with their burst
  ScoreTextInfo text{.Text = "+" + std::to_string(score), .Position = Vec2(position), .isBot = isBot};
  Tweens::DelayedCall(SWELLING, Do(this, [this, text] { scoreTextQueue.push_back(text); })).SetTarget(object);
}

void RollixController::HandleBoosterActiveCompleted(bool, BoosterType skill, Vec3) {
  Score += ScoreEarnConfig::I->GetBoosterScore(skill);
}

// ---- The bomb counter

float RollixController::GetBombActivationPointByCombo(int matchCount, int chainCount) const {
  float bonus = ComboCount >= 2 ? COMBO_FACTOR * float(ComboCount) : 0;
  return scoreFactor * (1 + bonus) * float(matchCount - chainCount);
}

void RollixController::GetCoinFarthestCollectDistance(const std::vector<BallController*>& balls) {
  coinFarthestDistance = 1;
  auto lowest = std::min_element(balls.begin(), balls.end(),
                                 [](const auto* a, const auto* b) { return a->object->Position().y < b->object->Position().y; });
  if (lowest == balls.end()) return;
  Vec2 way = (*lowest)->object->Position() - CollectPosition;
  coinFarthestDistance = std::max(way.Length(), 1.0f);
}
