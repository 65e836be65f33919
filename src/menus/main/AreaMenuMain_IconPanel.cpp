/*
 * Fits a column of buttons to the height that the screen leaves, and folds it when even shrunken
 * buttons would not fit. UpdateUI counts the active buttons and chooses the state: DISABLE shows
 * all of them without scrolling, SHRINK shows the first rows, EXPAND scrolls. The state must be
 * set before SetScrolls, which reads it. The scroll positions are worked out from the count that
 * UpdateUI last took, so it has to run after buttons come or go. BelowIconPanel hides a picture
 * where a column would cover it.
 */
#include "menus/main/AreaMenuMain_IconPanel.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/FadingEdges.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/ScrollView.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/DragObjHandler.h"
#include "framework/ui/HandleAnim.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PopInObjects.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(AreaMenuMain_IconPanel, expandShrinkButton, expandShrinkGroup, notifyGroup, animController, scroller, content,
          objTextScroll)
FIELDS_OF(BelowIconPanel)

void AreaMenuMain_IconPanel::Awake() {
  expandShrinkButton->AddListener(Do(this, [this] {
    if (curState == EState::SHRINK) Expand();
    else Shrink();
  }));
  animController->SetEnabled(false);
}
void AreaMenuMain_IconPanel::OnEnable() {
  Listen(MainMenu::OnMainMenuHide, &AreaMenuMain_IconPanel::OnMainMenuHide);
  Listen(DragObjHandler::OnObjBeginDrag, &AreaMenuMain_IconPanel::OnObjBeginDrag);
  Listen(DragObjHandler::OnObjEndDrag, &AreaMenuMain_IconPanel::OnObjEndDrag);
}
void AreaMenuMain_IconPanel::OnDisable() { animController->Advance(1); }  // else its arrow would stay half turned

// A folded column stands still: its button leads to the rest. A swipe across it turns the home's pages.
void AreaMenuMain_IconPanel::OnObjBeginDrag(Object* dragged) {
  if (curState != EState::SHRINK || !dragged->IsChildOf(object) || !scroller->Dragging()) return;
  // Stops the swipe from scrolling the folded column. OnObjEndDrag switches the scroller on again.
  scroller->SetEnabled(false);
  objTextScroll->ShowEffect();
}
void AreaMenuMain_IconPanel::OnObjEndDrag(Object* dragged) {
  if (curState == EState::SHRINK && dragged->IsChildOf(object)) scroller->SetEnabled(true);
}

// ---- Folding

// From its upper edge to the buttons in the corners of the screen.
float AreaMenuMain_IconPanel::Room() const {
  constexpr float CORNERS = 400;
  // The anchored y is negative for a column that hangs below its parent's upper edge. With a
  // parent 1920 high and y = -200, 1920 - 200 - 400 = 1320 is left.
  return object->Parent()->Size().y + object->AnchoredPosition().y - CORNERS;
}
// A room of 1320 gives 1320 / 168 = 7.86, so 7 buttons at their smallest size. At least one row
// counts, however low the screen.
int AreaMenuMain_IconPanel::MostRows() const { return std::max(1, int(Room() / (ICON_HEIGHT * SMALLEST))); }
// Folded buttons keep their full size, and the unfolding button takes its share: with 120 for it,
// (1320 - 120) / 210 gives 5 rows.
int AreaMenuMain_IconPanel::Rows() const { return std::max(1, int((Room() - expandShrinkGroup->Size().y) / ICON_HEIGHT)); }

void AreaMenuMain_IconPanel::UpdateUI() {
  iconCount = int(std::ranges::count_if(content->object->Children(), [](Object* icon) { return icon->ActiveSelf(); }));
  fittedTo = Room();
  bool folds = iconCount > MostRows();
  object->SetHeight(folds ? float(Rows()) * ICON_HEIGHT + expandShrinkGroup->Size().y + 4 : fittedTo);
  scroller->object->SetHeight(folds ? float(Rows()) * ICON_HEIGHT : fittedTo);
  // Seven buttons in a room of 1320 need 1470, so they shrink to 0.9. Fewer than fit are not
  // enlarged.
  float scale = folds ? 1 : std::min(1.0f, fittedTo / (float(std::max(1, iconCount)) * ICON_HEIGHT));
  content->object->SetLocalScale(scale);
  constexpr float READABLE = 0.96f;  // of the size of times
  // Times are children of the scaled content, so they are enlarged against it: at 0.8 they get
  // 0.96 / 0.8 = 1.2, which shows them at 0.96.
  for (TimeBoardItem* time : content->object->GetAllInChildren<TimeBoardItem>(true))
    time->object->SetLocalScale(std::max(1.0f, READABLE / scale));
  // A column that the player has unfolded stays so when its buttons change; only one that did not
  // fold before starts folded.
  if (!folds) Disable();
  else if (curState == EState::DISABLE) Shrink();
}

bool AreaMenuMain_IconPanel::IsInView(const Object* button) const {
  int row = button->SiblingIndex() - StartIndexIcon;
  return curState == EState::DISABLE || (row >= 0 && row < Rows());
}

