// LevelWords.cpp: what the texts over a level look like, and where they find room.
#include "levelscreens/effects/LevelWords.h"

#include "engine/animation/Animator.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/config/ComboFxConfig.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"
#include "levelscreens/effects/FloatingTexts.h"
#include "levelscreens/hud/IngameCoinBar.h"

// Puts points, names of tokens and praise over a level. Each text is spawned at a world position
// and then handed to Place, which gathers the areas to keep free and lets `places` find room.
// Points and names come from a pool that Awake creates, and return to it once they have faded,
// while praise comes from the common effects pool. GunNear tells which gun a position belongs to,
// for placing as well as for cheering.
FIELDS_OF(LevelWords, scoreTextContainer, scoreTextObj)

void LevelWords::Awake() {
  pool = Pools::Create("Words", object);
  scoreTextObj->SetActive(false);
}

// ---- Where a text stands

BaseGun* LevelWords::GunNear(Vec3 position) {
  BaseGun* own = Session()->CurrentGun();
  // Only a match has a second gun to compare. The nearer one is taken, and the player's own if
  // both are equally far. The result can be null, so callers check it.
  BaseGun* opponents = Session()->IsPvp() ? Session()->OpponentGun.Get() : nullptr;
  if (!own || !opponents) return own;
  auto distanceTo = [position](const BaseGun* gun) { return Vec2(gun->object->Position() - position).Length(); };
  return distanceTo(opponents) < distanceTo(own) ? opponents : own;
}

// Moves a place one unit toward the gun, where a text covers less of the chain.
static Vec3 BesideChain(Vec3 position) {
  const BaseGun* gun = LevelWords::GunNear(position);
  if (!gun) return position;
  const Vec2 way = Vec2(gun->object->Position()) - Vec2(position);
  // A way of almost no length has no direction to normalize, so the position stays. Otherwise,
  // with the gun at (0, -5), a text at (0, 0) moves to (0, -1).
  const bool isAtGun = way.Length() < 1e-5f;
  return isAtGun ? position : position + Vec3(way.Normalized());
}

// Texts cover neither the gun with its loaded balls, nor the counted coins, nor the warning that few shots are left.
void LevelWords::Place(Object* word, Vec2 size, float rise) {
  constexpr float RADIUS_OF_GUN = 0.6f;
  std::vector<Rect> keepFree;
  if (const BaseGun* gun = GunNear(word->Position())) {
    const Vec2 middle = gun->object->Position();
    // A square around the gun: at (0, -3) it reaches from (-0.6, -3.6) to (0.6, -2.4).
    keepFree.push_back({middle.x - RADIUS_OF_GUN, middle.y - RADIUS_OF_GUN, 2 * RADIUS_OF_GUN, 2 * RADIUS_OF_GUN});
  }
  if (IngameCoinBar::I && IngameCoinBar::I->IsOut()) keepFree.push_back(IngameCoinBar::I->object->WorldBounds());
  const bool isWarningSeen = warning->ActiveInTree() && warning->alpha > 0;
  if (isWarningSeen) keepFree.push_back(warning->object->WorldBounds());
  // The areas were gathered in world units, but texts are placed in those of their container. Both
  // corners are converted and the size is taken from them, since the container may have a scale of
  // its own.
  for (Rect& room : keepFree) {
    const Vec2 min = scoreTextContainer->ToLocal(room.Min());
    const Vec2 max = scoreTextContainer->ToLocal(room.Max());
    room = {min.x, min.y, max.x - min.x, max.y - min.y};
  }
  places.Put(word, size, rise, std::move(keepFree));
}

// ---- Points, and the names of tokens

void LevelWords::ShowNext(std::vector<ScoreTextInfo>& waiting) {
  if (waiting.empty()) return;
  ShowPoints(waiting.front());
  waiting.erase(waiting.begin());
}

