// IngameCoinBar.cpp: counts the coins of a level, and keeps the bar beside the chains.
#include "levelscreens/hud/IngameCoinBar.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/effects/PathRoom.h"

FIELDS_OF(IngameCoinBar, coinIcon, ingameCoinBar, textAmount, barGroup)

static constexpr float AWAY = 300;  // how far the bar slides to hide beside the screen

void IngameCoinBar::Awake() {
  ManualSingletonMono::Awake();
  height = object->AnchoredPosition().y;
  LevelEvents::OnLevelLoaded.Add(this, &IngameCoinBar::OnLevelLoaded);
  LevelEvents::OnCollectCoin.Add(this, &IngameCoinBar::OnCoinSetOut);
  LevelEvents::OnCollect.Add(this, &IngameCoinBar::OnCoinArrived);
  LevelEvents::OnScreenChanged.Add(this, &IngameCoinBar::OnScreenChanged);
}

void IngameCoinBar::SetAlpha(float alpha) { barGroup->alpha = alpha; }

Vec3 IngameCoinBar::CoinPosition() const {
  const float remainingWay = object->Position().x - ingameCoinBar->Position().x;
  return coinIcon->Position() + Vec3(remainingWay, 0, 0);
}

// On levels with a miner, coins are the goal, and are counted there.
void IngameCoinBar::OnLevelLoaded() {
  Tweens::Kill(ingameCoinBar.Get());
  SetAlpha(1);
  ingameCoinBar->SetLocalPosition({AWAY, 0, 0});
  needToShow = true;
  onTheWay = 0;
  ingameCoinBar->SetActive(!RollixController::I->IsLevelBonus);
  OnCoinArrived();
}

// Coins of the closing show belong to the player as soon as they set out, but the bar counts them only now.
void IngameCoinBar::OnCoinArrived() {
  onTheWay = std::max(0, onTheWay - 1);
  textAmount->SetText("+" + std::to_string(RollixController::I->coinRewardAmount - onTheWay));
}

void IngameCoinBar::OnCoinSetOut() {
  constexpr float SECONDS_SEEN = 2;
  if (RollixController::I->IsClosing()) onTheWay++;
  countdown = SECONDS_SEEN;
  if (RollixController::I->IsLevelBonus || !needToShow) return;
  needToShow = false;
  PlaceBesideChains();
  Slide(AWAY, 0);
}

// ---- Its place

// Tries heights farther and farther from the usual one, until the bar covers no chain.
void IngameCoinBar::PlaceBesideChains() {
  constexpr float STEP = 10, HIGHEST = -152, LOWEST = -1400;
  const float highest = Session()->IsPvp() ? height : HIGHEST;  // In a match other bars are above it.
  const PathRoom room({.aroundBalls = 0.25f, .aroundHole = 0.55f, .step = 0.2f});
  auto moveTo = [this](float newHeight) { object->SetAnchoredPosition({object->AnchoredPosition().x, newHeight}); };
  for (float away = 0; height - away > LOWEST; away += STEP) {
    for (float tried : {height + away, height - away}) {
      if (tried > highest) continue;
      moveTo(tried);
      if (room.IsFree(object->WorldBounds())) return;
    }
  }
  moveTo(height);
}

void IngameCoinBar::OnScreenChanged() {
  if (!needToShow) PlaceBesideChains();
}

void IngameCoinBar::Slide(float from, float to) {
  constexpr float SECONDS = 0.25f;
  Tweens::Kill(ingameCoinBar.Get());
  ingameCoinBar->SetLocalPosition({from, 0, 0});
  Tweens::MoveLocal(ingameCoinBar.Get(), {to, 0, 0}, SECONDS).SetEase(eEase::OutQuad);
}

void IngameCoinBar::Update() {
  if (needToShow) return;
  countdown -= CoreGameTime::deltaTime();
  if (countdown > 0) return;
  needToShow = true;
  Slide(0, AWAY);
}
