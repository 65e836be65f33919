#include "gameplay/interface/IngameCoinBar.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(IngameCoinBar, coinIcon, ingameCoinBar, textAmount, barGroup)

void IngameCoinBar::Awake() {
  ManualSingletonMono::Awake();
  RollixController::OnLevelLoaded.Add(this, &IngameCoinBar::OnLevelLoaded);
  RollixController::OnCollectCoin.Add(this, &IngameCoinBar::OnCollectCoin);
  RollixController::OnCollect.Add(this, &IngameCoinBar::OnCollect);
}

void IngameCoinBar::SetAlpha(float alpha) { barGroup->alpha = alpha; }

Vec3 IngameCoinBar::CoinPosition() const {
  Vec3 home = object->Position(), now = ingameCoinBar->Position();
  return coinIcon->Position() + Vec3(home.x - now.x, 0, 0);
}

// Miners count theirs on the target's plate.
void IngameCoinBar::OnLevelLoaded() {
  Tweens::Kill(ingameCoinBar.Get());
  SetAlpha(1);
  ingameCoinBar->SetLocalPosition({AWAY, 0, 0});
  needToShow = true;
  ingameCoinBar->SetActive(!RollixController::I->IsLevelBonus);
  OnCollect();
}

void IngameCoinBar::OnCollect() { textAmount->SetText("+" + std::to_string(RollixController::I->coinRewardAmount)); }

void IngameCoinBar::OnCollectCoin() {
  countdown = STAYS;
  if (!RollixController::I->IsLevelBonus && std::exchange(needToShow, false)) Slide(AWAY, 0);
}

void IngameCoinBar::Slide(float from, float to) {
  Tweens::Kill(ingameCoinBar.Get());
  ingameCoinBar->SetLocalPosition({from, 0, 0});
  Tweens::MoveLocal(ingameCoinBar.Get(), {to, 0, 0}, SLIDE).SetEase(eEase::OutQuad);
}

void IngameCoinBar::Update() {
  if (needToShow || (countdown -= CoreGameTime::deltaTime()) > 0) return;
  needToShow = true;
  Slide(0, AWAY);
}
