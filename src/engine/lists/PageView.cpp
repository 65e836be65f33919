/*
 * Turns the free movement of a horizontal scroll view into whole pages. Buttons, Init, a caught
 * glide and a finished drag all lead to ScrollTo, which either places the content at once or
 * starts a tween, and calls Settle when it lies there. The scroll view is switched off during a
 * glide, so that the two don't pull at the content together. `hold` and `finger` tell whose touch
 * counts; `currentPage` is the target, `settledPage` the last place of rest. Awake must run before
 * Init, because it fetches the scroll view and the page width.
 */
#include "engine/lists/PageView.h"

#include <cassert>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"

ENUM_NAMES(ePageSnap)
FIELDS_OF(PageView, autoInit, maxPage, startPage, minSwipeTime, maxSwipeTime, snapMode, scrollDuration, scrollEase,
          Optional(buttonLeft), Optional(buttonRight))

static constexpr float NOTICEABLE = 0.001f;  // in pages

void PageView::Awake() {
  scroll = Get<ScrollView>();
  scroll->scrollSensitivity = 0;  // A wheel would stop between two pages.
  pageWidth = object->Size().x;
  if (buttonLeft) buttonLeft->onClick.Add(this, &PageView::GoLeft);
  if (buttonRight) buttonRight->onClick.Add(this, &PageView::GoRight);
  if (autoInit) Init(startPage);
}

void PageView::Init(int page) {
  startPage = page;
  scroll->content->SetWidth(pageWidth * float(maxPage));
  ScrollTo(page, false);
}

void PageView::SetPage(Object* page, int index) {
  assert(index >= 0);
  page->SetParent(scroll->content, eKeep::LocalPlace);
  page->SetAnchors({0, 0}, {0, 1});
  page->SetPivot({0, 0.5f});
  page->SetOffsets({pageWidth * float(index), 0}, {pageWidth * float(index + 1), 0});
}

// When a tablet is turned or a window is resized, the same page stays in sight.
void PageView::OnRectChange() {
  const float width = object->Size().x;
  if (width == pageWidth || !scroll) return;
  // The glide aims at a place worked out with the former width, so it must end before `pageWidth`
  // changes.
  if (isGliding) glide.Complete();  // Somebody may wait for its end.
  pageWidth = width;
  scroll->content->SetWidth(pageWidth * float(maxPage));
  for (Object* page : scroll->content->Children()) {
    const float left = page->AnchoredPosition().x, formerWidth = page->Size().x;
    // The index is read from the former place and width before both change: 1600 / 800 gives page
    // 2. Rounding takes up small float errors.
    const int index = formerWidth > 0 ? int(std::lround(left / formerWidth)) : 0;
    page->SetWidth(pageWidth);
    page->SetAnchoredPosition({pageWidth * float(index), page->AnchoredPosition().y});
  }
  PlaceAt(PlaceOf(currentPage));
}

void PageView::OnDisable() {
  if (isGliding) glide.Complete();
  if (hold != eHold::None) PlaceAt(PlaceOf(currentPage));  // It must not come back between two pages.
  hold = eHold::None;
}

// ---- Moving

void PageView::PlaceAt(float x) { scroll->content->SetAnchoredPosition({x, scroll->content->AnchoredPosition().y}); }

float PageView::PagesFromCurrent() const {
  if (pageWidth <= 0 || !scroll) return 0;
  const float distance = std::abs(scroll->content->AnchoredPosition().x - PlaceOf(currentPage));
  return std::min(1.0f, distance / pageWidth);
}

int PageView::NearestPage() const {
  if (pageWidth <= 0 || !scroll) return 0;
  const float pages = -scroll->content->AnchoredPosition().x / pageWidth;
  // Exactly between pages 2 and 3, `pages` is 2.5 and ceil(2.0) gives 2; 2.6 gives ceil(2.1), so
  // 3.
  return Within(int(std::ceil(pages - 0.5f)));  // the lower one if it is exactly between two
}

// The page is clamped first, so -1 leads to page 0. onIndexChanged is sent before the content
// moves, onSettled once it lies there.
void PageView::ScrollTo(int page, bool glides) {
  currentPage = Within(page);
  onIndexChanged(currentPage);
  ShowButtons();
  StopGlide();
  if (glides) return GlideToCurrent();
  PlaceAt(PlaceOf(currentPage));
  Settle();
}

void PageView::GlideToCurrent() {
  isGliding = true;
  scroll->SetEnabled(false);
  auto onArrival = [this] {
    isGliding = false;
    scroll->SetEnabled(true);
    Settle();
  };
  glide = Tweens::MoveAnchoredX(scroll->content, PlaceOf(currentPage), scrollDuration).SetEase(scrollEase).SetRealTime();
  glide.OnUpdate(Do(this, [this] { TellMoved(); }));
  glide.OnComplete(Do(this, onArrival));
}

