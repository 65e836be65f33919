#include "events/missionpass/MissionPassBundlePopup.h"

#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassManager.h"
#include "menus/widgets/RewardItemBase.h"
#include "menus/widgets/TitleBannerItem.h"
#include "shop/GameIAP.h"
#include "shop/PackCard.h"

FIELDS_OF(MissionPassBundlePopup, ribbon, text, GroupReward, pack)

void MissionPassBundlePopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  _buyCallback = initParams.Get<Action<>>(0);
  _callback = initParams.Get<Action<>>(1);
  const MissionPassManager& pass = *MissionPassManager::I;
  ribbon->SetTitle(pass.termPass());
  ribbon->SetColorTitle(GlobalInfo::GetColorBannerMissionPass(pass.themeType()));
  text->SetTerm("MissionPassBundle_Name");

  constexpr int IN_A_ROW = 5;
  std::vector<PrimitiveRewardInfo> all = PrimitiveRewardInfo::CheckListConvertToCoin(pass.TotalPassRewards());
  GlobalInfo::UpdateRewardItemChest(all, items, GroupReward, {.maxLenghtLine = IN_A_ROW, .setSizeX = 0});
  for (size_t i = 0; i < items.size(); i++) items[i]->SetUI(all[i]);

  const PackageInfo* sold = GameIAP::GetPack(pass.saveData.packageName);
  PackOffer offer{.pack = sold ? sold : GameIAP::GetPack(MissionPassManager::SHOP_NAME), .event = eventType(), .location = identifier};
  offer.sale.content = MissionPassManager::SHOP_NAME;
  if (pass.IsUnlockedPass()) offer.state = ePackState::Sold;
  pack->onPaid = Do(this, [this] {
    _buyCallback();
    Close();
  });
  pack->SetOffer(offer);
}
