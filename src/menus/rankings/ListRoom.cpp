/*
 * Measures the room below the last row anew in each LateUpdate, so a list whose rows come and go
 * needn't report it.
 */
#include "menus/rankings/ListRoom.h"

#include <algorithm>

#include "engine/lists/ListView.h"

FIELDS_OF(ListRoom, list, least)

void ListRoom::LateUpdate() {
  Object* picture = object->Child(0);
  const int lastRow = list->RowCount() - 1;
  const float endOfRows = lastRow < 0 ? 0 : list->PositionOf(lastRow) + list->SizeOf(lastRow);
  const float room = list->ViewSize() - endOfRows;
  // A picture 550 high in a room of 400 gets about 0.73 and is shown. In a room of 300 it would
  // get 0.55, less than the default least, and is hidden.
  const float scale = std::min(1.0f, room / picture->Size().y);
  const bool fits = lastRow >= 0 && scale >= least;
  if (picture->ActiveSelf() != fits) picture->SetActive(fits);
  const Vec2 middleOfRoom(0, -endOfRows - room / 2);
  if (!fits || picture->AnchoredPosition() == middleOfRoom) return;
  picture->SetAnchoredPosition(middleOfRoom);
  picture->SetLocalScale(scale);
}
