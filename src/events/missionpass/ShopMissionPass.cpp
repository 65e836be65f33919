// ShopMissionPass.cpp: the season pass on its card in the shop.
#include "events/missionpass/ShopMissionPass.h"

#include "engine/ui/Label.h"
#include "events/missionpass/MissionPassManager.h"

FIELDS_OF(ShopMissionPass, text)

bool ShopMissionPass::IsOffered() const { return MissionPassManager::I->PlaceInShop(PackageName) == eShopPlace::Shown; }

void ShopMissionPass::UpdateUI() {
  ShopBaseItem::UpdateUI();
  // The offer is asked for anew at each update, since it only refers to the record and depends on
  // the time left.
  MissionPassManager::I->Offer().TellOn(*text);
}

PackOffer ShopMissionPass::MakeOffer() const {
  PackOffer offer = ShopBaseItem::MakeOffer();
  offer.title = MissionPassManager::I->termPass();
  // This comes after the base's offer, because it replaces the content, the later rewards and the
  // repeat flag in it.
  MissionPassManager::I->Offer().PutInto(offer);
  return offer;
}
