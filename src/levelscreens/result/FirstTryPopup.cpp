// FirstTryPopup.cpp: the stamp rises, waits to be read, and flies to its level.
#include "levelscreens/result/FirstTryPopup.h"

#include "engine/core/Clock.h"
#include "engine/tweens/Tween.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "menus/main/MainMenu.h"
#include "menus/map/LevelItem.h"

FIELDS_OF(FirstTryPopup, firsTryTagFake, targetPosY)

void FirstTryPopup::Init(const MenuParams& initParams) {
  targetLevelItem = initParams.As<LevelItem>(0);
  if (targetLevelItem) PlayAnim();
  StartRoutine(CRLeave());
}

// If the player turns to another page of the home, the level isn't seen any more.
void FirstTryPopup::OnEnable() { Listen(MainMenu::OnChangeAreaMenu, &FirstTryPopup::OnChangeArea); }

// Closes the popup even if its flight never ends, so that it can't keep the player from the next level.
Routine FirstTryPopup::CRLeave() {
  constexpr float LONGEST_SECONDS = 1.5f;
  co_await Seconds(LONGEST_SECONDS);
  HideAndForceStopAnimFly();
}

void FirstTryPopup::PlayAnim() {
  constexpr float SECONDS_TO_RISE = 0.4f, SECONDS_TO_READ = 0.4f, SECONDS_OF_FLIGHT = 0.3f, END_SCALE = 0.3f;
  Object* stamp = firsTryTagFake;
  Tweens::Kill(stamp);
  stamp->SetLocalPosition({0, 0, 0});
  stamp->SetLocalScale(0);
  Vec3 top = stamp->Position();
  top.y = targetPosY->Position().y;
  SoundController::I->PlaySound(eSoundInfoType::play_clear);
  Tweens::Sequence()
      .Append(Tweens::Scale(stamp, 1, SECONDS_TO_RISE).SetEase(eEase::Linear))
      .Join(Tweens::Move(stamp, top, SECONDS_TO_RISE).SetEase(eEase::Linear))
      .AppendInterval(SECONDS_TO_READ)
      .Append(Tweens::Move(stamp, targetLevelItem->object->Position(), SECONDS_OF_FLIGHT).SetEase(eEase::InQuad))
      .Join(Tweens::Scale(stamp, END_SCALE, SECONDS_OF_FLIGHT).SetEase(eEase::InQuad))
      .OnComplete(Do(this, [this] {
    SoundController::I->PlaySound(eSoundInfoType::bubble_fall);
    if (targetLevelItem) targetLevelItem->PlayFirstTryAnim();
    BaseMenu::Hide(identifier, {.isPlaySound = false});
  }));
}

void FirstTryPopup::HideAndForceStopAnimFly() {
  auto* popup = dynamic_cast<FirstTryPopup*>(BaseMenu::GetMenu(identifier));
  if (!popup || !BaseMenu::IsShow(identifier)) return;
  Tweens::Kill(popup->firsTryTagFake.Get());
  if (popup->targetLevelItem) popup->targetLevelItem->UpdateFirstTryUI(true);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
