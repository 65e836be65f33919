/*
 * Runs the board by a countdown in `showTime`. A collected coin slides the board in and allows 5
 * seconds, a new amount sets the rest to 1 second, and Update slides it out when the time is up.
 * `isShowing` keeps further coins from starting the slide again.
 */
#include "menus/widgets/CoinCollectViewer.h"

#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"

FIELDS_OF(CoinCollectViewer, Optional(gemCollectionHolder), content, Optional(coinIcon), textCoinAmount, Optional(coinAnimator))

static constexpr float HIDDEN_X = 250;  // where the board stands outside the screen

void CoinCollectViewer::OnEnable() {
  isShowing = false;
  textCoinAmount->SetText("0");
  content->SetActive(false);
}

void CoinCollectViewer::Slide(float x, Action<> onComplete) {
  constexpr float SLIDING_SECONDS = 0.3f;
  // A coin may call the board back while it is still sliding out, and two tweens would pull it
  // both ways.
  Tweens::Kill(content.Get());
  Tweens::MoveAnchoredX(content, x, SLIDING_SECONDS).OnComplete(onComplete);
}

void CoinCollectViewer::OnCollectedCoin() {
  constexpr float SECONDS_WITH_COINS_ON_THE_WAY = 5;
  showTime = SECONDS_WITH_COINS_ON_THE_WAY;
  if (isShowing) return;
  isShowing = true;
  content->SetAnchoredPosition({HIDDEN_X, content->AnchoredPosition().y});
  content->SetActive(true);
  Slide(0, {});
}

void CoinCollectViewer::OnCoinChanged(int value) {
  constexpr float SECONDS_TO_LOOK = 1;
  showTime = SECONDS_TO_LOOK;
  textCoinAmount->SetText("+" + std::to_string(value));
}

void CoinCollectViewer::OnCoinReachedTarget() {
  if (coinAnimator) coinAnimator->Play("Coin On", true);
}

void CoinCollectViewer::Update() {
  if (showTime <= 0) return;
  showTime -= Clock::DeltaTime();
  // OnCoinChanged starts the countdown even without a board in view; then it simply runs out.
  if (showTime > 0 || !isShowing) return;
  isShowing = false;
  Slide(HIDDEN_X, Do(this, [this] { content->SetActive(false); }));
}
