// CheatMenu.h: the testers' panel over the running game. It is a small bar, which can be dragged out of the way and opens two
// pages. One page holds commands that change the player and all features, with a search. The other shows how difficult the game
// has made the level for this player (DifficultyPage.h). During a level, the bar also has buttons for the level (LevelBar.h). The
// panel lies above the popups and doesn't pause the level.
//
// The commands stand in components beside this one: see CheatCommands.h. A new command is a method there, and a line in
// UI/CheatMenu.xml.
#pragma once
#include "engine/input/Pointer.h"
#include "framework/menus/BaseUIMenu.h"

class Button;
class CheatServerTimeController;
class InputField;
class Label;

class CheatMenu : public BaseUIMenu, public IDrag {
  FIELDS(CheatMenu)
  static constexpr const char* identifier = "CheatMenu";
  // The tester has opened or closed a page. Says whether the page of commands is open now.
  static inline Event<bool> OnShowHideCheatGroup;

  Ref<Object> bar, cheatGroup, difficultyGroup;
  Ref<Button> buttonShowCheat, buttonShowDifficult;
  Ref<Label> textMessage;
  Ref<InputField> search;
  std::vector<Ref<Object>> section;  // The groups of commands. The last child of each one holds its commands.
  Ref<CheatServerTimeController> cheatServerTimeController;

  // Opens the panel. Does nothing unless the game runs in the testers' mode.
  static void Open();

  void Awake() override;
  void Start() override;
  void Init(const MenuParams& initParams) override { Place(); }
  void OnEnable() override;
  void HandleSafeChoice() override;
  void OnDrag(PointerEvent& event) override;

  // Each button opens its page, or closes it if it is open.
  void OnButtonShowCheatClick() { ShowPage(page == ePage::Commands ? ePage::None : ePage::Commands); }
  void OnButtonShowDifficultyClicked() { ShowPage(page == ePage::Difficulty ? ePage::None : ePage::Difficulty); }
  void ClosePage();  // Does nothing if none is open.
  void OnClose();
  // Shows testers what the last command has done.
  void Tell(const std::string& message);

 private:
  enum class ePage { None, Commands, Difficulty };
  void ShowPage(ePage wanted);
  void Place();  // Puts the bar, and the buttons for the level, where they belong now.
  void Search(const std::string& text);

  ePage page = ePage::None;
  float barPlace = 0;  // The height at which the bar stands while no page is open.
};
