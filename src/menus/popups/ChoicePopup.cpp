/*
 * Hides the popup, then runs `callback` before `next`, in an action bound to the CanvasManager
 * instead of the closing popup.
 */
#include "menus/popups/ChoicePopup.h"

#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"

FIELDS_OF(ChoicePopup)
METHODS_OF(ChoicePopup, OnYes, Close)

void ChoicePopup::Close() { CloseThen({}); }

void ChoicePopup::CloseThen(const Action<>& next) {
  BaseMenu::Hide(UIIdentifier, {.onComplete = Do(CanvasManager::I.Get(), [after = callback, next] {
    after();
    next();
  })});
}
