// ShopItems.h: what the shop has on its shelves. Each item stands on a PackCard, tells it what to sell, and knows whether that is on sale
// now. A badge says how much more it holds than the same money buys with the smallest pack of coins.
//
//   <ShopBundle name="ShopBundles" use="Parts/PackCard" PackageName="Pop Bundle"/>
#pragma once
#include "shop/PackCard.h"

struct ShopConfigExt;

class ShopBaseItem : public BaseUIComp {
  FIELDS(ShopBaseItem)
  std::string PackageName;  // in the shop: events may have another pack behind it
  Ref<Object> badge;
  Ref<Label> badgeText;
  Res<Sprite> picture;  // of its coins, and what comes with them
  Ref<Object> onlyCoins;  // where other things lie: who can't use any of them yet gets coins alone, in large figures
  Ref<Label> onlyCoinsText;

  PackCard* Card() const { return Get<PackCard>(); }
  virtual bool IsOffered() const;
  virtual void UpdateUI();
  // Tables may leave a pack empty, or hold words that nobody knows; and where videos pay, some packs have no price.
  bool HasContent() const;

  // What things are worth in coins, by what boosters cost.
  static double WorthOf(const std::vector<PrimitiveRewardInfo>& rewards);
  // What they cost here: in the store's money, with the largest pack of coins that isn't worth more.
  static double PriceOf(const std::vector<PrimitiveRewardInfo>& rewards);

 protected:
  virtual PackOffer MakeOffer() const;

 private:
  int PercentMore(const PackOffer& offer) const;
  void ShowOnlyCoins(const PackOffer& offer);
};

// Things that can be bought again and again; the starter pack only once.
class ShopBundle : public ShopBaseItem {
  FIELDS(ShopBundle)
  Ref<Image> ImgTag;
  Ref<Label> TextTag;

  // Its board and its tag, as a designer wants them.
  void UpdateMoreInfo(const ShopConfigExt& setting);
};

// Packs that come and go with an event.
class ShopBundleDynamic : public ShopBundle {
  FIELDS(ShopBundleDynamic)
};

class ShopCoinPack : public ShopBaseItem {
  FIELDS(ShopCoinPack)
};

class ShopRemoveAds : public ShopBaseItem {
  FIELDS(ShopRemoveAds)
  bool IsOffered() const override;
};
