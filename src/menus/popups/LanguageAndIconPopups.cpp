/*
 * Fills a list of languages and a list of game icons when their popups awake, and from then on
 * only changes the marks on the rows. A tapped language is stored and applied at once, and the
 * menus are rebuilt behind the loading screen. A tapped icon is merely remembered until OnApply
 * sets it. Closing either popup opens the settings again.
 */
#include "menus/popups/LanguageAndIconPopups.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "engine/data/Terms.h"
#include "engine/files/Preferences.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/popups/SettingPopup.h"

FIELDS_OF(ChooseLanguageButton, button, label, imgCheck)
FIELDS_OF(ChooseLanguagePopup, languageRow, list)
FIELDS_OF(GameIconItem, icon, check, imgSelected)
FIELDS_OF(SelectGameIconPopup, prefabGameIconItem, gridContainer)
METHODS_OF(SelectGameIconPopup, OnApply)

static constexpr const char* LANGUAGE = "Language";  // preference

static Action<> BackToSettings() {
  return [] { BaseMenu::Show(SettingPopup::identifier); };
}

// ---- Language

void ChooseLanguagePopup::Apply() {
  std::string language = Preferences::GetText(LANGUAGE, DeviceInfo::Language());
  // A stored or device language without texts is passed over, and Terms keeps the language it has.
  if (std::ranges::count(Terms::Languages(), language)) Terms::SetLanguage(language);
}

// Labels take the new language by themselves. But numbers, prices and times that code has written on them don't, so all
// menus are made anew behind the loading screen.
void ChooseLanguagePopup::Choose(const std::string& language) {
  // Stored even if the language is in use already: it may have come from the device, and from now
  // on it holds as the player's choice.
  Preferences::SetText(LANGUAGE, language);
  if (language == Terms::Language() || !Terms::SetLanguage(language)) return;
  UpdateMarks();
  // ForgetMenus runs as onStarted, after the loading screen has had some frames to draw itself, so
  // the menus don't vanish in plain sight.
  LoadingMenu::Show({.onStarted = Action<>(&CanvasManager::ForgetMenus),
                     .onCompleted = Action<>([] { BaseMenu::Show(MainMenu::identifier, {}, {.isPlaySound = false}); })});
}

// What the speakers of a language call it. Its own file tells that.
static std::string OwnNameOf(const std::string& language) {
  Map<std::string, std::string> texts;
  Guarded("a language's name", [&] { Json::Read(Resources::Read("Texts/" + language, ".json"), texts); });
  // Without that entry the row shows the identifier, for example "en".
  return texts.Get("LanguageOwn_Name", language);
}

void ChooseLanguagePopup::Awake() {
  for (const std::string& language : Terms::Languages()) {
    auto* row = Instantiate(languageRow, list->content)->Get<ChooseLanguageButton>();
    row->language = language;
    row->label->SetText(OwnNameOf(language));
    row->button->AddSilentListener(Do(this, [this, language] { Choose(language); }));
    chooseLanguageButton.push_back(row);
  }
  constexpr float GREATEST_HEIGHT = 1500, HEIGHT_OF_FRAME = 222, HEIGHT_OF_ROW = 166;
  // Three languages need 222 + 3 * 166 = 720. Seven need 1384 and still fit, while eight would
  // need 1550 and are held at 1500.
  const float neededHeight = HEIGHT_OF_FRAME + HEIGHT_OF_ROW * float(chooseLanguageButton.size());
  object->SetHeight(std::min(GREATEST_HEIGHT, neededHeight));
}
void ChooseLanguagePopup::UpdateMarks() {
  for (const Ref<ChooseLanguageButton>& each : chooseLanguageButton) each->SetState(each->language == Terms::Language());
}
void ChooseLanguagePopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = BackToSettings()}); }

// ---- Icon

void GameIconItem::SetData(const AlternateIcon& config) {
  iconName = config.iconName;
  icon->SetSprite(config.source);
}
void GameIconItem::UpdateSelection(bool isUse, bool isPreview) {
  check->SetActive(isUse);
  imgSelected->SetActive(isPreview);
}

static const iOSAlternateIcon& Icons() { return FrameworkGlobalConfig::I->iOSIcon; }

void SelectGameIconPopup::Awake() {
  for (const AlternateIcon& each : Icons().AllIcons()) {
    GameIconItem* item = Instantiate(prefabGameIconItem, gridContainer)->Get<GameIconItem>();
    item->SetData(each);
    // The name is copied into the action, because `each` ends with the loop.
    Action<> choose = Do(this, [this, name = each.iconName] {
      selectedIcon = name;
      hasPicked = true;
      UpdateSelection();
    });
    item->Get<BaseButton>()->AddSilentListener(choose);
    gameIconItems.push_back(item);
  }
}

void SelectGameIconPopup::Init(const MenuParams& initParams) {
  // The selection starts at the icon in use, so a pick that was not applied last time is dropped.
  selectedIcon = iOSAlternateIcon::GetCurrentIcon();
  hasPicked = false;
  UpdateSelection();
}
// Between a tap and "Apply" the two marks stand apart: the check on the icon in use, the selection
// on the picked one.
void SelectGameIconPopup::UpdateSelection() {
  for (const Ref<GameIconItem>& each : gameIconItems)
    each->UpdateSelection(each->iconName == iOSAlternateIcon::GetCurrentIcon(), each->iconName == selectedIcon);
}

void SelectGameIconPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = BackToSettings()}); }
void SelectGameIconPopup::OnApply() {
  // Without a tap there is nothing to set, and "Apply" just closes the popup.
  if (hasPicked) Icons().SetIcon(selectedIcon);
  hasPicked = false;
  HandleSafeChoice();
}
