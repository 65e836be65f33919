// ChoicePopups.h: the game's language, and the picture of its program. Both lead back to the settings.
#pragma once
#include "engine/ui/ListView.h"
#include "framework/core/FrameworkGlobalConfig.h"
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class Image;
class Label;

class ChooseLanguageButton : public BaseUIComp {
  FIELDS(ChooseLanguageButton)
  Ref<BaseButton> button;
  Ref<Label> label;
  std::string language;  // "en": a file of assets/Texts
  Ref<Object> imgCheck;
  void SetState(bool isOn) { imgCheck->SetActive(isOn); }
};

// Takes the language at once, and leads home: all screens are made anew for it.
class ChooseLanguagePopup : public BaseUIMenu {
  FIELDS(ChooseLanguagePopup)
  static constexpr const char* identifier = "Popup/ChooseLanguagePopup";
  Ref<Object> languageRow;
  Ref<ScrollView> list;
  std::vector<Ref<ChooseLanguageButton>> chooseLanguageButton;  // one for each language that has texts

  // As it was chosen last; the device's language before.
  static void Apply();
  void Awake() override;
  void Init(const MenuParams& initParams) override { UpdateMarks(); }
  void HandleSafeChoice() override;

 private:
  void Choose(const std::string& language);
  void UpdateMarks();
};

class GameIconItem : public Component {
  FIELDS(GameIconItem)
  Ref<Image> icon;
  Ref<Object> check, imgSelected;  // in use; picked
  std::string iconName;
  void SetData(const AlternateIcon& config);
  void UpdateSelection(bool isUse, bool isPreview);
};

// Nothing changes before the player says so.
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
  bool isNeedApply = false;
};
