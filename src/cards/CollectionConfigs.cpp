// CollectionConfigs.cpp: checks the tables of cards, and finds the albums that are open.
#include "cards/CollectionConfigs.h"

#include "cards/CollectionManager.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "services/store/SubScriptionManager.h"
#include "startup/GameManager.h"

FIELDS_OF(CollectionCardData, id, setId, displayName, image, imageName, star)
FIELDS_OF(CollectionSetData, id, displayName, unlockLevel, iconCard, rewardString, rewards, colorType, isVip, cardIds)
FIELDS_OF(CollectionSetCardConfig, setDict, cardDict)
FIELDS_OF(CollectionColorData, colorType, imgCard, imgGlow, imgBoardTop, imgCircleOut, imgCircleIn, mateialTileBanner, imgBook)
FIELDS_OF(CollectionColorConfig, collectionColorDict)

// ---- Sets and cards

void CollectionSetData::InitRewardsFromString() {
  if (rewardString.empty()) return Log::Error(displayName + " has empty reward");
  rewards.clear();
  for (const std::string& entry : Text::Split(rewardString, ';')) {
    // "Coin-500" gives the parts "Coin" and "500". An entry with an unknown type, without a
    // readable amount or with more than two parts is logged and left out, while the others still
    // count.
    std::vector<std::string> parts = Text::Split(entry, '-');
    auto type = Parse<ePrimitiveRewardType>(parts[0], true);
    auto amount = parts.size() == 2 ? Text::ToInt(parts[1], true) : std::nullopt;
    if (type && amount) rewards.emplace_back(*type, int(*amount));
    else Log::Error(displayName + ": no reward " + entry);
  }
}

// Puts the cards into their album, and into the new `cardDict`. Leaves out unknown cards, and those that another album has.
static void FillAlbum(CollectionSetData& set, const Map<int, CollectionCardData>& allCards,
                      Map<int, CollectionCardData>& cardsInSets) {
  set.Cards.clear();
  for (int cardId : set.cardIds) {
    const CollectionCardData* found = allCards.Find(cardId);
    // The album that comes first in `setDict` keeps a shared card. The same test drops an id that
    // one album lists twice.
    if (!found || cardsInSets.Contains(cardId)) continue;
    CollectionCardData card = *found;
    card.id = cardId;
    card.setId = set.id;
    set.Cards.push_back(card);
    cardsInSets.Set(cardId, card);
  }
  // Makes `cardIds` match `Cards` again, index by index. From 1, 2, 2, 9 with an unknown 9, the
  // ids 1 and 2 remain. An id without a card would keep the album from ever being full, since
  // progress is compared with the length of this list.
  set.cardIds.clear();
  for (const CollectionCardData& card : set.Cards) set.cardIds.push_back(card.id);
  // Checked only now, since the list may have become shorter than the cover's index.
  const bool isIconThere = set.iconCard >= 0 && size_t(set.iconCard) < set.Cards.size();
  if (!isIconThere) set.iconCard = 0;
}

// Afterwards every album has cards, and every card lies in exactly one album, once. Cards and albums for which that isn't
// possible are removed.
void CollectionSetCardConfig::SetupData() {
  Map<int, CollectionCardData> cardsInSets;
  std::vector<int> emptySets;
  int memberSets = 0;
  for (auto& [id, set] : setDict) {
    set.id = id;
    FillAlbum(set, cardDict, cardsInSets);
    set.InitRewardsFromString();
    if (set.isVip) memberSets++;
    if (set.Cards.empty()) emptySets.push_back(id);
  }
  // Replaced only after the loop, because FillAlbum looks cards up in the old table. Cards that no
  // album lists vanish here.
  cardDict = std::move(cardsInSets);
  // Removed here and not above, where the loop still walks through `setDict`.
  for (int id : emptySets) setDict.Remove(id);
  // This is only reported; the surplus albums stay.
  if (memberSets > MAX_VIP_SET_COUNT) Log::Error("VipSets.Count > MAX_VIP_SET_COUNT");
}

// ---- What the player can see of them

bool CollectionSetCardConfig::IsUnlockVip() {
  if (!CollectionManager::I->hasShowVip) return false;
  return GameManager::IsChina ? CollectionManager::I->IsUnlockVipChina() : SubScriptionManager::I->IsHaveSubScription();
}

std::vector<const CollectionSetData*> CollectionSetCardConfig::GetShownSets(bool isVip) const {
  std::vector<const CollectionSetData*> sets;
  if (isVip && !CollectionManager::I->hasShowVip) return sets;
  for (const auto& [id, set] : setDict)
    if (set.isVip == isVip) sets.push_back(&set);
  return sets;
}

std::vector<const CollectionSetData*> CollectionSetCardConfig::GetUnlockedSets() const {
  // The pointers lead into `setDict`, so they are good only while that table stays unchanged.
  std::vector<const CollectionSetData*> sets;
  for (const auto& [id, set] : setDict) {
    // A members' album closes when the membership ends, even if the player has cards in it.
    const bool isForPlayer = !set.isVip || IsUnlockVip();
    if (isForPlayer && CollectionManager::I->HasOpened(set)) sets.push_back(&set);
  }
  return sets;
}

// ---- Colors

Color CollectionColorData::GetColor(const std::string& text) {
  Color color(1, 1, 1, 1);
  if (text.empty()) return color;
  std::vector<std::string> parts = Text::Split(text, '-');
  FromText("#" + parts[0], color);
  // For "FF8800-50" the alpha becomes 50 / 100 = 0.5. An alpha that can't be read counts as 100.
  if (parts.size() > 1) color.a = float(Text::ToInt(parts[1], true).value_or(100)) / 100;
  return color;
}
