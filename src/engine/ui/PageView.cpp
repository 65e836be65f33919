/*
 * Turns a scroll view into pages of equal width, where page n is in view when the content stands
 * at x = -n * pageWidth. Buttons, callers and released drags go through ScrollTo, which places the
 * content at once or starts a tween and keeps the scroll view disabled until that ends. A touch
 * during a glide may catch the pages; then either a drag follows, and OnEndDrag picks the page, or
 * Update sends them on. Awake has to come before the other calls, since it fetches the scroll view
 * and measures the width.
 */
#include "engine/ui/PageView.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"

ENUM_NAMES(ePageSnap)
FIELDS_OF(PageView, autoInit, maxPage, startPage, minSwipeTime, maxSwipeTime, snapMode, scrollDuration, scrollEase,
          Optional(buttonLeft), Optional(buttonRight))

namespace {
constexpr float NOTICEABLE = 0.001f;  // of a page
}

void PageView::Awake() {
  scroll = Get<ScrollView>();
  scroll->scrollSensitivity = 0;  // a wheel would stop between two pages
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

// A turned tablet or a resized window keeps the page.
void PageView::OnRectChange() {
  float width = object->Size().x;
  if (width == pageWidth || !scroll) return;
  if (gliding) glide.Complete();  // whoever waits for its end would wait for good
  pageWidth = width;
  scroll->content->SetWidth(pageWidth * float(maxPage));
  for (Object* page : scroll->content->Children()) {
    float left = page->AnchoredPosition().x;
    // Position and size are both still the old ones here, so their quotient is the page number:
    // 1600 / 800 gives 2.
    int index = page->Size().x > 0 ? int(std::lround(left / page->Size().x)) : 0;
    page->SetWidth(pageWidth);
    page->SetAnchoredPosition({pageWidth * float(index), page->AnchoredPosition().y});
  }
  PlaceAt(PlaceOf(currentPage));
}

void PageView::SetPage(Object* page, int index) {
  page->SetParent(scroll->content, false);
  // With anchors and pivot on the left, the anchored x is the page's left edge, from which
  // OnRectChange reads the number back.
  page->SetAnchors({0, 0}, {0, 1});
  page->SetPivot({0, 0.5f});
  page->SetOffsets({pageWidth * float(index), 0}, {pageWidth * float(index + 1), 0});
}

void PageView::OnDisable() {
  if (gliding) glide.Complete();
  caught = dragging = false;
}

// ---- Moving

void PageView::PlaceAt(float x) { scroll->content->SetAnchoredPosition({x, scroll->content->AnchoredPosition().y}); }

float PageView::Away() const {
  if (pageWidth <= 0 || !scroll) return 0;
  return std::min(1.0f, std::abs(scroll->content->AnchoredPosition().x - PlaceOf(currentPage)) / pageWidth);
}

int PageView::NearestPage() const {
  if (pageWidth <= 0 || !scroll) return 0;
  // At x = -1200 with pages 800 wide this is 1.5, and ceil(1.0) gives page 1.
  float pages = -scroll->content->AnchoredPosition().x / pageWidth;
  // Exactly between two it is the lower one.
  return Clamp(int(std::ceil(pages - 0.5f)), 0, std::max(0, maxPage - 1));
}

void PageView::ScrollTo(int page, bool glideThere) {
  page = Clamp(page, 0, std::max(0, maxPage - 1));
  // Compared before currentPage is overwritten, and kept for onSettled, which may come only after
  // the glide.
  bool changed = page != currentPage;
  currentPage = page;
  onIndexChanged(page);
  ShowButtons();
  StopGlide();
  if (!glideThere) {
    PlaceAt(PlaceOf(page));
    onSettled(page, changed);
    return;
  }
  gliding = true;
  scroll->SetEnabled(false);
  glide = Tweens::MoveAnchoredX(scroll->content, PlaceOf(page), scrollDuration)
              .SetEase(scrollEase)
              .SetRealTime()
              .OnUpdate(Do(this, [=, this] {
    TellMoved();
  })).OnComplete(Do(this, [=, this] {
    gliding = false;
    scroll->SetEnabled(true);
    onSettled(currentPage, changed);
  }));
}

// Does what the end of a glide does, but without onSettled.
void PageView::StopGlide() {
  if (!gliding) return;
  glide.Kill();
  gliding = false;
  scroll->SetEnabled(true);
}

// Of 5 pages, 1.5 pages along is told as 0.375 and 1.5. Nothing is clamped, so content pulled past
// an end gives values outside the range.
void PageView::TellMoved() {
  int last = maxPage - 1;
  float pages = pageWidth > 0 ? -scroll->content->AnchoredPosition().x / pageWidth : 0;
  onMoved(last > 0 ? pages / float(last) : 0, last > 0 ? pages : 0);
}

void PageView::ShowButtons() {
  if (buttonLeft) buttonLeft->SetActive(currentPage > 0);
  if (buttonRight) buttonRight->SetActive(currentPage < maxPage - 1);
}

void PageView::GoLeft() {
  if (!gliding) ScrollTo(currentPage - 1);
}
void PageView::GoRight() {
  if (!gliding) ScrollTo(currentPage + 1);
}

// ---- Fingers

void PageView::OnPotentialDrag(PointerEvent& event) {
  if (!event.Primary() || !gliding) return;
  currentPage = NearestPage();
  // Pages that have practically arrived aren't caught, so this touch can still click.
  if (Away() <= NOTICEABLE) return;
  StopGlide();
  finger = event.id;
  caught = true;
  // Pointer's Press reads this right after the handler, so the catching touch presses no button on
  // a page.
  event.canClick = false;
}

// Let go without a drag, the pages go on to the nearest one.
void PageView::Update() {
  const Touch* touch = caught ? Input::FindTouch(finger) : nullptr;
  if (!caught || dragging || (touch && touch->held)) return;
  caught = false;
  // Without snapping the pages stay where they were caught.
  if (snapMode != ePageSnap::None) ScrollTo(currentPage);
}

void PageView::OnBeginDrag(PointerEvent& event) {
  if (!event.Primary() || dragging || (caught && event.id != finger)) return;
  finger = event.id;
  if (gliding) {
    StopGlide();
    currentPage = NearestPage();
    scroll->OnBeginDrag(event);  // was switched off until now
  }
  onBeginDrag(currentPage);
  caught = false;
  dragging = true;
  dragBegan = Clock::RealTime();
  swipeStart = event.position;
}

void PageView::OnDrag(PointerEvent& event) {
  if (dragging && event.id == finger) TellMoved();
}

void PageView::OnEndDrag(PointerEvent& event) {
  if (!dragging || event.id != finger) return;
  onEndDrag(currentPage);
  dragging = false;
  scroll->StopMovement();
  double swipeTime = Clock::RealTime() - dragBegan;
  Vec2 way = event.position - swipeStart;
  bool swipe = swipeTime >= double(minSwipeTime) && swipeTime <= double(maxSwipeTime) && std::abs(way.x) > std::abs(way.y);
  bool far = Away() > 0.5f;
  if (snapMode == ePageSnap::None) return;
  bool change = snapMode == ePageSnap::Swipe ? swipe : snapMode == ePageSnap::SnapToNearest ? far : swipe || far;
  // One page at most, against the finger's direction: from page 2, a quick swipe to the left leads
  // to 3, while a slow drag over 0.4 of a page returns to 2.
  int page = Clamp(currentPage + (change ? (way.x > 0 ? -1 : 1) : 0), 0, std::max(0, maxPage - 1));
  if (Away() > NOTICEABLE || page != currentPage) {
    onGlideStarted(page);
    ScrollTo(page);
  } else {
    onReleasedWithoutScroll();
  }
}
