/*
 * Leads the player to tap one new power. InGameTutorial listens for OnNewPower and hands the
 * item's button to PowerTutorial, which lays mask, arrow and a button of its own over it, follows
 * it frame by frame and hides once the target or its menu goes. A tap there is passed on to the
 * real button.
 */
#include "gameplay/interface/InGameTutorial.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/CanvasManager.h"
#include "gameplay/interface/BoosterPrePlayItem.h"
#include "player/GameData.h"

FIELDS_OF(PowerTutorial, mask, arrow, group, textContent, button)
METHODS_OF(PowerTutorial, OnTap)
FIELDS_OF(InGameTutorial, powerTutorial)

// ---- PowerTutorial

// The card that holds the button is still opening.
void PowerTutorial::ShotTutorial(Button* target, BoosterType type) {
  constexpr float OPENING = 0.35f, FADE = 0.2f;
  targetButton = target;
  textContent->SetTerm("Tut_StartPower_" + NameOf(type));
  SetActive(true);
  Follow();
  Tweens::Kill(group.Get());
  group->alpha = 0;
  // Taps do not count until the hint is fully seen, 0.35 + 0.2 = 0.55 s after the call, when the
  // card should lie still.
  group->interactable = false;
  Tweens::Fade(group, 1, FADE).SetDelay(OPENING).OnComplete(Do(this, [this] { group->interactable = true; }));
}

void PowerTutorial::Follow() {
  const Object* target = targetButton->object;
  for (Object* part : {mask.Get(), arrow.Get(), button->object}) {
    part->SetPosition(target->Position());
    // A card at scale 1.2 under a hint at scale 1 gives 1.2, so that mask and arrow still fit the
    // button.
    part->SetLocalScale(target->Parent()->Scale().x / object->Scale().x);  // its card may be drawn larger
  }
}

void PowerTutorial::Update() {
  auto* menu = targetButton ? targetButton->GetInParents<BaseUIMenu>() : nullptr;
  if (!menu || menu->IsClosing() || !targetButton->ActiveInTree()) return SetActive(false);
  Follow();
}

void PowerTutorial::OnTap() {
  SetActive(false);
  if (!targetButton) return;
  targetButton->Click();
  if (auto* item = targetButton->GetInParents<BoosterPrePlayItem>()) item->SetLearnt();  // he may still keep it for later
}

// ---- InGameTutorial

void InGameTutorial::OnEnable() {
  powerTutorial->SetActive(false);
  Listen(BoosterPrePlayItem::OnNewPower, &InGameTutorial::OnNewPower);
}

// Without any in stock the tap would lead into its sale.
void InGameTutorial::OnNewPower(BoosterPrePlayItem* item) {
  if (GameData::I->GetRandomBoosterSave(item->boosterType)->amount > 0 && !item->IsFree())
    powerTutorial->ShotTutorial(item->buttonSelect, item->boosterType);
}
