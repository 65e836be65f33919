// ShopList.h: the shelves of the shop: offers, coins, bundles and what else there is, in the order that fits the player. It stands in the
// popup and in the main menu's shop. Folded it shows the first of each kind.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "shop/RulesOrderShowOfferInShop.h"
#include "shop/sales/ShopConfigExt.h"

class Button;
class ScrollView;
class ShopAdsCoin;
class ShopBundleSubScription;
class ShopGroupCheatBundle;

class ShopList : public BaseUIComp {
  FIELDS(ShopList)
  Ref<ScrollView> ScrollRect;
  Ref<Object> ButtonShowMore, ButtonShowLess;
  bool IsShowMore = false, hasShowMore = true;
  std::vector<Ref<ShopBaseItem>> DynamicBundles, ShopBundles, ShopCoins;  // of the bundles the first one is the starter pack
  std::vector<Ref<ShopBaseItem>> groupTeamOffer;  // packs that bring something for the whole team
  Ref<ShopBaseItem> RemoveAdsItem, offerMissionPass;
  Ref<ShopBundleSubScription> BundleSubScription;
  std::vector<Ref<ShopAdsCoin>> shopAdsCoins;
  Ref<ShopGroupCheatBundle> groupCheatBundle;
  Ref<Object> GroupRestore;
  std::vector<ShopConfigExt> shopConfigExt;  // boards and tags of bundles
  std::vector<Ref<Object>> boardInfoRemoveAds;  // where any purchase ends the ads
  std::vector<Ref<Object>> groups;  // go when nothing is left in them

  void Open(bool isShowMore);  // from its top
  void UpdateUI();  // what is on sale
  void ToggleMore();
  void OnRestore();

  void Awake() override;
  void OnEnable() override;

 private:
  std::vector<Ref<ShopBaseItem>> AllItems() const;
  void Sort();
  void Arrive();
  void ShowPacks();
  void UpdateVisibility();
  void OnAvailableChanged(eDynamicEventType type, bool available) { UpdateUI(); }
};
