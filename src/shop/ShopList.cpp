#include "shop/ShopList.h"

#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "shop/ShopAdsCoin.h"
#include "shop/ShopBundleSubScription.h"
#include "shop/ShopCheatBundle.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "shop/sales/GlobalStore.h"
#include "shop/sales/ShopConfigExt.h"
#include "shop/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(ShopList, ScrollRect, ButtonShowMore, ButtonShowLess, IsShowMore, hasShowMore, DynamicBundles, ShopBundles, ShopCoins,
          groupTeamOffer, RemoveAdsItem, offerMissionPass, BundleSubScription, shopAdsCoins, groupCheatBundle, GroupRestore,
          shopConfigExt, boardInfoRemoveAds, groups)
METHODS_OF(ShopList, ToggleMore, OnRestore)

std::vector<Ref<ShopBaseItem>> ShopList::AllItems() const {
  std::vector<Ref<ShopBaseItem>> items = DynamicBundles;
  for (const auto* more : {&ShopBundles, &ShopCoins, &groupTeamOffer}) items.insert(items.end(), more->begin(), more->end());
  items.push_back(RemoveAdsItem);
  items.push_back(offerMissionPass);
  return items;
}

void ShopList::Awake() {
  for (const Ref<ShopBaseItem>& item : AllItems()) {
    item->Card()->onPaid = Do(this, [this] { UpdateUI(); });
    auto setting = std::ranges::find(shopConfigExt, item->PackageName, &ShopConfigExt::Name);
    auto* bundle = dynamic_cast<ShopBundle*>(item.Get());
    if (bundle && setting != shopConfigExt.end()) bundle->UpdateMoreInfo(*setting);
  }
}

void ShopList::OnEnable() {
  Listen(GameAds::OnRemoveAdsChanged, &ShopList::UpdateUI);
  Listen(BaseDynamicEvent::OnAvailableChanged, &ShopList::OnAvailableChanged);
}

void ShopList::Open(bool isShowMore) {
  IsShowMore = isShowMore || !hasShowMore;
  UpdateUI();
  Sort();
  UpdateVisibility();
  ScrollRect->StopMovement();
  ScrollRect->SetContentPosition({});
  Arrive();
}

// What one sees at first.
void ShopList::Arrive() {
  constexpr size_t SEEN = 5;
  constexpr float NEXT = 0.06f;
  std::vector<PackCard*> cards = object->GetAllInChildren<PackCard>();
  for (size_t i = 0; i < std::min(cards.size(), SEEN); i++) cards[i]->Arrive(float(i + 1) * NEXT);
}

void ShopList::ToggleMore() {
  if (IsShowMore) return Open(false);
  IsShowMore = true;
  UpdateUI();
}

// ---- What is on the shelves

void ShopList::UpdateUI() {
  for (const Ref<ShopBaseItem>& item : AllItems())
    if (item->IsOffered()) item->UpdateUI();
  UpdateVisibility();
}

// Only as it opens: nothing moves away under a finger.
void ShopList::Sort() {
  const std::vector<std::string>& wanted = GameRemoteConfig::I->PackSortShopList;
  if (wanted.empty())
    return RulesOrderShowOfferInShop::CheckShowBundleByTotalPay({DynamicBundles, ShopBundles, ShopCoins},
                                                                GlobalStore::GetTotalPay());
  for (const auto* section : {&DynamicBundles, &ShopBundles, &ShopCoins}) RulesOrderShowOfferInShop::SortAs(*section, wanted);
}

// Folded, the list shows the first packs of each kind in their present order, and all gifts for the team.
void ShopList::ShowPacks() {
  std::vector<Ref<ShopBaseItem>> items;
  for (const Ref<ShopBaseItem>& item : AllItems()) {
    bool isOnSale = item->IsOffered() && item->HasContent(), isTeamGift = std::ranges::count(groupTeamOffer, item) > 0;
    item->SetActive(isOnSale && isTeamGift);
    if (isOnSale && !isTeamGift) items.push_back(item);
  }
  std::ranges::stable_sort(
      items, {}, [](const auto& item) { return std::pair(item->object->Parent()->SiblingIndex(), item->object->SiblingIndex()); });
  std::vector<ShopConfigExt> shown(items.size());
  for (size_t i = 0; i < items.size(); i++) shown[i].Name = items[i]->PackageName;
  const std::vector<std::string>& hidden = GameRemoteConfig::I->HideShopList;
  GlobalStore::UpdateConfigExt(shown, hidden);
  for (const ShopConfigExt& setting : shopConfigExt)
    for (ShopConfigExt& pack : shown) pack.AlwaysShow |= setting.AlwaysShow && pack.Name == setting.Name;
  for (size_t i = 0; i < items.size(); i++)
    items[i]->SetActive(std::ranges::count(hidden, items[i]->PackageName) == 0 && (IsShowMore || shown[i].AlwaysShow));
}

void ShopList::UpdateVisibility() {
  ShowPacks();
  ButtonShowMore->SetActive(hasShowMore && !IsShowMore);
  ButtonShowLess->SetActive(hasShowMore && IsShowMore);
  GroupRestore->SetActive(IsShowMore && !GameManager::IsChina);
  GlobalStore::CheckShowBoardAds(boardInfoRemoveAds);
  if (!GameManager::I->getRemoveAdsWhenBuyAnyPackage)
    for (const Ref<Object>& board : boardInfoRemoveAds) board->SetActive(false);
  for (const Ref<ShopAdsCoin>& coins : shopAdsCoins) {
    coins->SetActive(IsShowMore);
    if (IsShowMore) coins->UpdateUI();
  }
  bool isClubOpen = IsShowMore && !GameManager::IsChina && !SubScriptionManager::I->IsHaveSubScription() &&
                    GameRemoteConfig::I->IsShowVipInShopArea();
  BundleSubScription->SetActive(isClubOpen);
  if (isClubOpen) BundleSubScription->UpdateUI();
  groupCheatBundle->SetActive(IsShowMore && RemoteGates::Now().Cheat_ShowPack);
  if (groupCheatBundle->object->ActiveSelf()) groupCheatBundle->CheckShowAllCheatItem();
  for (const Ref<Object>& group : groups)
    group->SetActive(std::ranges::any_of(group->Children(), [](const Object* child) { return child->ActiveSelf(); }));
}

void ShopList::OnRestore() {
  auto restore = [] {
    if (GameIAP::I->RestorePurchase()) BaseMenu::Show("Popup/RestoreSucceededPopup");
  };
  if (BaseMenu::IsShow("Popup/ShopPopup")) BaseMenu::Hide("Popup/ShopPopup", {.onComplete = Action<>(restore)});
  else restore();
}
