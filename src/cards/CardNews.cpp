/*
 * Edits two lists of marks that it holds only by reference. The menu icon is refreshed when an
 * album's mark goes, but not for a single card's.
 */
#include "cards/CardNews.h"

#include "menus/home/IconNotifyManager.h"

void CardNews::Add(const CollectionCardData& card) {
  newCards.push_back(card.id);
  if (!HasSet(card.setId)) markedSets.push_back(card.setId);
  MarkForSave();
  RefreshIcon();
}

void CardNews::RemoveCard(int cardId) {
  if (std::erase(newCards, cardId) > 0) MarkForSave();
}

void CardNews::RemoveSet(int setId) {
  if (std::erase(markedSets, setId) == 0) return;
  MarkForSave();
  RefreshIcon();
}

void CardNews::RemoveUnknownSets() {
  const auto& sets = CollectionSetCardConfig::I->setDict;
  // With empty tables, every album would seem unknown and lose its mark.
  const bool hasTables = !sets.Empty();
  if (hasTables) std::erase_if(markedSets, [&sets](int set) { return !sets.Contains(set); });
}

void CardNews::RefreshIcon() {
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::COLLECTION);
}
