#include "shop/ShopAdsCoin.h"

#include "config/CoinsOnTheWay.h"
#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "menus/popups/CoinFlyPopup.h"
#include "menus/widgets/TimeBoardItem.h"
#include "player/FreeAgain.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(ShopAdsCoin, amountCoinText, limitAdsText, icon, freeAdsButton, limitAdsButton, timeBoard, isLimitAds, amountRewardCoin,
          limitAdsNumber)
METHODS_OF(ShopAdsCoin, OnTake)

static constexpr const char* WATCHED = "AdsCoinWatchedNUmber";

// Videos of today.
int ShopAdsCoin::Watched() const {
  return FreeAgain::SHOP_VIDEOS.IsOpen() ? 0 : std::min(Preferences::GetInt(WATCHED), limitAdsNumber);
}
bool ShopAdsCoin::IsReady() const { return isLimitAds ? Watched() < limitAdsNumber : FreeAgain::SHOP_COINS.IsOpen(); }

void ShopAdsCoin::UpdateUI() {
  bool isReady = IsReady();
  amountCoinText->SetText(Text::Format("{0:N0}", amountRewardCoin));
  limitAdsText->SetText(Text::Format("{0}/{1}", Watched(), limitAdsNumber));
  freeAdsButton->SetActive(!isLimitAds && isReady);
  limitAdsButton->SetActive(isLimitAds && isReady);
  timeBoard->SetActive(!isReady);
  const FreeAgain& turn = isLimitAds ? FreeAgain::SHOP_VIDEOS : FreeAgain::SHOP_COINS;
  if (!isReady) timeBoard->SetTimeOnline(turn.NextTime(), Do(this, [this] { UpdateUI(); }));
}

void ShopAdsCoin::OnTake() {
  if (!IsReady()) return;
  if (!isLimitAds) {
    FreeAgain::SHOP_COINS.Take();
    Give();
    return;
  }
  if (FreeAgain::SHOP_VIDEOS.IsOpen()) {  // the day begins with the first tap: one that has begun since keeps all of its own
    Preferences::SetInt(WATCHED, 0);
    Preferences::FlushSoon();
    FreeAgain::SHOP_VIDEOS.Take();
  }
  auto answer = [this](bool watched) {
    if (!watched) return;
    if (!FreeAgain::SHOP_VIDEOS.IsOpen()) Preferences::SetInt(WATCHED, Watched() + 1);
    Preferences::FlushSoon();
    Give();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), "AreaShop", "LimitCoinAds");
}

Task<> ShopAdsCoin::Give() {
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(amountRewardCoin);
  GameData::I->CoinEarn(amountRewardCoin, eTLocationType::shop, eTEarnLocation::shop);
  co_await SaveGameManager::I->SaveFirst();
  UpdateUI();
  if (ActiveInTree()) CoinFlyPopup::Show({.StartPos = icon->Position(), .OnFirstCoin = Do(this, [coins] { coins->Land(); })});
}
