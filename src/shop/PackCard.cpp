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

static constexpr float LARGEST = 1.5f;  // a thing may grow so far, in a card with much room

// ---- What it shows

void PackCard::SetOffer(const PackOffer& shown) {
  offer = shown;
  isBusy = false;
  if (title && !offer.title.empty()) title->SetTerm(offer.title);
  if (!offer.pack && HowPaid() == ePriceType::IAP && offer.state != ePackState::Sold)
    Log::Error(offer.sale.content + " can't be sold: the store has no such pack. Is it in Configs/IAPPackages.json?");
  ShowRewards();
  ShowState();
}

void PackCard::SetState(ePackState state) {
  offer.state = state;
  ShowState();
}

void PackCard::Arrive(float delay) {
  constexpr float JUMP = 0.25f, NEXT = 0.05f;
  for (const Ref<RewardItemBase>& item : items) {
    if (!item) continue;
    item->object->SetLocalScale(0);
    Tweens::Scale(item->object, 1, JUMP).SetEase(eEase::OutBack).SetDelay(delay).SetRealTime();
    delay += NEXT;
  }
}

void PackCard::ShowRewards() {
  std::vector<PrimitiveRewardInfo> own = offer.later.empty() ? offer.sale.rewards : offer.later;
  for (const Ref<PackCard>& part : parts)
    own.erase(own.begin(), own.begin() + std::ptrdiff_t(std::min(own.size(), part->offer.sale.rewards.size())));
  std::vector<PrimitiveRewardInfo> infos = PrimitiveRewardInfo::CheckListConvertToCoin(own);
  auto cards = std::ranges::stable_partition(infos, [](const auto& info) { return !IsCardType(info.Type); });
  if (card) {
    card->SetActive(!cards.empty());
    if (!cards.empty()) card->ShowPrize(cards.front().Amount);
    if (!cards.empty()) infos.erase(cards.begin());
  }
  for (size_t i = 0; i < infos.size(); i++)  // of a pair both are seen
    if (auto second = std::exchange(infos[i].SecondRewardType, {}))
      infos.insert(infos.begin() + std::ptrdiff_t(i) + 1, PrimitiveRewardInfo(*second, infos[i].Amount, infos[i].AddType));
  rewards->SetActive(!infos.empty());
  auto same = [](const PrimitiveRewardInfo& a, const PrimitiveRewardInfo& b) {
    return a.Type == b.Type && a.Amount == b.Amount && a.AddType == b.AddType;
  };
  if (!std::ranges::equal(infos, shown, same)) MakeItems(infos);
  shown = infos;
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(infos[i]);  // the albums may have opened meanwhile
  GrowRows();
}

// In one row or in two, as they are larger; a list shows what its rows hold. Two are as even as can be: five are three and two, not four and one.
int PackCard::RowLength(int count) const {
  constexpr float ITEM = 150;
  int half = (count + 1) / 2;
  if (count < 2 || (growth > 0 && count <= maxLenghtLine)) return maxLenghtLine;
  if (growth > 0) return half;
  Vec2 room = rewards->Size();
  float inOne = std::min(room.x / (float(count) * ITEM), LARGEST),
        inTwo = std::min({room.x / (float(half) * ITEM), room.y / (2 * ITEM), LARGEST});
  return inOne >= inTwo ? count : half;
}

void PackCard::GrowCard(bool hasSecondRow) {
  if (growth <= 0) return;
  float more = float(hasSecondRow) * growth - grown;
  object->SetHeight(object->Size().y + more);
  rewards->SetHeight(rewards->Size().y + more);
  rewards->SetAnchoredPosition(rewards->AnchoredPosition() - Vec2(0, more / 2));  // it turns and grows about its middle
  grown += more;
}

void PackCard::MakeItems(const std::vector<PrimitiveRewardInfo>& infos) {
  for (const Ref<RewardItemBase>& item : items)
    if (item) Destroy(item->object);
  items.clear();
  bool isApart = hero && !infos.empty();
  std::vector<PrimitiveRewardInfo> others(infos.begin() + isApart, infos.end());
  int count = int(others.size()), inRow = RowLength(count);
  GrowCard(count > inRow);
  GlobalRewards::UpdateRewardItemChest(others, items, rewards, {.maxLenghtLine = inRow, .setSizeX = 0, .offsetXSize = 36});
  if (isApart) {
    GlobalRewards::Items first;
    GlobalRewards::UpdateRewardItemChest({infos[0]}, first, hero, {.setSizeX = 0});
    items.insert(items.begin(), first.begin(), first.end());
  }
}

// Few things are drawn larger, as far as there is room; many a little smaller.
void PackCard::GrowRows() {
  constexpr Vec2 MARGIN = {20, 16};
  auto* column = rewards->Get<VerticalLayout>();
  if (!column) return;
  if (rowGap < 0) rowGap = column->spacing;
  std::vector<HorizontalLayout*> rows;
  for (Object* child : column->Members())
    if (auto* row = child->Get<HorizontalLayout>()) rows.push_back(row);
  if (rows.empty()) return;
  Vec2 needed(0, -rowGap);
  for (HorizontalLayout* row : rows)
    needed = Vec2(std::max(needed.x, row->PreferredSize(0)), needed.y + row->object->Size().y + rowGap);
  Vec2 room = rewards->Size(), inner = room - 2 * MARGIN;
  float fits = std::min({1.f, room.x / needed.x, rows.size() > 1 ? room.y / needed.y : 1});
  float scale = std::clamp(std::min(inner.x / needed.x, inner.y / needed.y), fits, LARGEST);
  for (HorizontalLayout* row : rows) row->object->SetLocalScale(scale);
  column->spacing = rowGap + (scale - 1) * rows[0]->object->Size().y;
}

