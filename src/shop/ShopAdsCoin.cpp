#include "shop/ShopAdsCoin.h"

#include "engine/core/Text.h"
#include "engine/data/Preferences.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "menus/popups/CoinFlyPopup.h"
#include "menus/popups/CoinsOnTheWay.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/transport/TimeOnline.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/GameAds.h"
#include "startup/records/GameData.h"

FIELDS_OF(ShopAdsCoin, amountCoinText, limitAdsText, icon, freeAdsButton, limitAdsButton, timeBoard, isLimitAds, amountRewardCoin,
          limitAdsNumber)
METHODS_OF(ShopAdsCoin, OnTake)

static constexpr const char *WATCHED = "AdsCoinWatchedNUmber", *LIMIT_TIME = "LimitAdsCoinTime", *FREE_TIME = "AdsCoinTime";

// When it is there again; by the day, so that nobody has to come a little later each time.
static DateTime NextTime(bool isLimitAds) {
  return DateTime::Parse(Preferences::GetText(isLimitAds ? LIMIT_TIME : FREE_TIME)).value_or(TimeOnline::DateTimeZoneToday());
}
static bool IsReady(bool isLimitAds) { return TimeOnline::DateTimeZoneNow().DayNumber() >= NextTime(isLimitAds).DayNumber(); }

// Videos of today.
static int Watched() { return NextTime(true).DayNumber() == TimeOnline::Today() ? Preferences::GetInt(WATCHED) : 0; }

void ShopAdsCoin::UpdateUI() {
  bool isReady = IsReady(isLimitAds);
  amountCoinText->SetText(Text::Format("{0:N0}", amountRewardCoin));
  limitAdsText->SetText(Text::Format("{0}/{1}", Watched(), limitAdsNumber));
  freeAdsButton->SetActive(!isLimitAds && isReady);
  limitAdsButton->SetActive(isLimitAds && isReady);
  timeBoard->SetActive(!isReady);
  if (!isReady) timeBoard->SetTimeOnline(NextTime(isLimitAds).Date().Seconds(), true, Do(this, [this] { UpdateUI(); }));
}

void ShopAdsCoin::OnTake() {
  if (!IsReady(isLimitAds)) return;
  if (!isLimitAds) {
    Preferences::SetText(FREE_TIME, TimeOnline::DateTimeZoneNow().AddDays(1).Format());
    Preferences::Flush();
    Give();
    SaveGameManager::I->Save();
    return;
  }
  auto answer = [this](bool watched) {
    if (!watched) return;
    int count = Watched() + 1;
    Preferences::SetText(LIMIT_TIME, TimeOnline::DateTimeZoneToday().AddDays(count >= limitAdsNumber).Format());
    Preferences::SetInt(WATCHED, count % limitAdsNumber);
    Preferences::Flush();
    Give();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), "AreaShop", "LimitCoinAds");
}

void ShopAdsCoin::Give() {
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(amountRewardCoin);
  GameData::I->CoinEarn(amountRewardCoin, eTLocationType::shop, eTEarnLocation::shop);
  UpdateUI();
  if (ActiveInTree()) CoinFlyPopup::Show({.StartPos = icon->Position(), .OnFirstCoin = Do(this, [coins] { coins->Land(); })});
}
