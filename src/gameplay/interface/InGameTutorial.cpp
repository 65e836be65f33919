#include "gameplay/interface/InGameTutorial.h"

#include "framework/ui/CanvasManager.h"

FIELDS_OF(InGameTutorial)

static BaseUIMenu* Below() { return CanvasManager::GetCurrentMenu(eUILayer::Popup); }

void InGameTutorial::HandleSafeChoice() {
  if (BaseUIMenu* menu = Below()) menu->HandleSafeChoice();
}
void InGameTutorial::HandleNextChoice() {
  if (BaseUIMenu* menu = Below()) menu->HandleNextChoice();
}
void InGameTutorial::HandleOtherKeys() {
  if (BaseUIMenu* menu = Below()) menu->HandleOtherKeys();
}
