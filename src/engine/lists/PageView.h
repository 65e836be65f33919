// PageView.h: pages side by side, each as wide as the view. When a finger that drags them leaves, they glide to one of the
// pages. Stands on the object of a horizontal scroll view.
#pragma once
#include "engine/lists/ScrollView.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"

// Which drags lead to another page. Swipe: quick ones. SnapToNearest: those over more than half a page. None: the pages stay
// where the finger left them.
ENUM(ePageSnap, Swipe, SnapToNearest, Both, None)

class PageView : public Component, public IPotentialDrag, public IBeginDrag, public IDrag, public IEndDrag {
  FIELDS(PageView)
  bool autoInit = true;  // calls Init with startPage when it wakes
  int maxPage = 1;       // how many pages there are
  int startPage = 0;
  float minSwipeTime = 0.01f, maxSwipeTime = 0.25f;  // how many seconds a swipe lasts
  ePageSnap snapMode = ePageSnap::Both;
  float scrollDuration = 0.5f;  // of a glide, in seconds
  eEase scrollEase = eEase::OutCubic;
  Ref<Button> buttonLeft, buttonRight;

  Event<int> onBeginDrag, onEndDrag;  // the current page
  Event<float, float> onMoved;        // how far they were moved: from 0 to 1 over all pages, and in pages
  Event<int> onIndexChanged;          // at the start of each glide or jump, also to the same page
  Event<int> onGlideStarted;          // after a drag: the page to which it glides
  Event<int, bool> onSettled;         // the page that is reached, and whether it was another one before
  Event<> onReleasedWithoutScroll;    // The finger has left, and the page already lies where it should.

  void Init(int page);
  // Glides to a page, or is there at once.
  void ScrollTo(int page, bool glide = true);
  int CurrentPage() const { return currentPage; }
  bool Gliding() const { return isGliding; }
  int NearestPage() const;
  // Makes an object the page with this index.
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
  int Within(int page) const { return Clamp(page, 0, std::max(0, maxPage - 1)); }
  float PlaceOf(int page) const { return -float(page) * pageWidth; }
  float PagesFromCurrent() const;  // at most 1
  void PlaceAt(float x);
  void GlideToCurrent();
  void Settle();
  void StopGlide();
  void ShowButtons();
  void TellMoved();
  void GoLeft();
  void GoRight();
  int PageAfterDrag(const PointerEvent& event) const;

  Ref<ScrollView> scroll;
  int currentPage = 0;  // the page that is seen, or to which the view glides
  int settledPage = 0;  // where it came to rest last
  float pageWidth = 0;
  Tween glide;
  bool isGliding = false;

  enum class eHold : uint8_t {
    None,
    Caught,  // A finger has stopped a glide, and holds the pages where they are.
    Dragged,
  };
  eHold hold = eHold::None;
  int finger = 0;        // the one that holds the pages; others do nothing meanwhile
  double dragBegan = 0;   // by Clock::RealTime
  Vec2 dragStart;         // in pixels
};
