// IngameMenu.Texts.cpp: texts that rise over a level, and coins, bombs and lights that fly over it.
#include "gameplay/interface/IngameMenu.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/FloatingTexts.h"
#include "gameplay/interface/IngameCoinBar.h"
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"
#include "gameplay/interface/TargetViewer.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "menus/widgets/TimeBoardIngame.h"

// ---- Where a text stands

// The gun whose shot has caused something there. In a match that is the nearer one of the two.
static BaseGun* GunNear(Vec3 position) {
  BaseGun* own = Session()->CurrentGun();
  BaseGun* opponents = Session()->IsPvp() ? Session()->OpponentGun.Get() : nullptr;
  if (!own || !opponents) return own;
  auto distanceTo = [position](const BaseGun* gun) { return Vec2(gun->object->Position() - position).Length(); };
  return distanceTo(opponents) < distanceTo(own) ? opponents : own;
}

// Moves a place one unit toward the gun, where a text covers less of the chain.
static Vec3 BesideChain(Vec3 position) {
  const BaseGun* gun = GunNear(position);
  if (!gun) return position;
  const Vec2 way = Vec2(gun->object->Position()) - Vec2(position);
  const bool isAtGun = way.Length() < 1e-5f;
  return isAtGun ? position : position + Vec3(way.Normalized());
}

// Texts cover neither the gun with its loaded balls, nor the counted coins, nor the warning that few shots are left.
void IngameMenu::PlaceWord(Object* word, Vec2 size, float rise) {
  constexpr float RADIUS_OF_GUN = 0.6f;
  std::vector<Rect> keepFree;
  if (const BaseGun* gun = GunNear(word->Position())) {
    const Vec2 middle = gun->object->Position();
    keepFree.push_back({middle.x - RADIUS_OF_GUN, middle.y - RADIUS_OF_GUN, 2 * RADIUS_OF_GUN, 2 * RADIUS_OF_GUN});
  }
  if (IngameCoinBar::I && IngameCoinBar::I->IsOut()) keepFree.push_back(IngameCoinBar::I->object->WorldBounds());
  const bool isWarningSeen = last5ShotObject->ActiveInTree() && last5ShotObject->alpha > 0;
  if (isWarningSeen) keepFree.push_back(last5ShotObject->object->WorldBounds());
  for (Rect& room : keepFree) {
    const Vec2 min = scoreTextContainer->ToLocal(room.Min());
    const Vec2 max = scoreTextContainer->ToLocal(room.Max());
    room = {min.x, min.y, max.x - min.x, max.y - min.y};
  }
  words.Put(word, size, rise, std::move(keepFree));
}

// ---- Points, and the names of tokens

// One text in each frame, so that PlaceWord knows the place of the one before.
void IngameMenu::ShowNextText() {
  std::vector<ScoreTextInfo>& waiting = Session()->scoreTextQueue;
  if (waiting.empty()) return;
  ShowTextScore(waiting.front());
  waiting.erase(waiting.begin());
}

void IngameMenu::ShowTextScore(const ScoreTextInfo& info) {
  constexpr float SECONDS_OF_RISE = 0.7f, SECONDS_OF_FADE = 0.35f, SECONDS_TO_GROW = 0.15f;
  constexpr float RISE = 50, ROOM_BETWEEN_TEXTS = 24, START_SCALE = 0.5f;
  constexpr Color YELLOW = Color::Hex(0xffe04a);
  const bool isToken = info.Type == ScoreTextType::powerup;
  // If one shot sets off two tokens of the same kind, their name is shown once.
  const bool isAlreadySeen = isToken && shownToken && shownToken->object->ActiveInTree() && shownToken->text == info.Text;
  if (isAlreadySeen) return;

  auto* text = coins->Spawn(scoreTextObj, scoreTextContainer);
  text->SetActive(true);
  text->SetText(info.Text);
  text->color = isToken ? YELLOW : Color();
  if (info.isBot) text->color = RollixGlobalConfig::I->botColor;
  text->object->SetPosition(Vec3(info.Position));
  if (isToken) shownToken = text;
  else text->object->SetAnchoredPosition(text->object->AnchoredPosition() + Vec2(0, RISE));

  const float scale = isToken ? 1.4f : 1.0f;
  const float secondsUntilFade = isToken ? 0.8f : 0.35f;
  PlaceWord(text->object, text->PreferredExtent() * scale + Vec2(ROOM_BETWEEN_TEXTS, 0), RISE);
  text->object->SetLocalScale(START_SCALE);
  Tweens::Scale(text->object, scale, SECONDS_TO_GROW).SetEase(eEase::OutBack);
  Tweens::MoveAnchoredY(text->object, text->object->AnchoredPosition().y + RISE, SECONDS_OF_RISE).SetEase(eEase::OutQuad);
  Tweens::Fade(text, 0, SECONDS_OF_FADE).SetDelay(secondsUntilFade).OnComplete(Do(this, [this, faded = Ref<Object>(text->object)] {
    if (faded) coins->Despawn(faded);
  }));
}

