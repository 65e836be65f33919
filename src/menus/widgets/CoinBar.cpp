#include "menus/widgets/CoinBar.h"

#include "config/CoinsOnTheWay.h"
#include "engine/core/Text.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/StaysAt.h"
#include "menus/main/MainMenu.h"
#include "player/GameData.h"
#include "shop/sales/GlobalStore.h"
#include "town/DecorationManager.h"

FIELDS_OF(CoinBar, usePlus, coinIcon, textValue, Optional(buttonPlus), Optional(imgBoardBg))

static constexpr const char* SHOP = "Popup/ShopPopup";
static constexpr float COUNT_TIME = 0.5f;

void CoinBar::Start() {
  SetUsePlus(usePlus && Layouts::Exists(std::string("UI/") + SHOP));
  if (buttonPlus) buttonPlus->AddListener(Do(this, [this] { OnPlus(); }));
}

// The main menu has a shop of its own.
void CoinBar::OnPlus() {
  if (customAction) return customAction();
  bool hasArea = BaseMenu::IsShow(MainMenu::identifier) && !CanvasManager::IsPopupShown() && !DecorationManager::IsDecoEditMode;
  if (hasArea && !GlobalStore::IsShowAreaSubscription()) MainMenu::ChooseAreaMenu(eAreaMenu::Subscription_Shop);
  else BaseMenu::Show(SHOP);
}

void CoinBar::SetCoin(int shown) {
  coin = shown;
  textValue->SetText(Text::Format("{0:N0}", shown));
}

void CoinBar::Cover(const CoinBar& other) {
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
  Tweens::Kill(coinIcon.Get());
  coinIcon->SetLocalScale(1.25f);
  Tweens::Scale(coinIcon, 1, 0.2f).SetEase(eEase::OutBack).SetRealTime();
}

// ---- Following the balance

static int Landed() { return std::max(0, GameData::I->Coin() - CoinsOnTheWay::OfAllShows()); }

void CoinBar::OnEnable() {
  if (!GameData::I) return;
  Listen(GameData::OnCoinChanged, &CoinBar::OnCoinChanged);
  Listen(CoinsOnTheWay::OnChanged, &CoinBar::OnCoinChanged);  // one that has already begun to rise turns back
  SetCoin(Landed());
}

void CoinBar::OnDisable() { tween.Kill(); }

void CoinBar::OnCoinChanged() {
  tween.Kill();
  if (coin != Landed()) tween = Tweens::Value(this, coin, Landed(), COUNT_TIME, [this](int shown) { SetCoin(shown); });
}
