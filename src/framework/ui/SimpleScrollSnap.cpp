/*
 * Passes the signals of one PageView on to static events, so listeners need no reference to the
 * instance, and orders the pages among their siblings.
 */
#include "framework/ui/SimpleScrollSnap.h"

FIELDS_OF(SimpleScrollSnap, startPageAsFirstChild)

void SimpleScrollSnap::Awake() {
  onBeginDrag.Add([](int page) { OnScrollBeginDrag(page); });
  onEndDrag.Add([](int page) { OnScrollEndDrag(page); });
  onMoved.Add([](float part, float page) { OnScrollValueChanged(part, page); });
  onIndexChanged.Add([](int page) { OnScrollIndexChanged(page); });
  onGlideStarted.Add([](int page) { OnAutoScrollStart(page); });
  onSettled.Add([](int page, bool changed) { OnAutoScrollFinished(page, changed); });
  onReleasedWithoutScroll.Add([] { OnEndDragWhenDontScroll(); });
  // Comes last, so that whatever the base class raises while it wakes already reaches the static
  // events.
  PageView::Awake();
}

void SimpleScrollSnap::SetContentIndex(Object* rect, int index) {
  SetPage(rect, index);
  if (!startPageAsFirstChild) return;
  // The first sibling is drawn first and so lies below the rest. Without startPageAsFirstChild the
  // order of siblings is left alone.
  if (index == startPage) rect->SetAsFirst();
  else rect->SetSiblingIndex(index);
}