void PageView::Settle() {
  const bool hasChanged = currentPage != settledPage;
  settledPage = currentPage;
  onSettled(currentPage, hasChanged);
}

void PageView::StopGlide() {
  if (!isGliding) return;
  glide.Kill();
  isGliding = false;
  scroll->SetEnabled(true);
}

void PageView::TellMoved() {
  const int lastPage = maxPage - 1;
  // With one page there is no distance to divide by. With 5 pages of 800 units, content at -1200
  // gives 1.5 pages and 1.5 / 4 = 0.375 of the whole.
  if (lastPage <= 0) return onMoved(0, 0);
  const float pages = pageWidth > 0 ? -scroll->content->AnchoredPosition().x / pageWidth : 0;
  onMoved(pages / float(lastPage), pages);
}

// ---- Buttons

void PageView::ShowButtons() {
  if (buttonLeft) buttonLeft->SetActive(currentPage > 0);
  if (buttonRight) buttonRight->SetActive(currentPage < maxPage - 1);
}

void PageView::GoLeft() {
  if (!isGliding) ScrollTo(currentPage - 1);
}

void PageView::GoRight() {
  if (!isGliding) ScrollTo(currentPage + 1);
}

// ---- Fingers

void PageView::OnPotentialDrag(PointerEvent& event) {
  if (!event.Primary() || !isGliding) return;
  // PagesFromCurrent measures from `currentPage`, so the nearest page must be stored first.
  currentPage = NearestPage();
  const bool isNearlyThere = PagesFromCurrent() <= NOTICEABLE;
  if (isNearlyThere) return;  // The touch may press what is on the page.
  StopGlide();
  finger = event.id;
  hold = eHold::Caught;
  event.PreventClick();
}

// A finger that has only held the pages leaves: they go on to the nearest one.
void PageView::Update() {
  // Only a touch without a drag ends here: OnBeginDrag turns Caught into Dragged, and then
  // OnEndDrag lets go.
  if (hold != eHold::Caught) return;
  const Touch* touch = Input::FindTouch(finger);
  if (touch && touch->held) return;
  hold = eHold::None;
  if (snapMode != ePageSnap::None) ScrollTo(currentPage);
}

void PageView::OnBeginDrag(PointerEvent& event) {
  const bool isHeldByOther = hold == eHold::Caught && event.id != finger;
  if (!event.Primary() || hold == eHold::Dragged || isHeldByOther) return;
  finger = event.id;
  if (isGliding) {
    StopGlide();
    currentPage = NearestPage();
    scroll->OnBeginDrag(event);  // It was switched off until now, so it has not heard of the drag.
  }
  onBeginDrag(currentPage);
  hold = eHold::Dragged;
  dragBegan = Clock::RealTime();
  dragStart = event.position;
}

void PageView::OnDrag(PointerEvent& event) {
  if (hold == eHold::Dragged && event.id == finger) TellMoved();
}

void PageView::OnEndDrag(PointerEvent& event) {
  if (hold != eHold::Dragged || event.id != finger) return;
  onEndDrag(currentPage);
  hold = eHold::None;
  // Otherwise the speed of the finger would carry the content on, also with ePageSnap::None.
  scroll->StopMovement();
  if (snapMode == ePageSnap::None) return;
  const int page = PageAfterDrag(event);
  const bool liesThere = page == currentPage && PagesFromCurrent() <= NOTICEABLE;
  if (liesThere) return onReleasedWithoutScroll();
  onGlideStarted(page);
  ScrollTo(page);
}

// Leads at most one page away, however far the pages were dragged; a finger that moves right
// brings the earlier page. With Both and the default limits, a short sideways move of 0.2 seconds
// is enough, while a slow one must shift the content by more than half a page, such as 500 of 800
// units.
int PageView::PageAfterDrag(const PointerEvent& event) const {
  const double seconds = Clock::RealTime() - dragBegan;
  const Vec2 way = event.position - dragStart;
  const bool isAcross = std::abs(way.x) > std::abs(way.y);
  const bool isSwipe = isAcross && seconds >= double(minSwipeTime) && seconds <= double(maxSwipeTime);
  const bool isOverHalf = PagesFromCurrent() > 0.5f;
  const bool swipesCount = snapMode != ePageSnap::SnapToNearest, distanceCounts = snapMode != ePageSnap::Swipe;
  const bool changesPage = (swipesCount && isSwipe) || (distanceCounts && isOverHalf);
  if (!changesPage) return Within(currentPage);
  return Within(way.x > 0 ? currentPage - 1 : currentPage + 1);
}
