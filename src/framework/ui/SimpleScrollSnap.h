// SimpleScrollSnap.h: the pager of the home screen: areas side by side, one swipe from the next. PageView.h does the work;
// here are its events for everybody, and the order in which pages are drawn.
#pragma once
#include "engine/ui/PageView.h"

class SimpleScrollSnap : public PageView {
  FIELDS(SimpleScrollSnap)
  bool startPageAsFirstChild = false;  // below the others

  static inline constinit Event<int> OnScrollBeginDrag, OnScrollEndDrag;     // current page
  static inline constinit Event<float, float> OnScrollValueChanged;          // 0 to 1 over all pages, and in pages
  static inline constinit Event<int> OnScrollIndexChanged;                   // new page, also when it is the same
  static inline constinit Event<int> OnAutoScrollStart;                      // a drag ends by gliding there
  static inline constinit Event<int, bool> OnAutoScrollFinished;             // page; was it another one before?
  static inline constinit Event<> OnEndDragWhenDontScroll;

  // Makes an object the page of this number.
  void SetContentIndex(Object* rect, int index);

  void Awake() override;
};
