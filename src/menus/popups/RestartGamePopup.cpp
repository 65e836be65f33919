#include "menus/popups/RestartGamePopup.h"

#include "engine/core/Engine.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"

FIELDS_OF(RestartGamePopup, btnRestart)

void RestartGamePopup::Awake() {
  btnRestart->AddListener(Do(this, [] { BaseMenu::Hide(identifier, {.onComplete = Action<>(&Engine::Quit)}); }));
}
