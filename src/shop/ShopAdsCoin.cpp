// ShopAdsCoin.cpp: counts the free coins and the videos of each day, and gives the coins.
#include "shop/ShopAdsCoin.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Text.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Label.h"
#include "framework/core/PlayerPreference.h"
#include "framework/core/SaveGameManager.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/rewards/CoinFlyPopup.h"
#include "player/GameData.h"
#include "player/times/FreeAgain.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(ShopAdsCoin, amountCoinText, limitAdsText, icon, freeAdsButton, limitAdsButton, timeBoard, isLimitAds, amountRewardCoin,
          limitAdsNumber)
METHODS_OF(ShopAdsCoin, OnTake)

// The preference that counts the videos of a day. The day is taken from FreeAgain::SHOP_VIDEOS with its first video, so
// that SHOP_VIDEOS.IsOpen() means that the count belongs to an earlier day.
static const PlayerPreference VIDEOS_OF_DAY("AdsCoinWatchedNUmber");

int ShopAdsCoin::WatchedToday() const {
  if (FreeAgain::SHOP_VIDEOS.IsOpen()) return 0;
  return std::min(Preferences::GetInt(VIDEOS_OF_DAY), limitAdsNumber);
}

bool ShopAdsCoin::IsReady() const { return isLimitAds ? WatchedToday() < limitAdsNumber : FreeAgain::SHOP_COINS.IsOpen(); }

void ShopAdsCoin::UpdateUI() {
  bool isReady = IsReady();
  amountCoinText->SetText(Text::Format("{0:N0}", amountRewardCoin));
  limitAdsText->SetText(Text::Format("{0}/{1}", WatchedToday(), limitAdsNumber));
  freeAdsButton->SetActive(!isLimitAds && isReady);
  limitAdsButton->SetActive(isLimitAds && isReady);
  timeBoard->SetActive(!isReady);
  const FreeAgain& turn = isLimitAds ? FreeAgain::SHOP_VIDEOS : FreeAgain::SHOP_COINS;
  if (!isReady) timeBoard->SetUntilFree(turn, Do(this, [this] { UpdateUI(); }));
}

void ShopAdsCoin::OnTake() {
  if (!IsReady()) return;
  if (!isLimitAds) {
    FreeAgain::SHOP_COINS.Take();
    Give();
    return;
  }
  const bool isFirstOfDay = FreeAgain::SHOP_VIDEOS.IsOpen();
  if (isFirstOfDay) {
    Preferences::SetInt(VIDEOS_OF_DAY, 0);
    Preferences::FlushSoon();
    FreeAgain::SHOP_VIDEOS.Take();
  }
  auto answer = [this](bool isWatched) {
    if (!isWatched) return;
    // If a new day has begun during the video, the video counts for the old day, and the new one keeps all of its videos.
    const bool isSameDay = !FreeAgain::SHOP_VIDEOS.IsOpen();
    if (isSameDay) Preferences::SetInt(VIDEOS_OF_DAY, WatchedToday() + 1);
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
