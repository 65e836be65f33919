// ShopItems.h: the things on the shelves of the shop. Each item stands on the same object as a PackCard. It tells the card
// what to sell, and knows whether that is on sale now. A badge says how many percent more the pack holds than the same
// money would buy with the smallest pack of coins.
//
//   <ShopBundle name="ShopBundles" use="Parts/PackCard" PackageName="Pop Bundle"/>
#pragma once
#include "shop/PackCard.h"

struct ShopConfigExt;

class ShopBaseItem : public BaseUIComp {
  FIELDS(ShopBaseItem)
  std::string PackageName;  // The shop's name for the pack. An event may sell another pack under this name.
  Ref<Object> badge;
  Ref<Label> badgeText;
  Res<Sprite> picture;  // Shown in place of the usual picture of coins.
  // Players who can't use some rewards yet get coins for them. If only coins are left, this shows their number in large
  // figures.
  Ref<Object> onlyCoins;
  Ref<Label> onlyCoinsText;

  PackCard* Card() const { return Get<PackCard>(); }
  // Whether the item is on sale now.
  virtual bool IsOffered() const;
  // Lets the card show what is sold now.
  virtual void UpdateUI();
  // Whether the pack on the card gives anything, and can be paid. Call UpdateUI before.
  bool HasContent() const;

 protected:
  // What is sold now. The shop fills in what this leaves open.
  virtual PackOffer MakeOffer() const;

 private:
  PackOffer CompleteOffer() const;
  void ShowOnlyCoins(const PackOffer& offer);
};

// A pack of several rewards.
class ShopBundle : public ShopBaseItem {
  FIELDS(ShopBundle)
  Ref<Image> ImgTag;
  Ref<Label> TextTag;

  // Takes over the board and the tag that a designer has chosen for this pack.
  void UpdateMoreInfo(const ShopConfigExt& setting);
};

// A pack that is sold only while an event runs.
class ShopBundleDynamic : public ShopBundle {
  FIELDS(ShopBundleDynamic)
};

class ShopCoinPack : public ShopBaseItem {
  FIELDS(ShopCoinPack)
};

// Removes the ads. It is only on sale while there are ads.
class ShopRemoveAds : public ShopBaseItem {
  FIELDS(ShopRemoveAds)
  bool IsOffered() const override;
};
