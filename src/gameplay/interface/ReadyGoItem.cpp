// ReadyGoItem.cpp: the goal is shown, and flies to its place.
#include "gameplay/interface/ReadyGoItem.h"

#include "engine/animation/Tween.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/LevelTargets.h"
#include "gameplay/session/LevelConfig.h"
#include "gameplay/session/LevelStatus.h"

FIELDS_OF(ReadyGoItem, animator, showTargetCollect, targets)
METHODS_OF(ReadyGoItem, LetRoll, HideItem)

void ReadyGoItem::RunAnimationShow(Object* targetPlate) {
  // HideItem needs the plate later, when the clip calls it without a parameter.
  plate = targetPlate;
  SetActive(true);
  showTargetCollect->SetData(*LevelStatus::Now().levelConfig);
  // The last flight left the targets small and at the plate. A tween still running would pull them
  // there again, so it is stopped before the reset.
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
  // Both tweens last 0.3 seconds, so the end of the scaling is also the end of the flight.
  Tweens::Scale(targets.Get(), END_SCALE, SECONDS).SetEase(eEase::InQuad).OnComplete(Do(this, [this] { ForceHideItem(); }));
}
