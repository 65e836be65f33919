// BossLooks.cpp: how a boss blinks, and which effects are shown at it.
#include "level/bosses/BossLooks.h"

#include "engine/animation/Skeleton.h"
#include "engine/render/Renderer.h"
#include "engine/tweens/Tween.h"
#include "level/bosses/BaseBoss.h"
#include "level/bosses/BossFight.h"
#include "level/session/CoreGame.h"

// The boss fades as a whole, not each of its parts.
SortingGroup* BossLooks::Group() const { return boss.figure->object->GetOrAdd<SortingGroup>(); }

void BossLooks::ShowSolid() {
  Tweens::Kill(&boss);
  Group()->color = Color();
}

void BossLooks::ShowPale(float opacity) {
  Tweens::Kill(&boss);
  Group()->color.a = opacity;
}

void BossLooks::Blink(float delay) {
  constexpr float HIGHEST_OPACITY = 0.6f;
  ShowPale(HIGHEST_OPACITY);
  Tweens::Fade(Group(), 0, SECONDS_OF_FADE)
      .SetEase(eEase::InCubic)  // so that the boss is seen longer than it is hidden
      .SetLoops(-1, eLoopType::Yoyo)
      .SetDelay(delay)
      .SetTarget(&boss);
}

void BossLooks::ShowMood() {
  const bool isAngry = boss.hp > 0 && 3 * boss.hp <= boss.maxHp;
  SwitchFx(anger, boss.baseBossConfig->angryFx, isAngry);
  SwitchFx(stageLight, boss.baseBossConfig->stageFx, BossFight::LeftAlone() == &boss);
}

void BossLooks::HideAnger() {
  if (anger) anger->SetActive(false);
}
void BossLooks::ShowAnger() {
  if (anger) anger->SetActive(true);
}

void BossLooks::End() {
  SwitchFx(anger, nullptr, false);
  SwitchFx(stageLight, nullptr, false);
  Tweens::Kill(&boss);
}

void BossLooks::SwitchFx(Ref<Object>& shown, const Ref<Object>& original, bool isOn) {
  const bool isShown = bool(shown);
  if (isOn == isShown || !GamePoolManager::IsInstanceValid()) return;
  if (isOn) {
    // Its parent is the boss, not the figure, which blinks.
    if (original) shown = GamePoolManager::FxPool()->Spawn(original, boss.object);
    return;
  }
  GamePoolManager::FxPool()->Despawn(shown);
  shown = nullptr;
}
