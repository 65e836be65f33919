// ShopList.cpp: decides which packs the shop shows, and in which order.
#include "shop/ShopList.h"

#include "config/remote/GameRemoteConfig.h"
#include "config/remote/RemoteGates.h"
#include "engine/data/Terms.h"
#include "engine/lists/ScrollView.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/popups/YesNoPopup.h"
#include "online/accounts/AuthenManager.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "sales/GlobalStore.h"
#include "sales/ShopConfigExt.h"
#include "services/store/SubScriptionManager.h"
#include "shop/ShopAdsCoin.h"
#include "shop/ShopBundleSubScription.h"
#include "shop/ShopCheatBundle.h"
#include "startup/GameManager.h"

FIELDS_OF(ShopList, ScrollRect, ButtonShowMore, ButtonShowLess, IsShowMore, hasShowMore, DynamicBundles, ShopBundles, ShopCoins,
          groupTeamOffer, RemoveAdsItem, offerMissionPass, BundleSubScription, shopAdsCoins, groupCheatBundle, GroupRestore,
          shopConfigExt, boardInfoRemoveAds, groups)
METHODS_OF(ShopList, ToggleMore, OnRestore)

ShopList::Items ShopList::AllItems() const {
  Items items = DynamicBundles;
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
  UpdateCards();
  Sort();
  UpdateVisibility();
  ScrollRect->StopMovement();
  ScrollRect->SetContentPosition({});
  Arrive();
}

// Lets the rewards on the first cards jump up. Further down the player doesn't see them yet.
void ShopList::Arrive() {
  constexpr size_t CARDS_ON_SCREEN = 5;
  constexpr float DELAY_BETWEEN = 0.06f;  // seconds
  std::vector<PackCard*> cards = object->GetAllInChildren<PackCard>();
  for (size_t i = 0; i < std::min(cards.size(), CARDS_ON_SCREEN); i++) cards[i]->Arrive(float(i + 1) * DELAY_BETWEEN);
}

void ShopList::ToggleMore() {
  if (IsShowMore) {
    Open(false);
  } else {  // The list stays where it is, and more appears below.
    IsShowMore = true;
    UpdateUI();
  }
}

// ---- What is on the shelves

void ShopList::UpdateUI() {
  UpdateCards();
  UpdateVisibility();
}

void ShopList::UpdateCards() {
  for (const Ref<ShopBaseItem>& item : AllItems())
    if (item->IsOffered()) item->UpdateUI();
}

// Call this only when the list opens, so that no pack moves away under the player's finger.
void ShopList::Sort() {
  const std::vector<std::string>& orderOfServer = GameRemoteConfig::I->PackSortShopList;
  if (orderOfServer.empty()) {
    const RulesOrderShowOfferInShop::Sections sections = {DynamicBundles, ShopBundles, ShopCoins};
    RulesOrderShowOfferInShop::CheckShowBundleByTotalPay(sections, GlobalStore::GetTotalPay());
    return;
  }
  for (const auto* section : {&DynamicBundles, &ShopBundles, &ShopCoins})
    RulesOrderShowOfferInShop::SortAs(*section, orderOfServer);
}

bool ShopList::IsForTeam(const Ref<ShopBaseItem>& item) const { return std::ranges::count(groupTeamOffer, item) > 0; }

// Whether the unfolded list shows this item: it is on sale, and the server's settings don't hide it.
bool ShopList::IsOnShelf(const Ref<ShopBaseItem>& item) const {
  const bool isOnSale = item->IsOffered() && item->HasContent();
  const bool isHidden = std::ranges::count(GameRemoteConfig::I->HideShopList, item->PackageName) > 0;
  return isOnSale && (!isHidden || IsForTeam(item));  // Packs for the team can't be hidden.
}

