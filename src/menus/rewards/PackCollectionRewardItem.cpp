/*
 * Dresses the pack widget each time SetUI has stored a new reward in the base class. ShowReward
 * ignores the flag for the picture, so even an update of the amount alone loads the art again.
 */
#include "menus/rewards/PackCollectionRewardItem.h"

#include "cards/CollectionManager.h"
#include "config/remote/RemoteGates.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"

FIELDS_OF(PackCollectionRewardItem, Optional(imgBody), Optional(imgLid), Optional(imgStar), starGroup, normalGroup, mysteryGroup,
          opensLater, opensLaterText)

void PackCollectionRewardItem::ShowReward(bool) {
  // A single pack shows no number; the text is still set, so it is right once the label appears.
  textAmount->SetActive(Amount > 1);
  ShowAmountOfBanner();
  opensLater->SetActive(!CollectionManager::I->IsUnlocked());
  opensLaterText->SetTerm("ReachLevel_Name", {{"Level", std::to_string(RemoteGates::Now().Unlock_Level_Collection)}});
  if (IsCollectionPackType(Type)) ShowPack();
}

void PackCollectionRewardItem::ShowPack() {
  if (imgBody) imgBody->SetSprite(Resources::Load<Sprite>("Packs/" + NameOf(Type) + "_Body"));
  if (imgLid) imgLid->SetSprite(Resources::Load<Sprite>("Packs/" + NameOf(Type) + "_Lid"));
  // The stars are gathered at the first show and reused afterwards.
  if (starObjects.empty()) starObjects.assign(starGroup->Children().begin(), starGroup->Children().end());
  const int rank = int(ConvertToCollectionPackType(Type));
  // Rank 0 lights one star, rank 2 lights three.
  for (size_t i = 0; i < starObjects.size(); i++) starObjects[i]->SetActive(int(i) <= rank);
  const bool isMystery = Type == ePrimitiveRewardType::Mystery;
  mysteryGroup->SetActive(isMystery);
  normalGroup->SetActive(!isMystery);
}
