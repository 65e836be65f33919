/*
 * Runs the star counter and opens the popups behind the bar's two buttons. Totals reach CountTo
 * through OnUpdateStar or UpdateStars, and shownStars remembers the last one.
 */
#include "menus/main/TopPanelMain.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/SettingPopup.h"
#include "player/GameData.h"

FIELDS_OF(TopPanelMain, TextTotalStars, CoinBarMain, ButtonSetting, ButtonStar, ImgStarIcon, ignoreClickTopBar)

static constexpr const char* STAR_INFO = "Popup/StarInfoPopup";

void TopPanelMain::Awake() {
  ButtonSetting->AddSilentListener(Do(this, [] { BaseMenu::Show(SettingPopup::identifier); }));
  ButtonStar->AddListener(Do(this, [this] { OnButtonStarClicked(); }));
  OnUpdateStar.Add(this, &TopPanelMain::CountTo);
}

void TopPanelMain::OnButtonStarClicked() {
  // The popup gets this action as a parameter and so needs no knowledge of the bar.
  Action<> toRanking = [] { OnToRanking(); };
  if (BaseMenu::Exists(STAR_INFO)) BaseMenu::Show(STAR_INFO, {toRanking});
}

// If the player has more stars than the counter shows, these fly here first: see HomeFlights.cpp.
void TopPanelMain::OnEnable() {
  const bool isFirstTime = shownStars < 0;
  // Fewer stars than shown are corrected here, as nothing flies in for a loss.
  if (isFirstTime || shownStars > GameData::I->GetStar()) UpdateStars();
}

void TopPanelMain::UpdateStars() { CountTo(GameData::I->GetStar()); }

void TopPanelMain::CountTo(int total) {
  constexpr float COUNTING_SECONDS = 0.7f;
  Tweens::Kill(this);
  auto show = [this](int now) { TextTotalStars->SetText(Text::Format("{0:N0}", now)); };
  const bool isFirstTime = shownStars < 0;
  // An equal total is written directly, because the tween killed above may have stopped halfway.
  if (isFirstTime || shownStars == total) show(total);
  else Tweens::Value(this, shownStars, total, COUNTING_SECONDS, show).SetEase(eEase::OutQuad);
  // This is the target, not the number on screen: a call during a run from 10 to 15 counts on from
  // 15.
  shownStars = total;
}
