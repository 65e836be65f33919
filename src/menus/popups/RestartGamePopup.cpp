/*
 * Ends the game when the player taps the button.
 */
#include "menus/popups/RestartGamePopup.h"

#include "engine/core/Engine.h"
#include "framework/ui/BaseButton.h"

FIELDS_OF(RestartGamePopup, btnRestart)

void RestartGamePopup::Awake() { btnRestart->AddListener(Action<>(&Engine::Quit)); }
