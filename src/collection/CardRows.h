// CardRows.h: cards that lie in rows, as in a list or on a table.
#pragma once
#include <algorithm>
#include <vector>

#include "engine/core/Math.h"

namespace CardRows {
// How many rows so many cards need.
constexpr int Count(size_t cards, size_t inRow) { return int((cards + inRow - 1) / inRow); }

// The cards of one row. The last one may be short.
template <class Card>
std::vector<Card> In(const std::vector<Card>& cards, int row, size_t inRow) {
  const size_t first = std::min(cards.size(), size_t(row) * inRow);
  const size_t end = std::min(cards.size(), first + inRow);
  return {cards.begin() + ptrdiff_t(first), cards.begin() + ptrdiff_t(end)};
}

// Where a card lies, measured from the middle of all cards: {1, 0.5} is one card to the right and half a row up. Each row stands
// in the middle, also a short last one.
constexpr Vec2 PlaceOf(int card, int count, int inRow) {
  const int rows = Count(size_t(count), size_t(inRow));
  const int row = card / inRow, column = card % inRow;
  const int cardsInThisRow = std::min(inRow, count - row * inRow);
  return {float(column) - float(cardsInThisRow - 1) / 2, float(rows - 1) / 2 - float(row)};
}
}  // namespace CardRows
