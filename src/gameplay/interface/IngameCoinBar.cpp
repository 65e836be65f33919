/*
 * Slides a coin bar in when coins are collected and out again when none has come for a while, at a
 * height where it hides no chain if there is one. The object itself holds the place, and the inner
 * ingameCoinBar does the sliding. needToShow means that the bar is away: the first coin clears it
 * and places the bar, later ones renew the countdown, and Update sets it again.
 */
#include "gameplay/interface/IngameCoinBar.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(IngameCoinBar, coinIcon, ingameCoinBar, textAmount, barGroup)

void IngameCoinBar::Awake() {
  ManualSingletonMono::Awake();
  height = object->AnchoredPosition().y;
  LevelEvents::OnLevelLoaded.Add(this, &IngameCoinBar::OnLevelLoaded);
  LevelEvents::OnCollectCoin.Add(this, &IngameCoinBar::OnCollectCoin);
  LevelEvents::OnCollect.Add(this, &IngameCoinBar::OnCollect);
  LevelEvents::OnScreenChanged.Add(this, &IngameCoinBar::OnScreenChanged);
}

void IngameCoinBar::SetAlpha(float alpha) { barGroup->alpha = alpha; }

Vec3 IngameCoinBar::CoinPosition() const {
  Vec3 home = object->Position(), now = ingameCoinBar->Position();
  // Adds what the slide still has to go sideways, so that a coin aims at where the icon will rest,
  // not at where it is now.
  return coinIcon->Position() + Vec3(home.x - now.x, 0, 0);
}

// Miners count theirs on the target's plate.
void IngameCoinBar::OnLevelLoaded() {
  Tweens::Kill(ingameCoinBar.Get());
  SetAlpha(1);
  ingameCoinBar->SetLocalPosition({AWAY, 0, 0});
  needToShow = true;
  onTheWay = 0;
  ingameCoinBar->SetActive(!RollixController::I->IsLevelBonus);
  OnCollect();
}

// The coins of the closing show are the player's as they set off, and are counted as they land.
void IngameCoinBar::OnCollect() {
  // With 12 coins earned and 3 still flying, one landing leaves 2 on the way and shows +10.
  // OnLevelLoaded calls this with none under way, hence the floor at 0.
  onTheWay = std::max(0, onTheWay - 1);
  textAmount->SetText("+" + std::to_string(RollixController::I->coinRewardAmount - onTheWay));
}

void IngameCoinBar::OnCollectCoin() {
  // The bool adds 1 or 0: just the coins of the closing show are held back from the number.
  onTheWay += RollixController::I->IsClosing();
  countdown = STAYS;
  if (RollixController::I->IsLevelBonus || !std::exchange(needToShow, false)) return;
  PlaceBesideChains();
  Slide(AWAY, 0);
}

// Where chains roll, with the room that is theirs: a ball's, or that of the hole.
static std::vector<std::pair<Vec2, float>> Road() {
  constexpr float STEP = 0.2f, BALL = 0.25f, HOLE = 0.55f;
  std::vector<std::pair<Vec2, float>> road;
  for (const PathController* path : Session()->curveControllers) {
    for (float at = 0; at < path->totalLength; at += STEP) road.emplace_back(path->CalcPositionByDistance(at), BALL);
    road.emplace_back(path->CalcPositionByDistance(path->totalLength), HOLE);
  }
  return road;
}

// As near to its own height as it covers no ball.
void IngameCoinBar::PlaceBesideChains() {
  constexpr float STEP = 10, HIGHEST = -152, LOWEST = -1400;
  const float highest = Session()->IsPvp() ? height : HIGHEST;  // there are more bars in a match
  const auto road = Road();
  auto place = [this](float up) { object->SetAnchoredPosition({object->AnchoredPosition().x, up}); };
  auto isFree = [&] {
    Rect bar = object->WorldBounds();
    return std::ranges::none_of(road, [bar](const auto& each) {
      auto [at, room] = each;
      return at.x > bar.x - room && at.x < bar.Right() + room && at.y > bar.y - room && at.y < bar.Top() + room;
    });
  };
  // From a height of -300 it tries -300, then -290 and -310, then -280 and -320, and keeps the
  // first free place. In a match highest equals height, so the search goes down alone. With no
  // place free the bar returns to its own height.
  for (float aside = 0; height - aside > LOWEST; aside += STEP)
    for (float up : {height + aside, height - aside}) {
      if (up > highest) continue;
      place(up);
      if (isFree()) return;
    }
  place(height);
}

void IngameCoinBar::OnScreenChanged() {
  if (IsOut()) PlaceBesideChains();
}

void IngameCoinBar::Slide(float from, float to) {
  Tweens::Kill(ingameCoinBar.Get());
  ingameCoinBar->SetLocalPosition({from, 0, 0});
  Tweens::MoveLocal(ingameCoinBar.Get(), {to, 0, 0}, SLIDE).SetEase(eEase::OutQuad);
}

void IngameCoinBar::Update() {
  // While the bar is away the countdown does not run, as the first test ends the condition.
  if (needToShow || (countdown -= CoreGameTime::deltaTime()) > 0) return;
  needToShow = true;
  Slide(0, AWAY);
}
