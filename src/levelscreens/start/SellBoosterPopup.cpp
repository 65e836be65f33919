// SellBoosterPopup.cpp: the player buys boosters.
#include "levelscreens/start/SellBoosterPopup.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/session/LevelEvents.h"
#include "menus/widgets/CoinShop.h"
#include "menus/widgets/TitleBannerItem.h"
#include "player/GameData.h"
#include "services/analytics/ExportResourceManager.h"
#include "services/analytics/TrackingEnums.h"
#include "services/analytics/TrackingHelper.h"

// Sells one pack and reports the outcome once the popup has closed. Show packs the sale into menu
// parameters, and Init unpacks them and looks up the config that the texts, the price and the
// purchase depend on. Buying spends the coins, adds the goods, waits for the save and closes with
// onBuySucceed. Closing by the button, or because the level ends, leads to onClose.
FIELDS_OF(SellBoosterPopup, Title, TextDescription, TextRewardAmount, TextCoin, ImgIcon, ButtonBuy)
METHODS_OF(SellBoosterPopup, OnButtonBuyClicked, OnButtonCloseClicked)

void SellBoosterPopup::Show(const BoosterSale& sale) {
  // Init reads these by place: the type at 0 and the callbacks at 2 and 3. Whoever changes the
  // order must change both.
  BaseMenu::Show(identifier, {sale.type, false, sale.onBought, sale.onClosed});
}

void SellBoosterPopup::Init(const MenuParams& initParams) {
  IsShowing = true;
  type = initParams.Get(0, BoosterType::Hammer);
  onBuySucceed = initParams.Get<Action<>>(2);
  onClose = initParams.Get<Action<>>(3);
  config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(type);
  if (config) UpdateUI();
}

void SellBoosterPopup::UpdateUI() {
  // A config named Hammer leads to the texts Hammer_Name and HammerDescription_Name.
  Title->SetTitle(config->Name + "_Name");
  TextDescription->SetTerm(config->Name + "Description_Name");
  TextCoin->SetText(Text::Format("{0:N0}", config->Cost));
  TextRewardAmount->SetText("x" + std::to_string(config->SellAmount));
  ImgIcon->SetSprite(config->UiIcon);
}

void SellBoosterPopup::Pop() {
  BaseUIMenu::Pop();
  IsShowing = false;
}

// If the level ends behind the popup, there is nothing left to buy for.
void SellBoosterPopup::OnEnable() { Listen(LevelEvents::OnEndLevel, &SellBoosterPopup::OnButtonCloseClicked); }

void SellBoosterPopup::OnButtonBuyClicked() {
  // Without a config there is no price, and a popup that is closing sells nothing more.
  if (IsClosing() || !config) return;
  if (!GameData::I->IsEnoughCoin(config->Cost)) return CoinShop::Open(this);
  GameData::I->CoinSpend(config->Cost, eTLocationType::progression, TrackingHelper::ToSpend(type));
  // While this object exists, statistics note that goods were paid for with coins.
  const ExportResourceManager::Detail price({.priceType = ePriceType::Coin});
  const eTEarnLocation reason = IsPower(type) ? eTEarnLocation::buy_power : eTEarnLocation::buy_booster;
  GameData::I->AddBooster(type, config->SellAmount, eTLocationType::progression, reason);
  CloseBought();
}

Task<> SellBoosterPopup::CloseBought() {
  // Waiting for the save keeps onBuySucceed from running before coins and goods are stored.
  co_await SaveGameManager::I->SaveFirst();
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = onBuySucceed});
}

void SellBoosterPopup::OnButtonCloseClicked() {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = onClose});
}
