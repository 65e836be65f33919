#include "offers/combo/OfferOnSalePackPopup.h"

#include "engine/animation/Tween.h"
#include "engine/core/Text.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "liveops/eDynamicEventType.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/widgets/InstantDuelRewardColumn.h"
#include "offers/combo/OfferOnSalePackManager.h"
#include "services/analytics/TrackingEnums.h"
#include "shop/GameIAP.h"
#include "shop/PackCard.h"
#include "startup/config/ChestConfig.h"

FIELDS_OF(OfferOnSalePackPopup, packs, imgProgress, textCount, chest, rewardColumn)
METHODS_OF(OfferOnSalePackPopup, ShowBonus)
const eDynamicEventType OfferOnSalePackPopup::TYPE = eDynamicEventType::ComboPack;

void OfferOnSalePackPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  OfferPopup::Init(initParams);
  const OfferOnSalePackManager& combo = *OfferOnSalePackManager::I;
  std::vector<std::string> names = combo.Packs();
  for (size_t i = 0; i < packs.size(); i++) {
    packs[i]->SetActive(i < names.size());
    if (i >= names.size()) continue;
    std::vector<ConfigOfferOnSalePackRecord> rows = combo.RowsOf(names[i]);
    PackOffer offer = OfferOf(names[i], GetRewards(rows), eTEarnLocation::combopack);
    offer.pack = GameIAP::GetPackOr(names[i], GameIAP::ArrayOnSalePack[std::min(i, std::size(GameIAP::ArrayOnSalePack) - 1)]);
    offer.price = rows[0].adsChina;
    if (combo.GetClaimed(names[i])) offer.state = ePackState::Sold;
    packs[i]->onPaid = Do(this, [this] { OnPaid(); });
    packs[i]->SetOffer(offer);
  }
  imgProgress->SetFill(ShowCount());
}

void OfferOnSalePackPopup::ShowBonus() {
  rewardColumn->SetUI(OfferOnSalePackManager::I->BonusRewards());
  rewardColumn->Show(chest->Position());
}

float OfferOnSalePackPopup::ShowCount() {
  const std::vector<PackClaimInfo>& marks = OfferOnSalePackManager::I->saveData.listCheckClaimed;
  int bought = int(std::ranges::count(marks, true, &PackClaimInfo::isClaimed));
  textCount->SetText(Text::Format("{0}/{1}", bought, marks.size()));
  return marks.empty() ? 0 : float(bought) / float(marks.size());
}

// With the last pack the chest was given, too: it opens in its turn, once the pack has been shown.
void OfferOnSalePackPopup::OnPaid() {
  const OfferOnSalePackManager& combo = *OfferOnSalePackManager::I;
  Tweens::Fill(imgProgress, ShowCount(), 0.4f);
  if (!combo.isClaimedAllPack()) return;
  BaseChestRewardPopup::ShowGiven({combo.BonusRewards()}, {.chestType = eChestType::Chest04, .onEnd = std::exchange(callback, {})});
  Close();
}
