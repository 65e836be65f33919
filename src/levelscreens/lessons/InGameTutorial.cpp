// InGameTutorial.cpp: the lesson about a new power.
#include "levelscreens/lessons/InGameTutorial.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/CanvasManager.h"
#include "levelscreens/start/BoosterPrePlayItem.h"
#include "player/GameData.h"

FIELDS_OF(PowerTutorial, mask, arrow, group, textContent, button)
METHODS_OF(PowerTutorial, OnTap)
FIELDS_OF(InGameTutorial, powerTutorial)

// ---- PowerTutorial

void PowerTutorial::ShotTutorial(Button* target, BoosterType type) {
  constexpr float SECONDS_UNTIL_POPUP_IS_OPEN = 0.35f, SECONDS_OF_FADE = 0.2f;
  targetButton = target;
  textContent->SetTerm("Tut_StartPower_" + NameOf(type));
  SetActive(true);
  Follow();
  Tweens::Kill(group.Get());
  group->alpha = 0;
  group->interactable = false;
  Tweens::Fade(group, 1, SECONDS_OF_FADE).SetDelay(SECONDS_UNTIL_POPUP_IS_OPEN).OnComplete(Do(this, [this] {
    group->interactable = true;
  }));
}

void PowerTutorial::Follow() {
  const Object* target = targetButton->object;
  const float scale = target->Parent()->Scale().x / object->Scale().x;  // Some screens draw popups larger.
  for (Object* part : {mask.Get(), arrow.Get(), button->object}) {
    part->SetPosition(target->Position());
    part->SetLocalScale(scale);
  }
}

void PowerTutorial::Update() {
  const auto* popup = targetButton ? targetButton->GetInParents<BaseUIMenu>() : nullptr;
  const bool canBeTapped = popup && !popup->IsClosing() && targetButton->ActiveInTree();
  if (!canBeTapped) return SetActive(false);
  Follow();
}

void PowerTutorial::OnTap() {
  SetActive(false);
  if (!targetButton) return;
  targetButton->Click();
  // The player may tap again and keep the power for later. It is learnt all the same.
  if (auto* item = targetButton->GetInParents<BoosterPrePlayItem>()) item->SetLearnt();
}

// ---- InGameTutorial

void InGameTutorial::OnEnable() {
  powerTutorial->SetActive(false);
  Listen(BoosterPrePlayItem::OnNewPower, &InGameTutorial::OnNewPower);
}

void InGameTutorial::OnNewPower(BoosterPrePlayItem* item) {
  // If the player has none, a tap would open the popup that sells the power.
  const bool hasPower = GameData::I->GetRandomBoosterSave(item->boosterType)->amount > 0;
  if (hasPower && !item->IsFree()) powerTutorial->ShotTutorial(item->buttonSelect, item->boosterType);
}
