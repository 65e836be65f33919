// MissionPassBundlePopup.cpp: puts the season pass on the popup's card.
#include "events/missionpass/MissionPassBundlePopup.h"

#include "config/GlobalLooks.h"
#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/widgets/TitleBannerItem.h"
#include "sales/GameIAP.h"
#include "shop/PackCard.h"

// Builds one offer for the season's pass and hands it to the card: the season gives the banner and
// the text, and the pack, the place and the state are settled before the card sees any of it. A
// payment runs the buyer's action first and then closes the popup.
FIELDS_OF(MissionPassBundlePopup, ribbon, text, pack)
eDynamicEventType MissionPassBundlePopup::eventType() const { return eDynamicEventType::MissionPass; }

void MissionPassBundlePopup::Init(const MenuParams& initParams) {
  OfferPopup::Init(initParams);
  buyCallback = initParams.Get<Action<>>(0);
  callback = initParams.Get<Action<>>(1);
  const MissionPassManager& pass = *MissionPassManager::I;
  ribbon->SetTitle(pass.termPass());
  ribbon->SetColorTitle(GlobalLooks::GetColorBannerMissionPass(pass.themeType()));
  pass.Offer().TellOn(*text);

  const PackageInfo* packOfSeason = GameIAP::GetPack(pass.saveData.packageName);
  // If no pack is found under the name in the record, the card sells the one called SHOP_NAME.
  PackOffer offer{.pack = packOfSeason ? packOfSeason : GameIAP::GetPack(MissionPassManager::SHOP_NAME),
                  .event = eventType(),
                  .location = identifier};
  pass.Offer().PutInto(offer);
  // Set after PutInto, so an open pass has the last word on the state.
  if (pass.IsUnlockedPass()) offer.state = ePackState::Sold;
  pack->onPaid = Do(this, [this] {
    buyCallback();
    Close();
  });
  pack->SetOffer(offer);
}
