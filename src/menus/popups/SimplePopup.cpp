/*
 * Gives many layouts the same behaviour. Each layout is hidden by its own UIIdentifier, and the
 * action given at opening runs after closing.
 */
#include "menus/popups/SimplePopup.h"

#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"

FIELDS_OF(SimplePopup, Optional(ListButtonOk), Optional(ListButtonClose))

void SimplePopup::Awake() {
  for (const Ref<BaseButton>& button : ListButtonOk) button->AddSilentListener({this, &SimplePopup::HandleSafeChoice});
  // The empty action replaces `callback`, which therefore doesn't run.
  for (const Ref<BaseButton>& button : ListButtonClose) button->AddSilentListener(Do(this, [this] { Close({}); }));
}

void SimplePopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  // A value set for one showing must not last into the next, so callers set it after Init.
  forceHideBlackBackground = false;
}

void SimplePopup::Close(const Action<>& then) {
  BaseMenu::Hide(UIIdentifier, {.isForceHideBlackUI = forceHideBlackBackground, .onComplete = then});
}
