// ReadyGoItem.cpp: the goal is shown, and flies to its place.
#include "levelscreens/start/ReadyGoItem.h"

#include "engine/tweens/Tween.h"
#include "level/config/LevelConfig.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/LevelStatus.h"
#include "levelscreens/hud/LevelTargets.h"

// Shows the goal large, then shrinks it towards the plate that RunAnimationShow has stored, and at
// last hides the whole item.
FIELDS_OF(ReadyGoItem, animator, showTargetCollect, targets)
METHODS_OF(ReadyGoItem, LetRoll, HideItem)

void ReadyGoItem::RunAnimationShow(Object* targetPlate) {
  plate = targetPlate;
  SetActive(true);
  showTargetCollect->SetData(*LevelStatus::Now().levelConfig);
  // A tween left from an earlier run would go on moving the goal after place and scale are reset
  // below.
  Tweens::Kill(targets.Get());
  targets->SetLocalPosition({0, 0, 0});
  targets->SetLocalScale(1);
  CoreGameSoundExt::PlaySound("Target_woosh");
  animator->Play("ShowReadyGo", true);
}

void ReadyGoItem::LetRoll() { actionAfterHide(); }

void ReadyGoItem::HideItem() {
  constexpr float SECONDS = 0.3f, END_SCALE = 0.45f;
  Tweens::Move(targets.Get(), plate->Position(), SECONDS).SetEase(eEase::InQuad);
  // Both tweens last 0.3 seconds, so the item is hidden just as the goal arrives at 0.45 of its
  // size.
  Tweens::Scale(targets.Get(), END_SCALE, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(this, [this] { ForceHideItem(); }));
}
