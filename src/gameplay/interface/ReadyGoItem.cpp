#include "gameplay/interface/ReadyGoItem.h"

#include "engine/animation/Tween.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/LevelTargets.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(ReadyGoItem, animator, showTargetCollect, targets)
METHODS_OF(ReadyGoItem, HideItem)

void ReadyGoItem::RunAnimationShow(Object* targetPlate) {
  constexpr float READING = 0.85f, FLIGHT = 0.3f;
  SetActive(true);
  showTargetCollect->SetData(*RollixController::I->levelConfig);
  Tweens::Kill(targets.Get());
  targets->SetLocalPosition({0, 0, 0});
  targets->SetLocalScale(1);
  CoreGameSoundExt::PlaySound("Target_woosh");
  animator->Play("ShowReadyGo", true);
  Tweens::Move(targets.Get(), targetPlate->Position(), FLIGHT).SetDelay(READING).SetEase(eEase::InQuad);
  Tweens::Scale(targets.Get(), 0.45f, FLIGHT).SetDelay(READING).SetEase(eEase::InQuad);
}

void ReadyGoItem::HideItem() {
  ForceHideItem();
  actionAfterHide();
}
