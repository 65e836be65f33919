// OfferOnSalePackPopup.cpp: fills the cards of the packs, and opens the chest.
#include "offers/combo/OfferOnSalePackPopup.h"

#include "config/rewards/ChestConfig.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/rewards/BaseChestRewardPopup.h"
#include "menus/rewards/InstantDuelRewardColumn.h"
#include "offers/combo/OfferOnSalePackManager.h"
#include "sales/GameIAP.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/PackCard.h"
#include "shop/PackValue.h"

FIELDS_OF(OfferOnSalePackItem, textFakePrice, textValueBonus, badge)
FIELDS_OF(OfferOnSalePackPopup, packs, imgProgress, textCount, chest, rewardColumn)
FIELDS_OF(OfferOnSalePackMain)
FIELDS_OF(HashTagsOfferOnSalePack)
METHODS_OF(OfferOnSalePackPopup, ShowBonus)
const eDynamicEventType OfferOnSalePackPopup::TYPE = eDynamicEventType::ComboPack;

// Reads the offer from the card beside it, so SetOffer must have run before.
void OfferOnSalePackItem::ShowSaving() {
  const PackCard& card = *Get<PackCard>();
  const PackageInfo* pack = card.Offer().pack;
  double usual = PackValue::PriceOf(card.Offer().sale.rewards);
  // A pack for 6 whose goods usually cost 10 saves 100 - 60 = 40 percent. Fractions are cut off,
  // so 33.3 becomes 33. Without a pack or a usual price it is 0, which also avoids dividing by
  // zero.
  int percent = pack && usual > 0 ? int(100 - 100 * pack->Price / usual) : 0;
  // A percentage above 0 also means that there is a pack, which the price text below relies on.
  bool isShown = percent > 0 && card.Offer().state == ePackState::OnSale && card.ButtonBuy->object->ActiveSelf();
  textFakePrice->SetActive(isShown);
  badge->SetActive(isShown);
  if (!isShown) return;
  textFakePrice->SetText(GameIAP::GetDisplayPrice(pack->Currency, float(std::round(usual * 100) / 100)));
  textValueBonus->SetTerm("ComboPackSaving_Name", {{"PERCENT", std::to_string(percent)}});
}

void OfferOnSalePackPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const OfferOnSalePackManager& combo = *OfferOnSalePackManager::I;
  std::vector<std::string> names = combo.Packs();
  for (size_t i = 0; i < packs.size(); i++) {
    // Cards beyond the number of packs are hidden: with two packs, the card at index 2 goes.
    packs[i]->SetActive(i < names.size());
    if (i >= names.size()) continue;
    std::vector<ConfigOfferOnSalePackRecord> rows = combo.RowsOf(names[i]);
    PackOffer offer = OfferOf(names[i], GetRewards(rows), eTEarnLocation::combopack);
    // The index stops at the array's last entry, so a card beyond it uses that entry instead of
    // reading past the end.
    offer.pack = GameIAP::GetPackOr(names[i], GameIAP::ArrayOnSalePack[std::min(i, std::size(GameIAP::ArrayOnSalePack) - 1)]);
    offer.price = rows[0].adsChina;
    if (combo.GetClaimed(names[i])) offer.state = ePackState::Sold;
    packs[i]->onPaid = Do(this, [this] { OnPaid(); });
    packs[i]->SetOffer(offer);
    // Comes after SetOffer, since it reads the price, rewards and state from there.
    packs[i]->Get<OfferOnSalePackItem>()->ShowSaving();
  }
  // ShowCount also writes the text. Here the bar jumps to its place, while OnPaid lets it glide.
  imgProgress->SetFill(ShowCount());
}

void OfferOnSalePackPopup::OnDisable() {
  OfferOnSalePackManager::I->chest = {};  // The chest won't be shown any more, so its coins count now.
}

// Only a look inside: the rewards come from the table, and nothing is given or marked.
void OfferOnSalePackPopup::ShowBonus() {
  rewardColumn->SetUI(OfferOnSalePackManager::I->BonusRewards());
  rewardColumn->Show(chest);
}

float OfferOnSalePackPopup::ShowCount() {
  const OfferOnSalePackManager& combo = *OfferOnSalePackManager::I;
  const int bought = combo.CountBought();
  const int all = int(combo.Packs().size());
  textCount->SetText(Text::Format("{0}/{1}", bought, all));
  // With 2 of 3 packs bought, the text is "2/3" and the result about 0.67. An empty table gives
  // 0/1 instead of a division by zero.
  return float(bought) / float(std::max(1, all));
}

// The last pack has brought the chest, too. It opens after the pack has been shown.
void OfferOnSalePackPopup::OnPaid() {
  // Goes through all cards again, so that one no longer on sale loses its badge and usual price.
  for (const Ref<PackCard>& pack : packs) pack->Get<OfferOnSalePackItem>()->ShowSaving();
  Tweens::Fill(imgProgress, ShowCount(), 0.4f);
  // Taken out of the manager, so the chest is shown once and OnDisable finds nothing left. It is
  // empty unless this purchase completed the packs, and then the popup stays open.
  const GivenRewards chestGiven = OfferOnSalePackManager::I->chest;
  OfferOnSalePackManager::I->chest = {};
  if (chestGiven.IsEmpty()) return;
  // What follows this popup now follows the chest.
  const Action<> next = callback;
  // Emptied before Close, so that the popup no longer holds the action that the chest runs at its
  // end.
  callback = {};
  BaseChestRewardPopup::ShowGiven(chestGiven, {.chestType = eChestType::Chest04, .onEnd = next});
  Close();
}
