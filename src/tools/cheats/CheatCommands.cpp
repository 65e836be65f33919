// CheatCommands.cpp: passes messages on to the testers' panel, and brings the home up to date after a command.
#include "tools/cheats/CheatCommands.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/main/MainMenu.h"
#include "tools/cheats/CheatMenu.h"

FIELDS_OF(CheatCommands)

void CheatCommands::SetWords(const Ref<Button>& button, const std::string& words) {
  button->GetInChildren<Label>(true)->SetText(words);
}

void CheatCommands::Tell(const std::string& message) const { Get<CheatMenu>()->Tell(message); }
void CheatCommands::ClosePage() const { Get<CheatMenu>()->ClosePage(); }

// If the home isn't open, there is nothing to do: it reads the player's progress when it opens.
void CheatCommands::ShowHome() {
  if (!BaseMenu::IsShow(MainMenu::identifier)) return;
  MainMenu::ChooseAreaMenu(eAreaMenu::Main);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  if (AreaMenuMain::I) AreaMenuMain::I->UpdateUI(true);
}
