// ShopItems.cpp: says what each item of the shop sells now.
#include "shop/ShopItems.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "menus/rewards/RewardItemBase.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "sales/GlobalStore.h"
#include "sales/ShopConfigExt.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackValue.h"
#include "startup/GameManager.h"

FIELDS_OF(ShopBaseItem, PackageName, Optional(badge), Optional(badgeText), Optional(picture), Optional(onlyCoins),
          Optional(onlyCoinsText))
FIELDS_OF(ShopBundle, Optional(ImgTag), Optional(TextTag))
FIELDS_OF(ShopBundleDynamic)
FIELDS_OF(ShopCoinPack)
FIELDS_OF(ShopRemoveAds)

// ---- What it sells

// Any event can take a pack off the shelves.
bool ShopBaseItem::IsOffered() const {
  // One refusal is enough. With no events, the pack is offered.
  return std::ranges::all_of(GlobalStore::Events(),
                             [this](const BaseDynamicEvent* event) { return event->IsOfferedInShop(PackageName); });
}

// An event may sell its own offer under this name. Otherwise the store's pack is sold.
PackOffer ShopBaseItem::MakeOffer() const {
  // The first event with an offer wins, so the order of the events decides if several use this
  // name.
  for (const BaseDynamicEvent* event : GlobalStore::Events()) {
    const std::optional<PackOffer> offerOfEvent = event->OfferInShop(PackageName);
    if (offerOfEvent) return *offerOfEvent;
  }
  PackOffer offer{.pack = GlobalStore::CheckPackNameDynamic(nullptr, PackageName), .repeats = true};
  offer.type = GameIAP::GetIapLiveOpsType(PackageName, offer.event);
  if (offer.pack) offer.sale.rewards = GameIAP::RewardsOf(*offer.pack);
  return offer;
}

PackOffer ShopBaseItem::CompleteOffer() const {
  PackOffer offer = MakeOffer();
  offer.location = BaseMenu::IsShow("Popup/ShopPopup") ? "Popup/ShopPopup" : "AreaShop";
  // Title and content are filled in only if MakeOffer left them empty: "Pop Bundle" gets the term
  // "Pop Bundle_Name". Location, place and reason are overwritten in any case, also in offers of
  // events.
  if (offer.title.empty()) offer.title = PackageName + "_Name";
  if (offer.sale.content.empty()) offer.sale.content = PackageName;
  offer.sale.locationType = eTLocationType::shop;
  offer.sale.reason = eTEarnLocation::shop;
  return offer;
}

void ShopBaseItem::UpdateUI() {
  const PackOffer offer = CompleteOffer();
  // The card keeps this offer, and HasContent and the sorting by price read it from there later.
  Card()->SetOffer(offer);
  for (RewardItemBase* item : object->GetAllInChildren<RewardItemBase>())
    if (picture && IsCoinType(item->Type)) item->SetImgCoin(picture);
  if (onlyCoins) ShowOnlyCoins(offer);
  if (!badge) return;
  // If the smallest pack gives 1000 coins for 2, a price of 10 would buy 5000. An offer worth 7500
  // then shows 50. At 0 or below the badge is hidden.
  const int more = PackValue::PercentMore(offer);
  badge->SetActive(more > 0);
  badgeText->SetValue("PERCENT", std::to_string(more));
}

void ShopBaseItem::ShowOnlyCoins(const PackOffer& offer) {
  const std::vector<PrimitiveRewardInfo> infos = PrimitiveRewardInfo::CheckListConvertToCoin(offer.sale.rewards);
  // There must be exactly one entry after the conversion, and it must be coins. Coins beside any
  // other reward keep the usual look.
  const bool areCoinsAlone = infos.size() == 1 && IsCoinType(infos[0].Type);
  onlyCoins->SetActive(areCoinsAlone);
  if (areCoinsAlone) onlyCoinsText->SetText(infos[0].GetAmountText());
  // The small amounts are the reverse of the large figures, so the number isn't shown twice. They
  // are switched on again when the offer changes to mixed rewards.
  for (RewardItemBase* item : object->GetAllInChildren<RewardItemBase>()) item->ShowAmount(!areCoinsAlone);
}

bool ShopBaseItem::HasContent() const {
  const PackOffer& offer = Card()->Offer();
  // There, an offer with a price of 0 can't be paid and counts as having no content, whatever it
  // holds.
  const bool canBePaid = !GameManager::IsChina || offer.price > 0;  // In China packs are paid with videos.
  if (!canBePaid) return false;
  // Tables may leave a pack empty, or name rewards that the game doesn't know.
  const auto isSome = [](const PrimitiveRewardInfo& reward) { return reward.Amount > 0; };
  // Rewards that are handed out later count as well, so a pack that gives nothing at once can
  // still be sold.
  const bool hasRewards = std::ranges::any_of(offer.sale.rewards, isSome) || std::ranges::any_of(offer.later, isSome);
  // A pack without any rewards still has content if it removes the ads.
  return hasRewards || (offer.pack && GameIAP::GoodsOf(*offer.pack, offer.sale).removesAds);
}

// ---- The kinds

void ShopBundle::UpdateMoreInfo(const ShopConfigExt& setting) {
  // Without a background in the setting, the board keeps the layout's picture.
  if (setting.Background) Card()->board->SetSprite(setting.Background);
  if (!ImgTag) return;
  // A setting without a tag picture hides the tag. An empty text, in contrast, leaves the layout's
  // text.
  ImgTag->SetActive(bool(setting.TagSprite));
  if (setting.TagSprite) ImgTag->SetSprite(setting.TagSprite);
  if (TextTag && !setting.TagText.empty()) TextTag->SetTerm(setting.TagText + "_Name");
}

bool ShopRemoveAds::IsOffered() const {
  // The general check comes last, so events can take this item off the shelves, too.
  return GameAds::StatusPackRemoveAds && !GameManager::IsChina && !AdsManager::I->IsAdsRemoved() && ShopBaseItem::IsOffered();
}
