// PackCard.cpp: shows a pack, its price and its state, and pays for it with money, coins or videos.
#include "shop/PackCard.h"

#include "collection/CollectionCardView.h"
#include "config/CoinsOnTheWay.h"
#include "config/GlobalLooks.h"
#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/LateTaps.h"
#include "gameplay/balls/CoreGameSound.h"
#include "liveops/AdsTrackingData.h"
#include "liveops/BaseDynamicEvent.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/ButtonWatchAdsInfo.h"
#include "menus/widgets/GlobalRewards.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/RewardItemBase.h"
#include "player/GameData.h"
#include "shop/sales/GameAds.h"
#include "shop/sales/GameIAP.h"
#include "shop/store/IAPWrapper.h"
#include "startup/GameManager.h"

FIELDS_OF(PackCard, Optional(title), Optional(board), rewards, Optional(hero), Optional(card), price, ButtonBuy, ButtonCoin,
          ButtonWatchAds, ButtonFree, TextPrice, TextCoin, TextAmount, Optional(sold), Optional(locked), maxLenghtLine, growth)
METHODS_OF(PackCard, OnBuy)

static constexpr float LARGEST_SCALE = 1.5f;  // Of rewards in a card with much room.

// ---- What it shows

void PackCard::SetOffer(const PackOffer& shown) {
  offer = shown;
  isBusy = false;
  if (title && !offer.title.empty()) title->SetTerm(offer.title);
  const bool isPackMissing = !offer.pack && HowPaid() == ePriceType::IAP;
  if (isPackMissing && offer.state != ePackState::Sold)
    Log::Error(offer.sale.content + " can't be sold: the store has no such pack. Is it in Configs/IAPPackages.json?");
  ShowRewards();
  ShowState();
}

void PackCard::SetState(ePackState state) {
  offer.state = state;
  ShowState();
}

void PackCard::Arrive(float delay) {
  constexpr float JUMP_SECONDS = 0.25f, DELAY_BETWEEN = 0.05f;
  for (const Ref<RewardItemBase>& item : items) {
    if (!item) continue;
    item->object->SetLocalScale(0);
    Tweens::Scale(item->object, 1, JUMP_SECONDS).SetEase(eEase::OutBack).SetDelay(delay).SetRealTime();
    delay += DELAY_BETWEEN;
  }
}

std::vector<PrimitiveRewardInfo> PackCard::OwnRewards() const {
  std::vector<PrimitiveRewardInfo> own = offer.later.empty() ? offer.sale.rewards : offer.later;
  size_t shownByParts = 0;
  for (const Ref<PackCard>& part : parts) shownByParts += part->offer.sale.rewards.size();
  own.erase(own.begin(), own.begin() + std::ptrdiff_t(std::min(own.size(), shownByParts)));
  return own;
}

// A reward can consist of two types, for instance two boosters. Each of them gets a picture of its own.
static std::vector<PrimitiveRewardInfo> WithPairsApart(const std::vector<PrimitiveRewardInfo>& rewards) {
  std::vector<PrimitiveRewardInfo> apart;
  for (const PrimitiveRewardInfo& reward : rewards) {
    apart.push_back(reward);
    apart.back().SecondRewardType = {};
    if (reward.SecondRewardType) apart.emplace_back(*reward.SecondRewardType, reward.Amount, reward.AddType);
  }
  return apart;
}

void PackCard::ShowRewards() {
  std::vector<PrimitiveRewardInfo> infos = PrimitiveRewardInfo::CheckListConvertToCoin(OwnRewards());
  // Collection cards come last. The first of them is shown apart, if the layout has a place for it.
  const auto cards = std::ranges::stable_partition(infos, [](const auto& info) { return !IsCardType(info.Type); });
  const bool hasCards = !cards.empty();
  if (card) {
    card->SetActive(hasCards);
    if (hasCards) {
      card->ShowPrize(cards.front().Amount);
      infos.erase(cards.begin());
    }
  }
  infos = WithPairsApart(infos);
  rewards->SetActive(!infos.empty());
  const auto isSame = [](const PrimitiveRewardInfo& a, const PrimitiveRewardInfo& b) {
    return a.Type == b.Type && a.Amount == b.Amount && a.AddType == b.AddType;
  };
  if (!std::ranges::equal(infos, shown, isSame)) MakeItems(infos);
  shown = infos;
  // Also pictures that stay need this: rewards look different when the player's album has opened.
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(infos[i]);
  GrowRows();
}

