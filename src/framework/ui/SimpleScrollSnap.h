// SimpleScrollSnap.h: the pages of the main menu, side by side. PageView.h moves them. This class also raises events that
// anybody can hear, and keeps the order in which the pages are drawn.
#pragma once
#include "engine/lists/PageView.h"

class SimpleScrollSnap : public PageView {
  FIELDS(SimpleScrollSnap)
  bool startPageAsFirstChild = false;  // The first page is drawn below the others.

  static inline constinit Event<int> OnScrollBeginDrag, OnScrollEndDrag;  // The current page.
  static inline constinit Event<float, float> OnScrollValueChanged;  // The place as a part of the whole way, and in pages.
  static inline constinit Event<int> OnScrollIndexChanged;           // The new page; it may be the same as before.
  static inline constinit Event<int> OnAutoScrollStart;              // After a drag the pages glide to this one.
  // They rest at this page; true if it was another one before.
  static inline constinit Event<int, bool> OnAutoScrollFinished;
  static inline constinit Event<> OnEndDragWhenDontScroll;

  // Makes an object the page with this index.
  void SetContentIndex(Object* rect, int index);

  void Awake() override;
};
