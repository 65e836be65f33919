/*
 * Keeps the first child centred between the end of the last row and the lower end of the view,
 * shrunk if needed.
 */
#include "menus/widgets/ListRoom.h"

#include <algorithm>

#include "engine/ui/ListView.h"

FIELDS_OF(ListRoom, list, least)

void ListRoom::LateUpdate() {
  Object* shown = object->Child(0);
  int last = list->RowCount() - 1;
  float end = last < 0 ? 0 : list->PositionOf(last) + list->SizeOf(last);
  // Example: a view of 1000 with rows down to 700 leaves 300. A picture 400 high gets scale 0.75
  // and stands at -850.
  float room = list->ViewSize() - end, height = shown->Size().y, scale = std::min(1.0f, room / height);
  bool fits = last >= 0 && scale >= least;
  if (shown->ActiveSelf() != fits) shown->SetActive(fits);
  Vec2 place(0, -end - room / 2);
  if (!fits || shown->AnchoredPosition() == place) return;
  shown->SetAnchoredPosition(place);
  shown->SetLocalScale(scale);
}
