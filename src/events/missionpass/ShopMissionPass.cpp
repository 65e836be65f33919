#include "events/missionpass/ShopMissionPass.h"

#include "events/missionpass/MissionPassManager.h"

FIELDS_OF(ShopMissionPass)

bool ShopMissionPass::IsOffered() const { return MissionPassManager::I->PlaceInShop(PackageName) == eShopPlace::Shown; }

PackOffer ShopMissionPass::MakeOffer() const {
  PackOffer offer = ShopBaseItem::MakeOffer();
  offer.title = MissionPassManager::I->termPass();
  offer.later = MissionPassManager::I->TotalPassRewards();
  offer.repeats = false;
  return offer;
}
