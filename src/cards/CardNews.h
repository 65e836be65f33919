// CardNews.h: what is marked as new in the card collection. A new card is marked until it is shown for the first time: cards
// from a pack when that is opened, others in their album. Opening a pack also clears the marks of all earlier cards. An album
// with a new card is marked until the player opens it, and so long the collection's button in the main menu is marked, too.
#pragma once
#include "cards/CollectionConfigs.h"
#include "player/RecordPart.h"

class CardNews : RecordPart {
 public:
  CardNews(std::vector<int>& newCards, std::vector<int>& markedSets, ISaveData& whole)
      : RecordPart(whole), newCards(newCards), markedSets(markedSets) {}

  bool HasCard(int cardId) const { return std::ranges::count(newCards, cardId) > 0; }
  bool HasSet(int setId) const { return std::ranges::count(markedSets, setId) > 0; }
  void Add(const CollectionCardData& card);  // The player has got it for the first time.
  void RemoveCard(int cardId);
  void RemoveSet(int setId);
  void RemoveAllCards() { newCards.clear(); }
  void RemoveUnknownSets();  // The tables may have changed since the last start.

  static void RefreshIcon();

 private:
  std::vector<int>& newCards;
  std::vector<int>& markedSets;
};