// ---- Praise

// The text goes back to its pool by itself.
Object* IngameMenu::FloatText(const Ref<Object>& text, Vec3 position, Vec2 size) {
  constexpr float RISE = 30;
  Object* spawned = GamePoolManager::FxPool()->Spawn(text.Get(), scoreTextContainer);
  spawned->SetPosition(position);
  PlaceWord(spawned, size, RISE);
  return spawned;
}

static void Cheer(BaseGun* gun) {
  if (!gun || gun->isShock) return;
  auto* animator = gun->Get<Animator>();
  if (animator && animator->HasState("Cheer")) animator->Play("Cheer");
}

void IngameMenu::ShowComboText(Vec3 position, int combo) {
  constexpr int FIRST_COMBO = 2;
  constexpr int FIRST_COMBO_THAT_SHAKES = 5;
  constexpr Vec2 SIZE = {300, 140};
  const bool isPlayers = GunNear(position) == Session()->CurrentGun();
  if (isPlayers) FlyCharge(position);
  if (shownCombo) GamePoolManager::FxPool()->Despawn(shownCombo);
  // The longer the combo, the larger the text, and the hotter its colors.
  const float scale = std::min(1.25f, 0.85f + 0.08f * float(combo - FIRST_COMBO));
  shownCombo = FloatText(RollixGlobalConfig::I->rollixFx.ComboTxt, BesideChain(position), SIZE * scale);
  shownCombo->SetLocalScale(scale);
  auto* text = shownCombo->Get<ComboText>();
  text->LoadConfig(ComboFxConfig::I->GetConfigByCombo(std::max(combo - FIRST_COMBO, 0)));
  text->SetMultiplierText(combo);
  if (combo >= FIRST_COMBO_THAT_SHAKES) CameraShake::I->TriggerShake();
  Cheer(GunNear(position));
}

void IngameMenu::ShowGapClearText(Vec3 position) {
  constexpr Vec2 SIZE = {480, 70};
  FloatText(RollixGlobalConfig::I->rollixFx.GapClearTxt, position, SIZE);
  CoreGameSoundExt::PlaySound("GetSpecialBall");
  Cheer(GunNear(position));
}

void IngameMenu::ShowAceClearText(Vec3 position) {
  constexpr Vec2 SIZE = {340, 100};
  FloatText(RollixGlobalConfig::I->rollixFx.AceClearTxt, BesideChain(position), SIZE);
}

// ---- The closing show

void IngameMenu::ShowPreComplete() {
  constexpr int FIRST_LEVEL_WITH_SKIP = 10;  // Before that the player sees the whole show.
  // The player may be about to shoot as the level is won. That tap must not skip the show.
  constexpr float SECONDS_UNTIL_SKIP = 0.6f;
  constexpr float SECONDS_SEEN = 1.8f;
  if (Session()->LevelIndex >= FIRST_LEVEL_WITH_SKIP)
    Tweens::DelayedCall(SECONDS_UNTIL_SKIP, Do(this, [this] { ShowSkipText(); }), false).SetTarget(Session()->object);
  CoreGameSoundExt::PlaySound("WinJingle");
  PreComplete->SetActive(true);
  ShrinkPreComplete(SECONDS_SEEN);
}

void IngameMenu::ShrinkPreComplete(float delay) {
  constexpr float SECONDS = 0.2f;
  Tweens::Scale(PreComplete, 0, SECONDS).SetDelay(delay).SetEase(eEase::InQuad).OnComplete(Do(this, [this] {
    PreComplete->SetActive(false);
  }));
}

void IngameMenu::ShowSkipText() {
  constexpr float SECONDS = 0.5f;
  touchToSkip->SetActive(true);
  touchToSkip->Get<Button>()->SetInteractable(true);
  skipText->SetAlpha(0);
  Tweens::Fade(skipText.Get(), 1, SECONDS).SetEase(eEase::OutExpo);
}

void IngameMenu::HideSkipText() {
  constexpr float SECONDS = 0.2f;
  touchToSkip->Get<Button>()->SetInteractable(false);
  Tweens::Kill(skipText.Get());
  Tweens::Fade(skipText.Get(), 0, SECONDS).OnComplete(Do(this, [this] { touchToSkip->SetActive(false); }));
}

void IngameMenu::OnClickTouchToSkip() {
  Session()->SkipStepEndGame();
  HideSkipText();
  Tweens::Kill(PreComplete.Get());
  ShrinkPreComplete(0);
}

void IngameMenu::ShowTimeLeft(float seconds) { targetGroup->timeBoard->SetTimeLocal(seconds); }

// ---- Coins

