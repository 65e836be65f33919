// CheatMenu.cpp: opens and closes the pages of the testers' panel, and searches its commands.
#include "tools/cheats/CheatMenu.h"

#include "engine/core/Text.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "framework/menus/CanvasManager.h"
#include "levelscreens/hud/IngameMenu.h"
#include "menus/popups/SettingPopup.h"
#include "tools/cheats/CheatCommands.h"
#include "tools/cheats/CheatServerTimeController.h"
#include "tools/cheats/DifficultyPage.h"
#include "tools/cheats/LevelBar.h"

FIELDS_OF(CheatMenu, bar, cheatGroup, difficultyGroup, buttonShowCheat, buttonShowDifficult, textMessage, search, section,
          cheatServerTimeController)
METHODS_OF(CheatMenu, OnButtonShowCheatClick, OnButtonShowDifficultyClicked, OnClose)

// ---- Life

void CheatMenu::Open() {
  if (SettingPopup::IsTestMode()) CanvasManager::Push(identifier);
}

void CheatMenu::Awake() {
  barPlace = bar->AnchoredPosition().y;
  cheatGroup->SetActive(false);
  difficultyGroup->SetActive(false);
}

void CheatMenu::Start() { search->onChanged.Add(this, &CheatMenu::Search); }

void CheatMenu::OnEnable() {
  Listen(CanvasManager::EventOnMenuPushed, &CheatMenu::Place);
  Listen(CanvasManager::EventOnMenuPopped, &CheatMenu::Place);
}

void CheatMenu::OnClose() {
  Get<LevelBar>()->OnSpeed(1);
  CanvasManager::Pop(identifier);
}

// Escape closes the open page. If none is open, the key is meant for a popup below the bar, and closes the panel only without any
// popup.
void CheatMenu::HandleSafeChoice() {
  BaseUIMenu* popup = CanvasManager::GetCurrentMenu(eUILayer::Popup);
  if (page != ePage::None) ClosePage();
  else if (popup && !popup->IsClosing()) popup->HandleSafeChoice();
  else OnClose();
}

// ---- The pages

void CheatMenu::ShowPage(ePage wanted) {
  page = wanted;
  const bool showsCommands = page == ePage::Commands;
  const bool showsDifficulty = page == ePage::Difficulty;
  cheatGroup->SetActive(showsCommands);
  difficultyGroup->SetActive(showsDifficulty);
  CheatCommands::SetWords(buttonShowCheat, showsCommands ? "Hide Cheat" : "Show Cheat");
  CheatCommands::SetWords(buttonShowDifficult, showsDifficulty ? "Hide Difficulty" : "Show Difficulty");
  if (showsDifficulty) Get<DifficultyPage>()->ShowDifficultyAdjustment();
  cheatServerTimeController->Init();
  Tell("");
  Place();
  OnShowHideCheatGroup(showsCommands);
}

void CheatMenu::ClosePage() {
  if (page != ePage::None) ShowPage(ePage::None);
}

void CheatMenu::Tell(const std::string& message) { textMessage->SetText(message); }

// While a page is open, the bar stands at the top of the screen, and the buttons for the level are hidden.
void CheatMenu::Place() {
  constexpr float TOP = -8;
  const bool hasPage = page != ePage::None;
  LevelBar& levelBar = *Get<LevelBar>();
  levelBar.SetShown(!hasPage && CanvasManager::IsSpecificUIShown(IngameMenu::identifier));
  if (hasPage) levelBar.HideSpeeds();
  bar->SetAnchoredPosition({bar->AnchoredPosition().x, hasPage ? TOP : barPlace});
}

void CheatMenu::OnDrag(PointerEvent& event) {
  if (page != ePage::None) return;
  const float lowest = bar->Size().y - object->Size().y;
  barPlace = Clamp(barPlace + event.delta.y / Canvas::Of(object)->ScaleFactor(), lowest, 0.0f);
  Place();
}

// ---- The search

// Shows only the commands that contain each typed word, in their own text or in the title of their section.
void CheatMenu::Search(const std::string& text) {
  std::vector<std::string> words = Text::Split(Text::Lower(Text::Trim(text)), ' ');
  auto fits = [&words](const Object* part, const std::string& title) {
    std::string all = title;
    for (const Label* label : part->GetAllInChildren<Label>(true)) all += " " + Text::Lower(label->text);
    return std::ranges::all_of(words, [&all](const std::string& word) { return Text::Contains(all, word); });
  };
  bool isAnythingFound = false;
  for (const Ref<Object>& each : section) {
    std::string title = Text::Lower(each->Child(0)->GetInChildren<Label>(true)->text);
    bool hasCommands = false;
    Object* commands = each->Child(each->ChildCount() - 1);
    for (int i = 0; i < commands->ChildCount(); i++) {
      bool isWanted = fits(commands->Child(i), title);
      commands->Child(i)->SetActive(isWanted);
      if (isWanted) hasCommands = true;
    }
    each->SetActive(hasCommands);
    if (hasCommands) isAnythingFound = true;
  }
  Tell(isAnythingFound ? "" : "Nothing here has such a name");
}
