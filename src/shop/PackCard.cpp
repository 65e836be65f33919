// PackCard.cpp: shows a pack, its price and its state, and pays for it with money, coins or videos.
#include "shop/PackCard.h"

#include "collection/CollectionCardView.h"
#include "config/GlobalLooks.h"
#include "config/rewards/CoinsOnTheWay.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/LateTaps.h"
#include "level/effects/CoreGameSound.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/rules/AdsTrackingData.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/GlobalRewards.h"
#include "menus/rewards/RewardItemBase.h"
#include "menus/widgets/ButtonWatchAdsInfo.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "sales/GameIAP.h"
#include "services/store/IAPWrapper.h"
#include "startup/GameManager.h"

FIELDS_OF(PackCard, Optional(title), Optional(board), rewards, Optional(hero), Optional(card), price, ButtonBuy, ButtonCoin,
          ButtonWatchAds, ButtonFree, TextPrice, TextCoin, TextAmount, Optional(sold), Optional(locked), maxLenghtLine, growth)
METHODS_OF(PackCard, OnBuy)

// ---- What it shows

void PackCard::SetOffer(const PackOffer& shown) {
  offer = shown;
  isBusy = false;
  // The seller may not know what the pack costs where money can't be paid.
  if (offer.price == 0 && offer.sale.priceType == ePriceType::IAP) offer.price = GameIAP::VideoPrice(offer.pack);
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
  const PackPictures::Place place = {
      .card = object, .rewards = rewards, .hero = hero, .rowLength = maxLenghtLine, .growth = growth};
  pictures.Show(WithPairsApart(infos), place);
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
      if (!offer.pack) Give(this, AsSeen());
  }
}

// The offer as the player sees it at the moment of the tap: some rewards are paid in coins.
PackOffer PackCard::AsSeen() const {
  PackOffer seen = offer;
  seen.sale.rewards = PrimitiveRewardInfo::CheckListConvertToCoin(offer.sale.rewards);
  return seen;
}

// Gives a pack that was paid with coins or videos, or is free. Call it in the same frame as the payment, so that both are
// saved together. `card` may be null, or disappear while the game is being saved.
Task<> PackCard::Give(Ref<PackCard> card, PackOffer paid) {
  auto coins = std::make_shared<CoinsOnTheWay>();
  coins->Add(CoinsIn(paid.sale.rewards));
  if (paid.pack) GameIAP::UnlockPack(*paid.pack, paid.sale, paid.event);
  else GameIAP::GiveSale(paid.sale, paid.event);
  co_await SaveGameManager::I->SaveFirst();
  if (card) card->Paid(paid, coins);
}

void PackCard::PayWithMoney() {
  isBusy = true;
  const PackOffer asked = AsSeen();
  auto answer = [this, asked](bool bought, const std::string& message) {
    isBusy = false;
    if (bought) return Paid(asked, {});
    // The player owned the pack already. They have paid nothing, and there are no rewards to show.
    const bool isOwnedAlready = message == IAPBaseWrapper::OWNED;
    if (!isOwnedAlready) return;
    SetState(ePackState::Sold);
    onPaid();
  };
  GameIAP::PurchaseItem(asked.pack, Action<bool, std::string>(Do(this, answer)), asked.location, asked.event, asked.type,
                        asked.sale);
}

void PackCard::PayWithCoins() {
  if (offer.price < 1) return;
  if (!GameData::I->IsEnoughCoin(offer.price)) return CoinShop::Open(GetInParents<BaseUIMenu>());
  GameData::I->CoinSpend(offer.price, "buy_" + Text::Lower(offer.pack ? offer.pack->PackageName : offer.sale.content));
  CoreGameSoundExt::PlaySound("ClaimCash");
  Give(this, AsSeen());
}

// `isBusy` stays false, because GameAds may never answer: no second video begins while one runs. A watched video counts even
// if the card has disappeared meanwhile.
void PackCard::WatchVideo() {
  if (offer.price < 1) return;
  auto answer = [card = Ref<PackCard>(this), asked = AsSeen()](bool watched) {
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
      BaseChestRewardPopup::ShowGiven({WithPairsApart(paid.sale.rewards), coins}, {.textTitle = "PurchasedGoods_Name"});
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
  GlobalRewards::Items all = pictures.All();
  for (const Ref<PackCard>& part : parts) all.insert(all.end(), part->pictures.All().begin(), part->pictures.All().end());
  return all;
}
