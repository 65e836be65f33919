// LanguageAndIconPopups.h: popups in which the player chooses the game's language, and the icon that the game has on the device. Both
// lead back to the settings.
#pragma once
#include "engine/lists/ListView.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class Image;
class Label;

// ChooseLanguageButton: a row of the list of languages.
class ChooseLanguageButton : public BaseUIComp {
  FIELDS(ChooseLanguageButton)
  Ref<BaseButton> button;
  Ref<Label> label;
  std::string language;  // the name of a file in assets/Texts, for example "en"
  Ref<Object> imgCheck;
  void SetState(bool isOn) { imgCheck->SetActive(isOn); }
};

// ChooseLanguagePopup: a tap changes the language at once. The game then makes all screens anew, and shows the home.
class ChooseLanguagePopup : public BaseUIMenu {
  FIELDS(ChooseLanguagePopup)
  static constexpr const char* identifier = "Popup/ChooseLanguagePopup";
  Ref<Object> languageRow;
  Ref<ScrollView> list;
  std::vector<Ref<ChooseLanguageButton>> chooseLanguageButton;  // one for each language that has texts

  // At the start of the game: takes the language that the player has chosen, or else that of the device.
  static void Apply();
  void Awake() override;
  void Init(const MenuParams& initParams) override { UpdateMarks(); }
  void HandleSafeChoice() override;

 private:
  void Choose(const std::string& language);
  void UpdateMarks();
};

// GameIconItem: one icon to choose from.
class GameIconItem : public Component {
  FIELDS(GameIconItem)
  Ref<Image> icon;
  Ref<Object> check;  // The game has this icon now.
  Ref<Object> imgSelected;  // The player has picked it.
  std::string iconName;
  void SetData(const AlternateIcon& config);
  void UpdateSelection(bool isUse, bool isPreview);
};

// SelectGameIconPopup: the game gets the picked icon when the player taps on "Apply".
class SelectGameIconPopup : public BaseUIMenu {
  FIELDS(SelectGameIconPopup)
  static constexpr const char* identifier = "Popup/SelectGameIconPopup";
  Ref<Object> prefabGameIconItem, gridContainer;

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnApply();

 private:
  void UpdateSelection();
  std::vector<Ref<GameIconItem>> gameIconItems;
  std::string selectedIcon;
  bool hasPicked = false;
};
