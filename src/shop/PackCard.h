// PackCard.h: the card of a pack that is sold, or given: what is in it, its price, and all that a tap on the price does. The
// layout is Parts/PackCard; up to four of them stand in the frame "packs".
//
//   card->onPaid = Do(this, [this] { Refresh(); });
//   card->SetOffer({.pack = GameIAP::GetPack(row.packName), .event = TYPE, .sale = {.content = row.content, .rewards = row.Rewards()},
//                   .state = saveData.Has(row.content) ? ePackState::Sold : ePackState::OnSale, .location = identifier});
//
// Set offers in Init: popups are kept, and would sell last week's. Goods are given by the event's manager, see GameIAP.h; the card
// only shows them.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/widgets/GlobalRewards.h"
#include "shop/store/PackOffer.h"

class Button;
class CoinsOnTheWay;
class CollectionCardView;
class Image;
class Label;

class PackCard : public BaseUIComp {
  FIELDS(PackCard)
  Ref<Label> title;
  Ref<Image> board;  // grey when sold
  Ref<Object> rewards;  // room for the items
  Ref<Object> hero;  // room for the first reward, where it stands out
  Ref<CollectionCardView> card;  // the first collection card, in layouts with a place for it; others stand behind the items
  Ref<Object> price;  // the buttons
  Ref<Button> ButtonBuy, ButtonCoin, ButtonWatchAds, ButtonFree;
  Ref<Label> TextPrice, TextCoin, TextAmount;
  Ref<Object> sold, locked;  // a check, a padlock
  int maxLenghtLine = 2;  // rewards in a row, where the card can grow
  float growth = 0;  // in a list: how much taller it is with a second row
  std::vector<Ref<PackCard>>
      parts;  // it sells the packs of these cards together. Its rewards begin with theirs; it shows only the rest

  void SetOffer(const PackOffer& offer);
  void SetState(ePackState state);
  void Arrive(float delay);  // its goods jump up, one after another
  const PackOffer& Offer() const { return offer; }
  Action<> onPaid;  // it is the player's now: look at all cards again
  Action<> onShown;  // and it has been shown, with the cards in it

  void OnBuy();  // whatever the price is
  void OnEnable() override;
  void OnDisable() override;

 private:
  ePriceType HowPaid() const;
  void ShowRewards();
  void MakeItems(const std::vector<PrimitiveRewardInfo>& infos);
  int RowLength(int count) const;
  void GrowCard(bool hasSecondRow);
  void GrowRows();
  void ShowPrice();
  void ShowState();
  void PayWithMoney();
  void PayWithCoins();
  void WatchVideo();
  static void OnVideoWatched(PackCard* card, const PackOffer& asked);
  static Task<> Give(Ref<PackCard> card, PackOffer paid);
  void Paid(const PackOffer& paid, std::shared_ptr<CoinsOnTheWay> coins);

  PackOffer offer;
  GlobalRewards::Items Shown() const;

  GlobalRewards::Items items;
  std::vector<PrimitiveRewardInfo> shown;
  float rowGap = -1;  // between rows that haven't grown
  float grown = 0;  // how much of `growth` it has now
  bool isBusy = false;  // the store is asked
};