void LevelWords::ShowPoints(const ScoreTextInfo& info) {
  constexpr float SECONDS_OF_RISE = 0.7f, SECONDS_OF_FADE = 0.35f, SECONDS_TO_GROW = 0.15f;
  constexpr float RISE = 50, ROOM_BETWEEN_TEXTS = 24, START_SCALE = 0.5f;
  constexpr Color YELLOW = Color::Hex(0xffe04a);
  const bool isToken = info.Type == ScoreTextType::powerup;
  // If one shot sets off two tokens of the same kind, their name is shown once.
  const bool isAlreadySeen = isToken && shownToken && shownToken->object->ActiveInTree() && shownToken->text == info.Text;
  // shownToken may have gone back to the pool, or have been reused for points since. So it counts
  // only while it is active and still has the same text.
  if (isAlreadySeen) return;

  auto* text = pool->Spawn(scoreTextObj, scoreTextContainer);
  text->SetActive(true);
  text->SetText(info.Text);
  // A text from the pool may still have the alpha of 0 with which it faded, so its whole color is
  // set anew.
  text->color = isToken ? YELLOW : Color();
  // This comes last, so that the bot's color also replaces the yellow of a token.
  if (info.isBot) text->color = RollixGlobalConfig::I->botColor;
  text->object->SetPosition(Vec3(info.Position));
  if (isToken) shownToken = text;
  else text->object->SetAnchoredPosition(text->object->AnchoredPosition() + Vec2(0, RISE));

  const float scale = isToken ? 1.4f : 1.0f;
  const float secondsUntilFade = isToken ? 0.8f : 0.35f;
  // This comes before the tweens, since it may move the text, and the rise must start from its
  // final place. The size is that of the grown text, not of the half-sized one that appears first.
  Place(text->object, text->PreferredExtent() * scale + Vec2(ROOM_BETWEEN_TEXTS, 0), RISE);
  text->object->SetLocalScale(START_SCALE);
  Tweens::Scale(text->object, scale, SECONDS_TO_GROW).SetEase(eEase::OutBack);
  Tweens::MoveAnchoredY(text->object, text->object->AnchoredPosition().y + RISE, SECONDS_OF_RISE).SetEase(eEase::OutQuad);
  // Points are gone after 0.35 + 0.35 = 0.7 seconds, just as their rise ends. A token's name stays
  // for 1.15 seconds.
  Tweens::Fade(text, 0, SECONDS_OF_FADE)
      .SetDelay(secondsUntilFade)
      .OnComplete(Do(pool.Get(), [owner = pool.Get(), faded = Ref<Object>(text->object)] {
    if (faded) owner->Despawn(faded);
  }));
}

// ---- Praise

// The text goes back to its pool by itself.
Object* LevelWords::Float(const Ref<Object>& text, Vec3 position, Vec2 size) {
  constexpr float RISE = 30;
  Object* spawned = GamePoolManager::FxPool()->Spawn(text.Get(), scoreTextContainer);
  spawned->SetPosition(position);
  Place(spawned, size, RISE);
  return spawned;
}

static void Cheer(BaseGun* gun) {
  // A shocked gun isn't interrupted, and a gun without a state "Cheer" stays as it is.
  if (!gun || gun->isShock) return;
  auto* animator = gun->Get<Animator>();
  if (animator && animator->HasState("Cheer")) animator->Play("Cheer");
}

void LevelWords::ShowCombo(Vec3 position, int combo) {
  constexpr int FIRST_COMBO = 2;
  constexpr int FIRST_COMBO_THAT_SHAKES = 5;
  constexpr Vec2 SIZE = {300, 140};
  if (shownCombo) GamePoolManager::FxPool()->Despawn(shownCombo);
  // The longer the combo, the larger the text, and the hotter its colors.
  const float scale = std::min(1.25f, 0.85f + 0.08f * float(combo - FIRST_COMBO));
  // Combo 2 has a scale of 0.85, combo 5 one of 1.09, and from combo 7 on it stays at 1.25. The
  // room that is asked for grows with it.
  shownCombo = Float(RollixGlobalConfig::I->rollixFx.ComboTxt, BesideChain(position), SIZE * scale);
  shownCombo->SetLocalScale(scale);
  auto* text = shownCombo->Get<ComboText>();
  // Colors are counted from the first combo that is shown: combo 2 takes entry 0, combo 4 entry 2.
  // Smaller numbers take entry 0 too.
  text->LoadConfig(ComboFxConfig::I->GetConfigByCombo(std::max(combo - FIRST_COMBO, 0)));
  text->SetMultiplierText(combo);
  if (combo >= FIRST_COMBO_THAT_SHAKES) CameraShake::I->TriggerShake();
  Cheer(GunNear(position));
}

void LevelWords::ShowGapClear(Vec3 position) {
  constexpr Vec2 SIZE = {480, 70};
  // This text starts at the given position itself, while the other two kinds of praise are first
  // moved toward the gun.
  Float(RollixGlobalConfig::I->rollixFx.GapClearTxt, position, SIZE);
  CoreGameSoundExt::PlaySound("GetSpecialBall");
  Cheer(GunNear(position));
}

void LevelWords::ShowAceClear(Vec3 position) {
  constexpr Vec2 SIZE = {340, 100};
  Float(RollixGlobalConfig::I->rollixFx.AceClearTxt, BesideChain(position), SIZE);
}