// How many of `count` rewards stand in each row. Two rows are as even as possible: five rewards stand as three and two, not
// as four and one.
int PackCard::RowLength(int count) const {
  const int half = (count + 1) / 2;
  const bool canGrow = growth > 0;
  if (count < 2) return maxLenghtLine;
  if (canGrow) return count <= maxLenghtLine ? maxLenghtLine : half;

  // The card keeps its height: take the number of rows that lets the rewards be larger.
  constexpr float ITEM_SIZE = 150;
  const Vec2 room = rewards->Size();
  const float scaleInOneRow = std::min(room.x / (float(count) * ITEM_SIZE), LARGEST_SCALE);
  const float scaleInTwoRows = std::min({room.x / (float(half) * ITEM_SIZE), room.y / (2 * ITEM_SIZE), LARGEST_SCALE});
  return scaleInOneRow >= scaleInTwoRows ? count : half;
}

void PackCard::GrowCard(bool hasSecondRow) {
  if (growth <= 0) return;
  const float more = (hasSecondRow ? growth : 0) - grown;
  object->SetHeight(object->Size().y + more);
  rewards->SetHeight(rewards->Size().y + more);
  // `rewards` grows up and down from its middle, but its upper edge has to stay.
  rewards->SetAnchoredPosition(rewards->AnchoredPosition() - Vec2(0, more / 2));
  grown += more;
}

void PackCard::MakeItems(const std::vector<PrimitiveRewardInfo>& infos) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) Destroy(item->object);
  items.clear();
  const bool isFirstApart = hero && !infos.empty();
  const std::vector<PrimitiveRewardInfo> others(infos.begin() + (isFirstApart ? 1 : 0), infos.end());
  const int count = int(others.size());
  const int rowLength = RowLength(count);
  GrowCard(count > rowLength);
  GlobalRewards::UpdateRewardItemChest(others, items, rewards, {.itemsPerRow = rowLength, .keepsWidth = true, .extraWidth = 36});
  if (isFirstApart) {
    GlobalRewards::Items first;
    GlobalRewards::UpdateRewardItemChest({infos[0]}, first, hero, {.keepsWidth = true});
    items.insert(items.begin(), first.begin(), first.end());
  }
}

// Scales the rows to the room that they have: a few rewards are drawn larger, many a little smaller.
void PackCard::GrowRows() {
  auto* column = rewards->Get<VerticalLayout>();
  if (!column) return;
  if (rowGap < 0) rowGap = column->spacing;
  std::vector<HorizontalLayout*> rows;
  for (Object* child : column->Members())
    if (auto* row = child->Get<HorizontalLayout>()) rows.push_back(row);
  if (rows.empty()) return;

  Vec2 needed(0, -rowGap);  // The size of all rows with the gaps between them. There is one gap less than rows.
  for (HorizontalLayout* row : rows) {
    needed.x = std::max(needed.x, row->PreferredSize(0));
    needed.y += row->object->Size().y + rowGap;
  }
  // Rewards that grow leave a margin. Those that must shrink use all the room; a single row never shrinks for its height.
  constexpr Vec2 MARGIN = {20, 16};
  const Vec2 room = rewards->Size(), inner = room - 2 * MARGIN;
  const float scaleForHeight = rows.size() > 1 ? room.y / needed.y : 1;
  const float smallestScale = std::min({1.f, room.x / needed.x, scaleForHeight});
  const float scale = std::clamp(std::min(inner.x / needed.x, inner.y / needed.y), smallestScale, LARGEST_SCALE);
  for (HorizontalLayout* row : rows) row->object->SetLocalScale(scale);
  column->spacing = rowGap + (scale - 1) * rows[0]->object->Size().y;
}

