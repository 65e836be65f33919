#include "gameplay/interface/InGameTutorial.h"

#include "framework/ui/CanvasManager.h"

FIELDS_OF(InGameTutorial)

// None that is on its way out: its player has chosen.
static BaseUIMenu* Below() {
  BaseUIMenu* menu = CanvasManager::GetCurrentMenu(eUILayer::Popup);
  return menu && !menu->IsClosing() ? menu : nullptr;
}

void InGameTutorial::HandleSafeChoice() {
  if (BaseUIMenu* menu = Below()) menu->HandleSafeChoice();
}
void InGameTutorial::HandleNextChoice() {
  if (BaseUIMenu* menu = Below()) menu->HandleNextChoice();
}
void InGameTutorial::HandleOtherKeys() {
  if (BaseUIMenu* menu = Below()) menu->HandleOtherKeys();
}
