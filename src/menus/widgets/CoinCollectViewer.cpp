#include "menus/widgets/CoinCollectViewer.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/ui/Label.h"

FIELDS_OF(CoinCollectViewer, Optional(gemCollectionHolder), content, Optional(coinIcon), textCoinAmount, Optional(coinAnimator))

static constexpr float HIDDEN_X = 250, SLIDE_TIME = 0.3f;

void CoinCollectViewer::OnEnable() {
  isShowing = false;
  textCoinAmount->SetText("0");
  content->SetActive(false);
}

void CoinCollectViewer::Slide(float x, Action<> onComplete) {
  Tweens::Kill(content.Get());
  Tweens::MoveAnchoredX(content, x, SLIDE_TIME).OnComplete(onComplete);
}

void CoinCollectViewer::OnCollectedCoin() {
  showTime = 5;
  if (std::exchange(isShowing, true)) return;
  content->SetAnchoredPosition({HIDDEN_X, content->AnchoredPosition().y});
  content->SetActive(true);
  Slide(0, {});
}

void CoinCollectViewer::OnCoinChanged(int value) {
  showTime = 1;
  textCoinAmount->SetText("+" + std::to_string(value));
}

void CoinCollectViewer::OnCoinReachedTarget() {
  if (coinAnimator) coinAnimator->Play("Coin On", true);
}

void CoinCollectViewer::Update() {
  if (showTime <= 0) return;
  showTime -= Clock::DeltaTime();
  if (showTime > 0 || !std::exchange(isShowing, false)) return;
  Slide(HIDDEN_X, Do(this, [this] { content->SetActive(false); }));
}