// Where packs can't be bought with money, videos pay for those that tell how many.
ePriceType PackCard::HowPaid() const {
  bool mayChange = offer.sale.priceType == ePriceType::IAP && offer.price > 0;
  return mayChange && offer.pack && (GameManager::IsChina || GameIAP::IsIAPOfferAds(offer.pack->PackageName))
             ? ePriceType::Ads
             : offer.sale.priceType;
}

// The videos for a pack are counted by the event that sells it, else with the player's purchases.
static int VideosFor(const PackOffer& offer) {
  if (BaseDynamicEvent* event = BaseDynamicEvent::Find(offer.event)) return event->VideosFor(offer.sale.content);
  return offer.pack ? GameData::I->VideosFor(offer.pack->PackageName) : 0;
}
static bool CountVideoFor(const PackOffer& offer) {
  if (BaseDynamicEvent* event = BaseDynamicEvent::Find(offer.event)) return event->CountVideoFor(offer.sale.content, offer.price);
  return offer.pack && GameData::I->CountVideoFor(offer.pack->PackageName, offer.price);
}

void PackCard::ShowPrice() {
  ePriceType paid = HowPaid();
  ButtonBuy->SetActive(paid == ePriceType::IAP && offer.pack);
  ButtonCoin->SetActive(paid == ePriceType::Coin && offer.price > 0);
  ButtonWatchAds->SetActive(paid == ePriceType::Ads);
  ButtonFree->SetActive(paid == ePriceType::Free && !offer.pack);  // what the store sells is never free
  if (paid == ePriceType::IAP && offer.pack) TextPrice->SetText(GameIAP::GetDisplayPrice(*offer.pack));
  if (paid == ePriceType::Coin) TextCoin->SetText(Text::Format("{0:N0}", offer.price));
  if (paid != ePriceType::Ads) return;
  ButtonWatchAds->Get<ButtonWatchAdsInfo>()->UpdateAmountAds(VideosFor(offer), offer.price);
}

void PackCard::ShowState() {
  bool isSold = offer.state == ePackState::Sold;
  price->SetActive(!isSold);
  if (sold) sold->SetActive(isSold);
  if (locked) locked->SetActive(offer.state == ePackState::Locked);
  if (board) board->material = GlobalLooks::GetMaterialButtonGray(!isSold);
  bool isOpen = offer.state != ePackState::Locked;
  for (const Ref<Button>& button : {ButtonBuy, ButtonCoin, ButtonFree})
    button->Get<Image>()->material = GlobalLooks::GetMaterialButtonGray(isOpen);
  auto* video = ButtonWatchAds->Get<ButtonWatchAdsInfo>();
  video->SetBtnStatus(isOpen);
  video->SetTextColor(Color());  // as readable as other prices
  ButtonWatchAds->SetInteractable(true);  // a tap tells what comes first
  ShowPrice();
  for (LateTaps* late : price->GetAllInChildren<LateTaps>()) late->Catch();  // the one before may just have been taken here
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

// In the frame that pays for it. The card may have gone. Counters wait for its coins to fly.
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
    if (message != IAPBaseWrapper::OWNED) return;
    SetState(ePackState::Sold);  // he has got it for nothing, and nothing else with it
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

// A video may never answer, so the card stays usable. Who has watched one gets it counted, also when the card has gone.
void PackCard::WatchVideo() {
  if (offer.price < 1) return;
  auto answer = [card = Ref<PackCard>(this), asked = offer](bool watched) {
    if (watched) OnVideoWatched(card, asked);
  };
  GameAds::ShowReward(Action<bool>(Do(GameAds::I.Get(), answer)), offer.location, offer.sale.content);
}

void PackCard::OnVideoWatched(PackCard* card, const PackOffer& asked) {
  if (CountVideoFor(asked)) {
    AdsTrackingData::I->TrackAdsRewardData(asked.sale.rewards);
    Give(card, asked);
  } else if (card) {
    card->ShowPrice();
  }
}

// The card may have gone with what it sold, or show something else by now: then the goods are shown in a popup of their own, unless its
// menu has gone, too, and he is in a level.
void PackCard::Paid(const PackOffer& paid, std::shared_ptr<CoinsOnTheWay> coins) {
  if (!ActiveInTree() || offer.sale.content != paid.sale.content) {
    const auto* menu = GetInParents<BaseUIMenu>();
    bool isSeen = menu && menu->ActiveInTree() && !menu->IsClosing();
    if (paid.later.empty() && (isSeen || MainMenu::IsHomeInFront()))
      BaseChestRewardPopup::ShowGiven({paid.sale.rewards, coins ? coins : GameIAP::TakeCoins()},
                                      {.textTitle = "PurchasedGoods_Name"});
    return;
  }
  SetState(offer.repeats ? offer.state : ePackState::Sold);
  GlobalRewards::ShowGiven(Shown(), std::move(coins), onShown);
  onPaid();
}

GlobalRewards::Items PackCard::Shown() const {
  if (!offer.later.empty()) return {};
  GlobalRewards::Items all = items;
  for (const Ref<PackCard>& part : parts) all.insert(all.end(), part->items.begin(), part->items.end());
  return all;
}