// What is left of these items when the list is folded: all packs for the team, those that a designer has chosen for it, and
// the first packs of each kind in their present order.
ShopList::Items ShopList::ItemsOfFoldedList(Items items) const {
  const auto placeInList = [](const Ref<ShopBaseItem>& item) {
    return std::pair(item->object->Parent()->SiblingIndex(), item->object->SiblingIndex());
  };
  std::ranges::stable_sort(items, {}, placeInList);
  std::vector<ShopConfigExt> packs;
  for (const Ref<ShopBaseItem>& item : items)
    if (!IsForTeam(item)) packs.emplace_back().Name = item->PackageName;
  GlobalStore::UpdateConfigExt(packs, {});  // It marks the first packs of each kind.

  const auto isMarked = [](const std::vector<ShopConfigExt>& settings, const std::string& name) {
    return std::ranges::any_of(settings, [&](const ShopConfigExt& pack) { return pack.AlwaysShow && pack.Name == name; });
  };
  std::erase_if(items, [&](const Ref<ShopBaseItem>& item) {
    return !IsForTeam(item) && !isMarked(shopConfigExt, item->PackageName) && !isMarked(packs, item->PackageName);
  });
  return items;
}

void ShopList::ShowPacks() {
  Items shown = AllItems();
  std::erase_if(shown, [this](const Ref<ShopBaseItem>& item) { return !IsOnShelf(item); });
  if (!IsShowMore) shown = ItemsOfFoldedList(shown);
  for (const Ref<ShopBaseItem>& item : AllItems()) item->SetActive(std::ranges::count(shown, item) > 0);
}

// Boards that say that any purchase ends the ads, where that is so.
void ShopList::ShowBoards() {
  const bool doesAnyPackRemoveAds = GameManager::I->getRemoveAdsWhenBuyAnyPackage;
  if (doesAnyPackRemoveAds) GlobalStore::CheckShowBoardAds(boardInfoRemoveAds);
  else
    for (const Ref<Object>& board : boardInfoRemoveAds) board->SetActive(false);
}

void ShopList::ShowClub() {
  const bool canJoin = !GameManager::IsChina && !SubScriptionManager::I->IsHaveSubScription();
  const bool isShown = IsShowMore && canJoin && GameRemoteConfig::I->IsShowVipInShopArea();
  BundleSubScription->SetActive(isShown);
  if (isShown) BundleSubScription->UpdateUI();
}

void ShopList::UpdateVisibility() {
  ShowPacks();
  ShowBoards();
  ShowClub();
  ButtonShowMore->SetActive(hasShowMore && !IsShowMore);
  ButtonShowLess->SetActive(hasShowMore && IsShowMore);
  GroupRestore->SetActive(IsShowMore && !GameManager::IsChina);
  for (const Ref<ShopAdsCoin>& coins : shopAdsCoins) {
    coins->SetActive(IsShowMore);
    if (IsShowMore) coins->UpdateUI();
  }
  const bool areCheatsShown = IsShowMore && RemoteGates::Now().Cheat_ShowPack;
  groupCheatBundle->SetActive(areCheatsShown);
  if (areCheatsShown) groupCheatBundle->CheckShowAllCheatItem();
  for (const Ref<Object>& group : groups)
    group->SetActive(std::ranges::any_of(group->Children(), [](const Object* child) { return child->ActiveSelf(); }));
}

// On a new device the player's account has what was bought elsewhere, and the store knows nothing of it. If the player has only
// installed the game anew, the store still knows lasting purchases, such as a game without ads, and has just brought them back.
static void TellWhereGoodsAre() {
  const bool isAnyOwned = std::ranges::any_of(GameIAP::ListAllPacks(),
                                              [](const PackageRef& pack) { return GameIAP::I->IsBoughtPackage(pack->StoreId()); });
  const bool isNewDevice = AuthenManager::I->IsUserGuest() && GameData::I->GetTotalPurchaseTime() == 0 && !isAnyOwned;
  if (!isNewDevice) return void(BaseMenu::Show("Popup/RestoreSucceededPopup"));
  YesNoPopup::Show({.title = Terms::Get("RestoreSignIn_Name"),
                    .text = Terms::Get("RestoreSignInContent_Name"),
                    .yes = "SignIn_Name",
                    .no = "Later_Name",
                    .onYes = Do(AuthenManager::I.Get(), [] { AuthenManager::I->LoginGoogle(); })});
}

void ShopList::OnRestore() {
  const auto restore = [] {
    const bool isStoreAsked = GameIAP::I->RestorePurchase();
    if (isStoreAsked) TellWhereGoodsAre();
  };
  const bool isInPopup = BaseMenu::IsShow("Popup/ShopPopup");
  if (isInPopup) BaseMenu::Hide("Popup/ShopPopup", {.onComplete = Action<>(restore)});
  else restore();
}