float AreaMenuMain_IconPanel::LowerEdge() const {
  float buttons = content->object->Size().y * content->object->LocalScale().y;
  // A folded column ends at its own height, however long its content is. Content 630 high in a
  // column at y = -200 ends 830 below the edge.
  return std::min(buttons, object->Size().y) - object->AnchoredPosition().y;
}

void AreaMenuMain_IconPanel::MoveTo(float y) {
  // Otherwise the rest of a fling would carry the content away from its new place.
  scroller->StopMovement();
  content->object->SetAnchoredPosition({0, y});
}

// A column that has nothing to scroll leaves all but its buttons to the map below it, and swipes that begin on them to the pages.
void AreaMenuMain_IconPanel::SetScrolls(bool scrolls) {
  scroller->SetEnabled(scrolls);
  scroller->Get<DragObjHandler>()->SetEnabled(scrolls);
  scroller->Get<Graphic>()->catchesTouches = scrolls;
  scroller->Get<FadingEdges>()->SetEnabled(curState == EState::EXPAND);  // folded up it ends between two buttons
}

void AreaMenuMain_IconPanel::Disable() {
  curState = EState::DISABLE;
  MoveTo(0);
  SetScrolls(false);
  expandShrinkGroup->SetActive(false);
}

void AreaMenuMain_IconPanel::Shrink() {
  curState = EState::SHRINK;
  MoveTo(0);
  SetScrolls(true);
  HandleAnim::PlayAnim(HIDE_ANIM, animController);
  expandShrinkGroup->SetActive(true);
  notifyGroup->SetActive(true);
}

// Half a button peeps out: there are more.
void AreaMenuMain_IconPanel::Expand() {
  ForceExpandScroll(0);
  // Has to come after ForceExpandScroll, which sets the scroll position itself.
  MoveTo(ICON_HEIGHT / 2);
}

void AreaMenuMain_IconPanel::ForceExpandScroll(int siblingIndex) {
  curState = EState::EXPAND;
  SetScrolls(true);
  HandleAnim::PlayAnim(SHOW_ANIM, animController);
  notifyGroup->SetActive(false);
  // 1 is the upper end: button 3 of 12 gives 1 - 3 / 12 = 0.75. Without buttons it stays at the
  // top, and nothing is divided by zero.
  scroller->SetNormalizedPosition(1 - Clamp01(iconCount ? float(siblingIndex) / float(iconCount) : 0), 1);
}

// ---- Its place

float AreaMenuMain_IconPanel::GetMaxPosYContent() const {
  float icons = float(iconCount) * ICON_HEIGHT + content->spacing * float(iconCount - 1);
  // Eight buttons without spacing or padding are 1680 high; a scroller of 1050 leaves a way of
  // 630. It is 0 when all fit.
  return std::max(0.0f, icons + content->padding.y + content->padding.w - scroller->object->Size().y);
}

void AreaMenuMain_IconPanel::OnMainMenuHide() {
  isNeedUpdateScrollPos = true;
  float way = GetMaxPosYContent();
  // Kept as a part of the way, not as a height, since the way may have another length when the
  // home is shown again.
  normalizedScrollPos = way > 0 ? content->object->AnchoredPosition().y / way : 0;
}

void AreaMenuMain_IconPanel::MoveToNearestIcon() {
  // The flag is used up even when the column doesn't fold, so each hiding leads to one move at
  // most.
  if (!std::exchange(isNeedUpdateScrollPos, false) || curState == EState::DISABLE) return;
  float step = ICON_HEIGHT + content->spacing, y = GetMaxPosYContent() * normalizedScrollPos;
  int last = iconCount - Rows(), start = last, row = int(std::floor(y / step));
  if (row >= 0 && row < last) {
    // With eight buttons, five rows and a step of 210, y = 252 lies in row 1, 42 past it and 168
    // before the next, so it snaps back to 210. From y = 340 it goes on to 420. At the end of the
    // way, y = 630, row 3 equals last and y stays.
    start = y - float(row) * step <= float(row + 1) * step - y ? row : row + 1;
    y = float(start) * step;
  }
  MoveTo(y);
  StartIndexIcon = Clamp(start, 0, last);
}

void BelowIconPanel::LateUpdate() {
  Rect room = object->Parent()->LocalRect(), own = object->LocalRect();
  // Brings the picture's rectangle into its parent's coordinates, so that both can be compared.
  own.x += object->LocalPosition().x;
  own.y += object->LocalPosition().y;
  bool isLeft = own.Center().x < room.Center().x;
  const AreaMenuMain_IconPanel& panel = isLeft ? *AreaMenuMain::I->LeftPanel : *AreaMenuMain::I->RightPanel;
  float aside = isLeft ? own.x - room.x : room.Right() - own.Right();
  auto* image = Get<Image>();
  // It shows if it lies further in than the column is wide, or if its top is below the last
  // button: 900 down is clear of a lower edge at 830.
  image->SetEnabled(image->sprite && (aside > panel.object->Size().x || room.Top() - own.Top() > panel.LowerEdge()));
}
