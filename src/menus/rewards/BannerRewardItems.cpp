/*
 * Draws rewards on banners in two ways: one swaps the usual pictures for that of a double
 * festival, the other fills both image slots itself.
 */
#include "menus/rewards/BannerRewardItems.h"

#include "config/rewards/RewardItemConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(BannerRewardItem, imgDouble)
FIELDS_OF(BannerDoubleRewardItem)

void BannerRewardItem::ShowReward(bool) {
  const bool isDouble = IsDoubleFestivalType(Type);
  imgDouble->SetActive(isDouble);
  if (isDouble) {
    imgCoin->SetActive(false);
    imgReward->SetActive(false);
  } else {
    ShowPicture();
  }
  ShowAmountOfBanner();
}

void BannerDoubleRewardItem::ShowReward(bool) {
  imgCoin->SetActive(true);
  SetImgCoin(RewardItemConfig::I->GetRewardItemSprite(Type, Amount, indexCustomCoinType));
  imgReward->SetActive(SecondType.has_value());
  // There is a single Amount, so both sprites are looked up with it.
  if (SecondType) imgReward->SetSprite(RewardItemConfig::I->GetRewardItemSprite(*SecondType, Amount, indexCustomCoinType));
  ShowAmountOfBanner();
}
