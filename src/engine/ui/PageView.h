// PageView.h: pages side by side, each as wide as the view; a drag ends by gliding to one of them. Stands on the object
// of a horizontal scroll view.
#pragma once
#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"

ENUM(ePageSnap, Swipe, SnapToNearest, Both, None)

class PageView : public Component, public IPotentialDrag, public IBeginDrag, public IDrag, public IEndDrag {
  FIELDS(PageView)
  bool autoInit = true;       // starts with startPage when it wakes
  int maxPage = 1;            // number of pages
  int startPage = 0;
  float minSwipeTime = 0.01f, maxSwipeTime = 0.25f;  // seconds that a swipe takes
  ePageSnap snapMode = ePageSnap::Both;
  float scrollDuration = 0.5f;
  eEase scrollEase = eEase::OutCubic;
  Ref<Button> buttonLeft, buttonRight;

  Event<int> onBeginDrag, onEndDrag;      // the current page
  Event<float, float> onMoved;            // 0 to 1 over all pages, and the same in pages
  Event<int> onIndexChanged;              // at the start of every change, also to the same page
  Event<int> onGlideStarted;              // after a drag
  Event<int, bool> onSettled;             // page; was it another one before?
  Event<> onReleasedWithoutScroll;

  void Init(int page);
  // Glides there, or is there at once.
  void ScrollTo(int page, bool glide = true);
  int CurrentPage() const { return currentPage; }
  bool Gliding() const { return gliding; }
  int NearestPage() const;
  // Makes an object the page of this number.
  void SetPage(Object* page, int index);

  void Awake() override;
  void OnDisable() override;
  void Update() override;
  void OnRectChange() override;
  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;

 protected:
  ScrollView* Scroll() const { return scroll; }

 private:
  float PlaceOf(int page) const { return -float(page) * pageWidth; }
  float Away() const;  // from the current page, in pages
  void PlaceAt(float x);
  void StopGlide();
  void ShowButtons();
  void TellMoved();
  void GoLeft();
  void GoRight();

  Ref<ScrollView> scroll;
  Tween glide;
  int currentPage = 0;
  float pageWidth = 0;
  int finger = 0;       // the one that moves or holds them; others do nothing meanwhile
  bool caught = false;  // it has stopped a glide, and holds the pages where they are
  bool dragging = false, gliding = false;
  double dragBegan = 0;
  Vec2 swipeStart;
};
