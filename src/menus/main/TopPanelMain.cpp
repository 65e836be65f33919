#include "menus/main/TopPanelMain.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/SettingPopup.h"
#include "player/GameData.h"

FIELDS_OF(TopPanelMain, TextTotalStars, CoinBarMain, ButtonSetting, ButtonStar, ImgStarIcon, ignoreClickTopBar)

static constexpr const char* STAR_INFO = "Popup/StarInfoPopup";

void TopPanelMain::Awake() {
  ButtonSetting->AddListener(Do(this, [] { BaseMenu::Show(SettingPopup::identifier); }), true);
  ButtonStar->AddListener(Do(this, [this] { OnButtonStarClicked(); }));
  void (TopPanelMain::*update)(int) = &TopPanelMain::UpdateStars;
  OnUpdateStar.Add(this, update);
}

void TopPanelMain::OnButtonStarClicked() {
  Action<> toRanking = [] { OnToRanking(); };
  if (BaseMenu::Exists(STAR_INFO)) BaseMenu::Show(STAR_INFO, {toRanking});
}

// New stars fly here first; see the home's steps.
void TopPanelMain::OnEnable() {
  if (shownStars < 0 || shownStars > GameData::I->GetStar()) UpdateStars();
}

void TopPanelMain::UpdateStars() { UpdateStars(GameData::I->GetStar()); }

// Counts from what the player saw last; the first time it is there at once.
void TopPanelMain::UpdateStars(int total) {
  Tweens::Kill(this);
  auto show = [this](int now) { TextTotalStars->SetText(Text::Format("{0:N0}", now)); };
  if (shownStars < 0 || shownStars == total) show(total);
  else Tweens::Value(this, shownStars, total, 0.7f, show).SetEase(eEase::OutQuad);
  shownStars = total;
}
