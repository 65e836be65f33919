// CollectionCardsPopup.cpp: makes the rows, and finds the height of the popup.
#include "collection/CollectionCardsPopup.h"

#include "collection/CardRows.h"
#include "collection/CollectionCardView.h"
#include "engine/lists/ScrollView.h"

FIELDS_OF(CollectionCardsPopup, scroller, rowCardViewPf)

void CollectionCardsPopup::ShowCards(std::vector<CollectionCardData> cards) {
  constexpr float LARGEST_HEIGHT = 1640;
  // The cards must be stored before the height is worked out, because RowCount reads them.
  Cards = std::move(cards);
  // Title, margins and the like: a popup of 900 with a list of 500 leaves 400.
  const float heightOfOthers = object->Size().y - scroller->object->Size().y;
  // Without cards, there is still room for one row.
  const float heightOfRows = float(std::max(1, RowCount(scroller))) * RowSize(scroller, 0);
  object->SetHeight(std::min(LARGEST_HEIGHT, heightOfOthers + heightOfRows + scroller->paddingBefore + scroller->paddingAfter));
  scroller->SetSource(this);
}

int CollectionCardsPopup::RowCount(ListView*) { return CardRows::Count(Cards.size(), rowCardViewPf->cardViews.size()); }
float CollectionCardsPopup::RowSize(ListView*, int) { return rowCardViewPf->object->Size().y; }

ListRow* CollectionCardsPopup::MakeRow(ListView* list, int index) {
  auto* row = list->Take<CollectionRowCardView>(rowCardViewPf);
  row->UpdateUI(CardRows::In(Cards, index, row->cardViews.size()),
                Do(this, [this](CollectionCardView* card) { OnCardClicked(card); }));
  // The hook runs after UpdateUI, which resets the cards' check marks, so marks set in the hook
  // remain.
  OnRowMade(row);
  return row;
}