// A pack for money is paid with videos instead if it has a price in videos, and the player can't pay with money or the
// server wants it so.
ePriceType PackCard::HowPaid() const {
  const bool hasVideoPrice = offer.sale.priceType == ePriceType::IAP && offer.pack && offer.price > 0;
  const bool isPaidWithVideos = hasVideoPrice && (GameManager::IsChina || GameIAP::IsIAPOfferAds(offer.pack->PackageName));
  return isPaidWithVideos ? ePriceType::Ads : offer.sale.priceType;
}

// How many videos the player has watched for a pack. The event that sells it counts them; without an event, GameData does.
static int VideosFor(const PackOffer& offer) {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(offer.event);
  if (event) return event->VideosFor(offer.sale.content);
  return offer.pack ? GameData::I->VideosFor(offer.pack->PackageName) : 0;
}

// Counts one more. Returns whether the pack is paid now.
static bool CountVideoFor(const PackOffer& offer) {
  BaseDynamicEvent* event = BaseDynamicEvent::Find(offer.event);
  if (event) return event->CountVideoFor(offer.sale.content, offer.price);
  return offer.pack && GameData::I->CountVideoFor(offer.pack->PackageName, offer.price);
}

void PackCard::ShowPrice() {
  const ePriceType priceType = HowPaid();
  const bool isForMoney = priceType == ePriceType::IAP && offer.pack;
  ButtonBuy->SetActive(isForMoney);
  ButtonCoin->SetActive(priceType == ePriceType::Coin && offer.price > 0);
  ButtonWatchAds->SetActive(priceType == ePriceType::Ads);
  ButtonFree->SetActive(priceType == ePriceType::Free && !offer.pack);  // A pack of the store is never free.
  if (isForMoney) TextPrice->SetText(GameIAP::GetDisplayPrice(*offer.pack));
  if (priceType == ePriceType::Coin) TextCoin->SetText(Text::Format("{0:N0}", offer.price));
  if (priceType == ePriceType::Ads) ButtonWatchAds->Get<ButtonWatchAdsInfo>()->UpdateAmountAds(VideosFor(offer), offer.price);
}

void PackCard::ShowState() {
  const bool isSold = offer.state == ePackState::Sold;
  const bool isLocked = offer.state == ePackState::Locked;
  price->SetActive(!isSold);
  if (sold) sold->SetActive(isSold);
  if (locked) locked->SetActive(isLocked);
  if (board) board->material = GlobalLooks::GetMaterialButtonGray(!isSold);
  for (const Ref<Button>& button : {ButtonBuy, ButtonCoin, ButtonFree})
    button->Get<Image>()->material = GlobalLooks::GetMaterialButtonGray(!isLocked);
  auto* video = ButtonWatchAds->Get<ButtonWatchAdsInfo>();
  video->SetBtnStatus(!isLocked);
  // SetBtnStatus also dims the text and switches a locked button off. But the price must stay readable, and a tap on a
  // locked pack says what comes first.
  video->SetTextColor(Color());
  ButtonWatchAds->SetInteractable(true);
  ShowPrice();
  // If the pack before this one has just been bought on this card, a late second tap must not buy this one, too.
  for (LateTaps* late : price->GetAllInChildren<LateTaps>()) late->Catch();
}

void PackCard::OnEnable() { Listen(IAPManager::EventOnIAPPackRefreshed, &PackCard::ShowPrice); }

void PackCard::OnDisable() { isBusy = false; }

// ---- Paying

void PackCard::OnBuy() {
  if (isBusy || offer.state == ePackState::Sold) return;
  if (offer.state == ePackState::Locked) return TextFlyPopup::Show({.term = "ClaimPreviousOffer_Name"});
  switch (HowPaid()) {
    case ePriceType::IAP: return PayWithMoney();
    case ePriceType::Coin: return PayWithCoins();
    case ePriceType::Ads: return WatchVideo();
    case ePriceType::Free:
      if (!offer.pack) Give(this, offer);
  }
}

