/*
 * Late in each frame, compares the picture with the icon column on its own half of the home, and
 * enables the image only where the two can't overlap.
 */
#include "menus/home/BelowIconPanel.h"

#include "engine/ui/Graphic.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_IconPanel.h"

FIELDS_OF(BelowIconPanel)

void BelowIconPanel::LateUpdate() {
  const Rect home = object->Parent()->LocalRect();
  Rect own = object->LocalRect();
  // Adding its position brings the rectangle into the parent's space, where it can be compared
  // with the home's.
  own.x += object->LocalPosition().x;
  own.y += object->LocalPosition().y;
  const bool isLeft = own.Center().x < home.Center().x;
  const AreaMenuMain_IconPanel& panel = isLeft ? *AreaMenuMain::I->LeftPanel : *AreaMenuMain::I->RightPanel;
  const float distanceFromSide = isLeft ? own.x - home.x : home.Right() - own.Right();
  const bool isBesideColumn = distanceFromSide > panel.object->Size().x;
  // If the column reaches 700 units down, a picture whose top lies 800 down is shown; one at 650
  // needs to stand beside the column.
  const bool isBelowColumn = home.Top() - own.Top() > panel.LowerEdge();
  auto* image = Get<Image>();
  image->SetEnabled(image->sprite && (isBesideColumn || isBelowColumn));
}
