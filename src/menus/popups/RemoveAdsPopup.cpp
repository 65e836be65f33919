/*
 * Trades watched videos for a time without ads. Each video watched to its end raises a count that
 * GameData keeps, so closing the popup loses nothing. Once GameData finds the count sufficient,
 * the time begins and an open popup closes.
 */
#include "menus/popups/RemoveAdsPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "player/GameData.h"
#include "sales/GameAds.h"

FIELDS_OF(RemoveAdsPopup, text, txtPrice)

void RemoveAdsPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  constexpr int SECONDS_PER_MINUTE = 60;
  // Whole minutes only: 1799 seconds would show as 29.
  text->SetValue("Minutes", std::to_string(GameData::I->RemoveAdsByAdsConfig()->remove_time / SECONDS_PER_MINUTE));
  UpdatePrice();
}
void RemoveAdsPopup::UpdatePrice() {
  txtPrice->SetText(std::to_string(GameData::I->PaidFeeRemoveAdsInter()) + "/" +
                    std::to_string(GameData::I->RemoveAdsByAdsConfig()->price));
}
void RemoveAdsPopup::OnYes() {
  // The video counts even if the popup has closed meanwhile, so this action doesn't belong to the popup.
  auto onVideoEnd = [](bool isWatched) {
    if (isWatched) CountVideo();
  };
  GameAds::ShowReward(Action<bool>(onVideoEnd), identifier, "remove_ads_by_ads");
}
void RemoveAdsPopup::CountVideo() {
  GameData::I->SetPaidFeeRemoveAdsInter(GameData::I->PaidFeeRemoveAdsInter() + 1);
  // The popup is looked up anew, since it may have closed during the video; without it only the
  // count and the reward go on.
  auto* popup = dynamic_cast<RemoveAdsPopup*>(BaseMenu::GetMenu(identifier));
  if (popup) popup->UpdatePrice();
  if (!GameData::I->CanRemoveAdsByAds()) return;
  GameData::I->BeginRemoveAdsByAds();
  if (popup) popup->Close();
  GameAds::OnRemoveAdsChanged();
}
