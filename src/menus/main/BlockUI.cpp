/*
 * Opens and closes two covers that catch touches. BlockWaitAPIMenu chooses its use in Init:
 * without parameters it waits for Hide, with them it holds a bubble until a tap starts CRDelayPop,
 * which closes it.
 */
#include "menus/main/BlockUI.h"

#include "engine/ui/Button.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"

FIELDS_OF(BlockUI)
FIELDS_OF(BlockWaitAPIMenu, button, Container, waiting)

// ---- BlockUI

BlockUI* BlockUI::Show() {
  BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier);
  return dynamic_cast<BlockUI*>(open ? open : CanvasManager::Push(identifier));
}
void BlockUI::Hide() { CanvasManager::Pop(identifier); }

void BlockUI::Init(const MenuParams&) {
  // Must come before the button's index is read: once the cover is last, taking that index pushes
  // the button one place up, above the cover.
  object->SetAsLast();
  const BaseUIMenu* buttonToPlayOn = CanvasManager::IsSpecificUIShown("ButtonQuickPlayUI");
  if (buttonToPlayOn) object->SetSiblingIndex(buttonToPlayOn->object->SiblingIndex());  // directly below it
}

// ---- BlockWaitAPIMenu

void BlockWaitAPIMenu::Awake() {
  I = this;
  button->AddListener(Do(this, [this] { DelayPop(); }));
}

BlockWaitAPIMenu* BlockWaitAPIMenu::Push(const MenuParams& initParams) {
  // If the cover is open already, the new parameters are dropped, callbacks included.
  if (!I || !I->ActiveInTree()) CanvasManager::Push(identifier, initParams);
  return I;
}
// The order must match the indices 0 to 3 that Init reads.
void BlockWaitAPIMenu::Hold(const Bubble& held) { Push({held.bubble, held.secondsFromTapToEnd, held.onTap, held.onEnd}); }
void BlockWaitAPIMenu::Hide() { CanvasManager::Pop(identifier); }

void BlockWaitAPIMenu::Init(const MenuParams& initParams) {
  const bool isForBubble = bool(initParams);
  button->getButton()->SetInteractable(isForBubble);
  waiting->SetActive(!isForBubble);
  if (Object* bubble = initParams.As<Object>(0)) bubble->SetParent(Container);
  delayTime = initParams.Get(1, 0.0f);
  callbackBeforeDelay = initParams.Get<Action<>>(2);
  callbackAfterDelay = initParams.Get<Action<>>(3);
}

void BlockWaitAPIMenu::HandleSafeChoice() {
  // The back key does nothing while a server is asked, or once a tap has begun the closing.
  if (button->getButton()->IsInteractable()) DelayPop();
}

void BlockWaitAPIMenu::DelayPop() {
  if (ActiveInTree()) StartRoutine(CRDelayPop());
}

Routine BlockWaitAPIMenu::CRDelayPop() {
  // Comes first, so that a second tap can't run the callbacks again. With a delay of 0.5, onTap
  // runs at once and onEnd half a second later, while the cover is still open.
  button->getButton()->SetInteractable(false);
  callbackBeforeDelay();
  co_await RealSeconds(double(delayTime));
  callbackAfterDelay();
  Hide();
}
