// ShopList.h: the shelves of the shop, with all that it sells, in an order that fits the player. Both ShopPopup and the
// main menu's shop (AreaShop) show this list. It can be folded: then it shows only the first packs of each kind.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "sales/ShopConfigExt.h"
#include "shop/RulesOrderShowOfferInShop.h"

class Button;
class ScrollView;
class ShopAdsCoin;
class ShopBundleSubScription;
class ShopGroupCheatBundle;

class ShopList : public BaseUIComp {
  FIELDS(ShopList)
  Ref<ScrollView> ScrollRect;
  Ref<Object> ButtonShowMore, ButtonShowLess;
  bool IsShowMore = false;  // The list is unfolded.
  bool hasShowMore = true;  // The list can be folded.
  std::vector<Ref<ShopBaseItem>> DynamicBundles, ShopBundles, ShopCoins;
  std::vector<Ref<ShopBaseItem>> groupTeamOffer;  // Packs that also give something to the player's whole team.
  Ref<ShopBaseItem> RemoveAdsItem, offerMissionPass;
  Ref<ShopBundleSubScription> BundleSubScription;
  std::vector<Ref<ShopAdsCoin>> shopAdsCoins;
  Ref<ShopGroupCheatBundle> groupCheatBundle;
  Ref<Object> GroupRestore;
  std::vector<ShopConfigExt> shopConfigExt;     // The boards and tags of bundles.
  std::vector<Ref<Object>> boardInfoRemoveAds;  // They say that any purchase ends the ads.
  std::vector<Ref<Object>> groups;              // Each is hidden when nothing is left in it.

  // Shows the list from its top, folded or unfolded, with the packs in a new order.
  void Open(bool isShowMore);
  // Shows what is on sale now. Each pack keeps its place.
  void UpdateUI();
  void ToggleMore();
  // The player wants back what they have bought on another device.
  void OnRestore();

  void Awake() override;
  void OnEnable() override;

 private:
  using Items = std::vector<Ref<ShopBaseItem>>;
  Items AllItems() const;
  bool IsForTeam(const Ref<ShopBaseItem>& item) const;
  bool IsOnShelf(const Ref<ShopBaseItem>& item) const;
  Items ItemsOfFoldedList(Items items) const;
  void UpdateCards();
  void Sort();
  void Arrive();
  void ShowPacks();
  void ShowBoards();
  void ShowClub();
  void UpdateVisibility();
  void OnAvailableChanged(eDynamicEventType type, bool available) { UpdateUI(); }
};