// On levels with a miner, coins are the goal, and are counted there.
Object* IngameMenu::CoinCounter() const {
  const bool areCoinsGoal = Session()->IsLevelBonus || !IngameCoinBar::I;
  return areCoinsGoal ? targetGroup->GetTargetGroupTranform() : IngameCoinBar::I->coinIcon.Get();
}

Vec3 IngameMenu::CoinPosition() const {
  const Object* counter = CoinCounter();
  const bool isCoinBar = IngameCoinBar::I && counter == IngameCoinBar::I->coinIcon.Get();
  return isCoinBar ? IngameCoinBar::I->CoinPosition() : counter->Position();  // The coin bar may still be sliding in.
}

Object* IngameMenu::SpawnCoinFly() {
  Object* coin = coins->Spawn(coinTemplate.Get(), object);
  coin->SetActive(true);
  return coin;
}

void IngameMenu::DespawnCoinFly(Object* coin) {
  constexpr float START_SCALE = 1.35f, SECONDS = 0.25f;
  coins->Despawn(coin);
  Object* counter = CoinCounter();
  Tweens::Kill(counter);
  counter->SetLocalScale(START_SCALE);
  Tweens::Scale(counter, 1, SECONDS).SetEase(eEase::OutBack);
}

// ---- The bomb

IngameMenu_BoosterButtonObj* IngameMenu::BoosterItem(BoosterType type) const {
  for (const Ref<IngameMenu_BoosterButtonObj>& item : boosterItemList)
    if (item->type == type) return item;
  return nullptr;
}

Vec3 IngameMenu::BoosterPosition(BoosterType type) const {
  const IngameMenu_BoosterButtonObj* item = BoosterItem(type);
  return item ? item->object->Position() : LevelView::BoosterPosition(type);
}

// A light flies from a combo to the bomb's button, which combos fill.
void IngameMenu::FlyCharge(Vec3 from) {
  constexpr float SECONDS = 0.6f, BEND = 0.9f;
  if (!LevelBoosters::I->isBombUnlocked || LevelBoosters::I->BombActivationCounter() <= 0) return;
  Object* charge = coins->Spawn(fillBoomPS1.Get(), object);
  charge->SetActive(true);
  charge->SetPosition(from);
  const Vec3 end = BoosterPosition(BoosterType::ColorBomb);
  const bool isFromLeft = from.x < 0;  // The curve leads over the middle of the screen.
  const Vec3 bend = (from + end) * 0.5f + Vec3(isFromLeft ? BEND : -BEND, 0, 0);
  Tweens::Path(charge, {bend, end}, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(this, [this, charge = Ref<Object>(charge)] {
    if (charge) coins->Despawn(charge);
  }));
}

// The bomb swells at its button, then flies in an arc to the gun, which may move meanwhile.
void IngameMenu::PlayAnimSpawnBombBooster(const Object* gun, float angle, bool isBot, Action<> onComplete) {
  constexpr float SECONDS_TO_SWELL = 1 / 6.0f, SECONDS_OF_FLIGHT = 1 / 6.0f;
  constexpr float SWOLLEN = 1.35f, SMALL = 0.85f;
  constexpr float SUM_OF_HEIGHTS = 3;  // The computer's bomb comes from above, as far as the player's comes from below.
  const RollixFx& effects = RollixGlobalConfig::I->rollixFx;
  Vec3 start = BoosterPosition(BoosterType::ColorBomb);
  if (isBot) start.y = SUM_OF_HEIGHTS - start.y;
  else if (effects.BombBoosterCreateFx) GamePoolManager::SpawnFx(effects.BombBoosterCreateFx, start);
  if (!effects.FillBombFx) return onComplete();

  Object* bomb = GamePoolManager::SpawnFx(effects.FillBombFx, start);
  const float fullScale = bomb->LocalScale().x;
  Tweens::Scale(bomb, fullScale * SWOLLEN, SECONDS_TO_SWELL).SetEase(eEase::OutBack);
  Tweens::Scale(bomb, fullScale * SMALL, SECONDS_OF_FLIGHT).SetDelay(SECONDS_TO_SWELL);
  Tweens::Rotate(bomb, angle, SECONDS_OF_FLIGHT).SetDelay(SECONDS_TO_SWELL);
  auto fly = [bomb, start, gun = Ref<const Object>(gun)](float part) {
    if (!gun) return;
    const Vec2 way = gun->Position() - start;
    const Vec2 aside = Vec2(-way.y, way.x) * (way.x < 0 ? -1.0f : 1.0f);
    bomb->SetPosition(start + Vec3(way * part + aside * (part * (1 - part))));
  };
  Tweens::Value(bomb, 0, 1, SECONDS_OF_FLIGHT, fly)
      .SetDelay(SECONDS_TO_SWELL)
      .SetEase(eEase::InOutSine)
      .OnComplete(Do(this, [bomb, onComplete] {
    GamePoolManager::FxPool()->Despawn(bomb);
    onComplete();
  }));
}
