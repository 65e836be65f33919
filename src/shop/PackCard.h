// PackCard.h: a card that sells one pack, or gives it away. It shows what is in the pack and what it costs, and handles the
// whole purchase when the player taps the price. Its layout is Parts/PackCard; up to four cards stand in the frame "packs".
//
//   card->onPaid = Do(this, [this] { Refresh(); });
//   card->SetOffer({.pack = GameIAP::GetPack(row.packName),
//                   .event = TYPE,
//                   .sale = {.content = row.content, .rewards = row.Rewards()},
//                   .state = saveData.Has(row.content) ? ePackState::Sold : ePackState::OnSale,
//                   .location = identifier});
//
// Call SetOffer in each Init of a popup: a popup is kept when it closes, and would sell last week's packs otherwise. The
// goods are given by the event's manager (see GameIAP.h); the card only shows them.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "services/store/PackOffer.h"
#include "shop/PackPictures.h"

class Button;
class CoinsOnTheWay;
class CollectionCardView;
class Image;
class Label;

class PackCard : public BaseUIComp {
  FIELDS(PackCard)
  Ref<Label> title;
  Ref<Image> board;              // The background. It turns grey when the pack is sold.
  Ref<Object> rewards;           // The room for the pictures of the rewards.
  Ref<Object> hero;              // The room for the first reward, in layouts that show it apart.
  Ref<CollectionCardView> card;  // Shows the first collection card, in layouts that have a place for it.
  Ref<Object> price;             // Holds the four buttons. Only the one for the present kind of price is shown.
  Ref<Button> ButtonBuy, ButtonCoin, ButtonWatchAds, ButtonFree;
  Ref<Label> TextPrice, TextCoin, TextAmount;
  Ref<Object> sold, locked;  // A check mark and a padlock.
  int maxLenghtLine = 2;     // How many rewards stand in a row, in cards that can grow.
  float growth = 0;          // How much taller the card becomes for a second row. At 0 it keeps its height.
  // If this card sells the packs of other cards together, these are those cards. Its rewards begin with theirs, and it
  // shows only the rest.
  std::vector<Ref<PackCard>> parts;

  // Shows another pack.
  void SetOffer(const PackOffer& offer);
  void SetState(ePackState state);
  // Lets the rewards jump up one after another, after `delay` seconds.
  void Arrive(float delay) { pictures.Arrive(delay); }
  const PackOffer& Offer() const { return offer; }
  Action<> onPaid;   // The pack has been paid and given. The screen should look at all its cards again.
  Action<> onShown;  // The show of the rewards has ended.

  // The player taps the price, whichever it is.
  void OnBuy();
  void OnEnable() override;
  void OnDisable() override;

 private:
  ePriceType HowPaid() const;
  std::vector<PrimitiveRewardInfo> OwnRewards() const;
  void ShowRewards();
  void ShowPrice();
  void ShowState();
  void PayWithMoney();
  void PayWithCoins();
  void WatchVideo();
  static void OnVideoWatched(PackCard* card, const PackOffer& asked);
  PackOffer AsSeen() const;
  static Task<> Give(Ref<PackCard> card, PackOffer paid);
  void Paid(const PackOffer& paid, std::shared_ptr<CoinsOnTheWay> coins);
  GlobalRewards::Items Shown() const;

  PackOffer offer;
  PackPictures pictures;
  bool isBusy = false;  // The store has been asked, and hasn't answered yet.
};
