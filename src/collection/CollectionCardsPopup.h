// CollectionCardsPopup.h: the base of popups with rows of cards. The popup is as high as the rows need. If that is too much
// for the screen, the rows scroll.
#pragma once
#include "cards/CollectionConfigs.h"
#include "engine/lists/ListView.h"
#include "framework/menus/BaseUIMenu.h"

class CollectionCardView;
class CollectionRowCardView;

class CollectionCardsPopup : public BaseUIMenu, public IListSource {
  FIELDS(CollectionCardsPopup)
  Ref<ListView> scroller;
  Ref<CollectionRowCardView> rowCardViewPf;  // The template of a row.
  std::vector<CollectionCardData> Cards;

  int RowCount(ListView*) override;
  float RowSize(ListView*, int) override;
  ListRow* MakeRow(ListView* list, int index) override;

 protected:
  void ShowCards(std::vector<CollectionCardData> cards);
  virtual void OnCardClicked(CollectionCardView* card) = 0;
  virtual void OnRowMade(CollectionRowCardView*) {}
};
