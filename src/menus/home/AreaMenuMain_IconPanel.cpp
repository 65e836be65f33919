// AreaMenuMain_IconPanel.cpp: fits a column of buttons to the screen, folds and unfolds it, and remembers how far it was
// scrolled.
#include "menus/home/AreaMenuMain_IconPanel.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/lists/FadingEdges.h"
#include "engine/lists/ScrollView.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/DragObjHandler.h"
#include "framework/ui/HandleAnim.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/main/MainMenu.h"
#include "menus/widgets/PopInObjects.h"

FIELDS_OF(AreaMenuMain_IconPanel, expandShrinkButton, expandShrinkGroup, notifyGroup, animController, scroller, content,
          objTextScroll)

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
void AreaMenuMain_IconPanel::OnDisable() {
  constexpr float LONGER_THAN_CLIP_SECONDS = 1;
  animController->Advance(LONGER_THAN_CLIP_SECONDS);  // Ends the clip. Its arrow would stay half turned.
}

// A folded column doesn't scroll: its last button unfolds it. A swipe across it moves on to the next area.
void AreaMenuMain_IconPanel::OnObjBeginDrag(Object* dragged) {
  if (curState != EState::SHRINK || !dragged->IsChildOf(object) || !scroller->Dragging()) return;
  scroller->SetEnabled(false);
  objTextScroll->ShowEffect();
}
void AreaMenuMain_IconPanel::OnObjEndDrag(Object* dragged) {
  if (curState == EState::SHRINK && dragged->IsChildOf(object)) scroller->SetEnabled(true);
}

// ---- Folding

// The height between the column's upper edge and the buttons in the lower corners of the screen.
float AreaMenuMain_IconPanel::Room() const {
  constexpr float HEIGHT_OF_CORNERS = 400;
  return object->Parent()->Size().y + object->AnchoredPosition().y - HEIGHT_OF_CORNERS;
}
int AreaMenuMain_IconPanel::RowsThatFit() const { return std::max(1, int(Room() / (ICON_HEIGHT * SMALLEST))); }
int AreaMenuMain_IconPanel::RowsWhenFolded() const {
  return std::max(1, int((Room() - expandShrinkGroup->Size().y) / ICON_HEIGHT));
}

void AreaMenuMain_IconPanel::UpdateUI() {
  iconCount = int(std::ranges::count_if(content->object->Children(), [](Object* icon) { return icon->ActiveSelf(); }));
  fittedTo = Room();
  const bool isTooHigh = iconCount > RowsThatFit();
  const float foldedHeight = float(RowsWhenFolded()) * ICON_HEIGHT;
  constexpr float GAP_ABOVE_BUTTON = 4;
  object->SetHeight(isTooHigh ? foldedHeight + expandShrinkGroup->Size().y + GAP_ABOVE_BUTTON : fittedTo);
  scroller->object->SetHeight(isTooHigh ? foldedHeight : fittedTo);

  const float neededHeight = float(std::max(1, iconCount)) * ICON_HEIGHT;
  const float scale = isTooHigh ? 1 : std::min(1.0f, fittedTo / neededHeight);
  content->object->SetLocalScale(scale);
  // The plates with the remaining times shrink less than the buttons, to stay readable.
  constexpr float SMALLEST_PLATE = 0.96f;
  for (TimeBoardItem* time : content->object->GetAllInChildren<TimeBoardItem>(true))
    time->object->SetLocalScale(std::max(1.0f, SMALLEST_PLATE / scale));

  if (!isTooHigh) Disable();
  else if (curState == EState::DISABLE) Shrink();
}

float AreaMenuMain_IconPanel::RowHeight() const { return ICON_HEIGHT + content->spacing; }

int AreaMenuMain_IconPanel::StartIndexIcon() const { return int(std::round(content->object->AnchoredPosition().y / RowHeight())); }

bool AreaMenuMain_IconPanel::IsInView(const Object* button) const {
  const int row = button->SiblingIndex() - StartIndexIcon();
  return curState == EState::DISABLE || (row >= 0 && row < RowsWhenFolded());
}

float AreaMenuMain_IconPanel::LowerEdge() const {
  const float heightOfButtons = content->object->Size().y * content->object->LocalScale().y;
  return std::min(heightOfButtons, object->Size().y) - object->AnchoredPosition().y;
}

void AreaMenuMain_IconPanel::MoveTo(float y) {
  scroller->StopMovement();
  content->object->SetAnchoredPosition({0, y});
}

// A column that doesn't scroll takes no touches beside its buttons, so that they reach the map below it. Swipes that begin
// on its buttons move the main menu's areas.
void AreaMenuMain_IconPanel::SetScrolls(bool scrolls) {
  scroller->SetEnabled(scrolls);
  scroller->Get<DragObjHandler>()->SetEnabled(scrolls);
  scroller->Get<Graphic>()->catchesTouches = scrolls;
  scroller->Get<FadingEdges>()->SetEnabled(curState == EState::EXPAND);  // A folded column ends between two buttons.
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

void AreaMenuMain_IconPanel::Expand() {
  ForceExpandScroll(0);
  // The first button is cut in half, so that the player sees that the column scrolls.
  MoveTo(ICON_HEIGHT / 2);
}

void AreaMenuMain_IconPanel::ForceExpandScroll(int siblingIndex) {
  curState = EState::EXPAND;
  SetScrolls(true);
  HandleAnim::PlayAnim(SHOW_ANIM, animController);
  notifyGroup->SetActive(false);
  const float partAbove = iconCount == 0 ? 0 : float(siblingIndex) / float(iconCount);
  scroller->SetNormalizedPosition(1 - Clamp01(partAbove), eAxis::Vertical);
}

// ---- How far it is scrolled

float AreaMenuMain_IconPanel::GetMaxPosYContent() const {
  const float heightOfButtons = float(iconCount) * ICON_HEIGHT + content->spacing * float(iconCount - 1);
  return std::max(0.0f, heightOfButtons + content->padding.y + content->padding.w - scroller->object->Size().y);
}

void AreaMenuMain_IconPanel::OnMainMenuHide() {
  isNeedUpdateScrollPos = true;
  const float farthest = GetMaxPosYContent();
  normalizedScrollPos = farthest > 0 ? content->object->AnchoredPosition().y / farthest : 0;
}

void AreaMenuMain_IconPanel::MoveToNearestIcon() {
  if (!isNeedUpdateScrollPos) return;
  isNeedUpdateScrollPos = false;
  if (curState == EState::DISABLE) return;

  const int lastStart = iconCount - RowsWhenFolded();  // From this row on, all that follow are in view.
  const float y = GetMaxPosYContent() * normalizedScrollPos;
  const int rowAbove = int(std::floor(y / RowHeight()));
  if (rowAbove < 0 || rowAbove >= lastStart) return MoveTo(y);
  const float toRowAbove = y - float(rowAbove) * RowHeight();
  const float toRowBelow = float(rowAbove + 1) * RowHeight() - y;
  MoveTo(float(toRowAbove <= toRowBelow ? rowAbove : rowAbove + 1) * RowHeight());
}