// Gives a pack that was paid with coins or videos, or is free. Call it in the same frame as the payment, so that both are
// saved together. `card` may be null, or disappear while the game is being saved.
Task<> PackCard::Give(Ref<PackCard> card, PackOffer paid) {
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(PrimitiveRewardInfo::CheckListConvertToCoin(paid.sale.rewards)));
  if (paid.pack) GameIAP::UnlockPack(*paid.pack, paid.sale, paid.event);
  else GameIAP::GiveSale(paid.sale, paid.event);
  co_await SaveGameManager::I->SaveFirst();
  if (card) card->Paid(paid, coins);
}

void PackCard::PayWithMoney() {
  isBusy = true;
  auto answer = [this, asked = offer](bool bought, const std::string& message) {
    isBusy = false;
    if (bought) return Paid(asked, {});
    // The player owned the pack already. They have paid nothing, and there are no rewards to show.
    const bool isOwnedAlready = message == IAPBaseWrapper::OWNED;
    if (!isOwnedAlready) return;
    SetState(ePackState::Sold);
    onPaid();
  };
  GameIAP::PurchaseItem(offer.pack, Action<bool, std::string>(Do(this, answer)), offer.location, offer.event, offer.type,
                        offer.sale);
}

void PackCard::PayWithCoins() {
  constexpr const char* SHOP = "Popup/ShopPopup";
  if (offer.price < 1) return;
  if (!GameData::I->IsEnoughCoin(offer.price)) {
    if (BaseMenu::Exists(SHOP)) PopupDetour::Go(GetInParents<BaseUIMenu>(), [] { BaseMenu::Show(SHOP); });
    else TextFlyPopup::Show({.term = "NotEnoughCoins_Name"});
    return;
  }
  GameData::I->CoinSpend(offer.price, "buy_" + Text::Lower(offer.pack ? offer.pack->PackageName : offer.sale.content));
  CoreGameSoundExt::PlaySound("ClaimCash");
  Give(this, offer);
}

// `isBusy` stays false, because GameAds may never answer. A watched video counts even if the card has disappeared
// meanwhile.
void PackCard::WatchVideo() {
  if (offer.price < 1) return;
  auto answer = [card = Ref<PackCard>(this), asked = offer](bool watched) {
    if (watched) OnVideoWatched(card, asked);
  };
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), offer.location, offer.sale.content);
}

void PackCard::OnVideoWatched(PackCard* card, const PackOffer& asked) {
  const bool isPaid = CountVideoFor(asked);
  if (isPaid) {
    AdsTrackingData::I->TrackAdsRewardData(asked.sale.rewards);
    Give(card, asked);
  } else if (card) {
    card->ShowPrice();
  }
}

// Shows the rewards of a pack that was paid and given. If the card is hidden by now, or sells another pack, a popup shows
// them, unless the player is in a level. `coins` is null after a payment with money.
void PackCard::Paid(const PackOffer& paid, std::shared_ptr<CoinsOnTheWay> coins) {
  const bool isStillShown = ActiveInTree() && offer.sale.content == paid.sale.content;
  if (!isStillShown) {
    const auto* menu = GetInParents<BaseUIMenu>();
    const bool isMenuOpen = menu && menu->ActiveInTree() && !menu->IsClosing();
    const bool canShowPopup = isMenuOpen || MainMenu::IsHomeInFront();
    if (paid.later.empty() && canShowPopup) {
      if (!coins) coins = GameIAP::TakeCoins();
      BaseChestRewardPopup::ShowGiven({paid.sale.rewards, coins}, {.textTitle = "PurchasedGoods_Name"});
    }
    return;
  }
  SetState(offer.repeats ? offer.state : ePackState::Sold);
  GlobalRewards::ShowGiven(Shown(), std::move(coins), onShown);
  onPaid();
}

// The pictures of all rewards that the player gets, also those on the cards whose packs this one sells together.
GlobalRewards::Items PackCard::Shown() const {
  if (!offer.later.empty()) return {};
  GlobalRewards::Items all = items;
  for (const Ref<PackCard>& part : parts) all.insert(all.end(), part->items.begin(), part->items.end());
  return all;
}
