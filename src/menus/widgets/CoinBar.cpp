/*
 * Shows a number that trails the player's balance. OnEnable puts the landed amount on display at
 * once and subscribes to two signals, the balance and the coins held back by shows; either one
 * leads to OnCoinChanged, which counts from the displayed number to the new one. OnDisable ends a
 * running count. The plus button runs a callback, if one was added, and otherwise leads to the
 * shop.
 */
#include "menus/widgets/CoinBar.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/StaysAt.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "sales/GlobalClub.h"
#include "town/DecorationManager.h"

FIELDS_OF(CoinBar, usePlus, coinIcon, textValue, Optional(buttonPlus), Optional(imgBoardBg))

void CoinBar::Start() {
  // The layout's wish counts only if there is a shop to lead to.
  SetUsePlus(usePlus && CoinShop::Exists());
  if (buttonPlus) buttonPlus->AddListener(Do(this, [this] { OnPlus(); }));
}

// In the main menu the shop is one of the areas. Elsewhere it is a popup.
void CoinBar::OnPlus() {
  if (customAction) return customAction();
  const bool isMainMenuFree = BaseMenu::IsShow(MainMenu::identifier) && !CanvasManager::IsPopupShown();
  const bool canGoToArea = isMainMenuFree && !DecorationManager::IsDecoEditMode() && !GlobalClub::IsShowAreaSubscription();
  if (canGoToArea) MainMenu::ChooseAreaMenu(eAreaMenu::Subscription_Shop);
  else CoinShop::Open();
}

void CoinBar::SetCoin(int shown) {
  coin = shown;
  textValue->SetText(Text::Format("{0:N0}", shown));
}

void CoinBar::Cover(const CoinBar& other) {
  // The shift is the distance between the two coin icons, so these coincide even where the bars'
  // own positions differ.
  object->SetPosition(object->Position() + other.CoinPos() - CoinPos());
  StaysAt::Beside(object, other.object);
}

void CoinBar::SetUsePlus(bool use) {
  usePlus = use;
  if (buttonPlus) buttonPlus->SetActive(use);
}

void CoinBar::UpdateImgBoardBg(bool status) {
  if (imgBoardBg) imgBoardBg->SetEnabled(status);
}

void CoinBar::Pulse() {
  constexpr float SECONDS = 0.2f;
  // A pulse may begin within 0.2 seconds of the last one, and two tweens would then set the same
  // scale.
  Tweens::Kill(coinIcon.Get());
  coinIcon->SetLocalScale(1.25f);
  Tweens::Scale(coinIcon, 1, SECONDS).SetEase(eEase::OutBack).SetRealTime();
}

// ---- Following the balance

static int LandedCoins() { return std::max(0, GameData::I->Coin() - CoinsOnTheWay::OfAllShows()); }

void CoinBar::OnEnable() {
  if (!GameData::I) return;
  Listen(GameData::OnCoinChanged, &CoinBar::OnCoinChanged);
  // A show may hold coins back right after they were given. The counter, which has begun to rise by then, turns back.
  Listen(CoinsOnTheWay::OnChanged, &CoinBar::OnCoinChanged);
  SetCoin(LandedCoins());
}

void CoinBar::OnDisable() { tween.Kill(); }

void CoinBar::OnCoinChanged() {
  constexpr float COUNTING_SECONDS = 0.5f;
  // Stopped even if the number already fits, or the old count would run on past it.
  tween.Kill();
  const int landed = LandedCoins();
  // Starts from what is on display: if 120 is reached on the way from 100 to 150 and 200 have
  // landed, it counts from 120 to 200.
  if (coin != landed) tween = Tweens::Value(this, coin, landed, COUNTING_SECONDS, [this](int shown) { SetCoin(shown); });
}
