// ScrollView.h: content that is moved by a finger inside a viewport, with speed, elastic edges and scroll bars.
#pragma once
#include "engine/ui/Pointer.h"

ENUM(eScrollMovement, Unrestricted, Elastic, Clamped)

class ScrollBar;

class ScrollView : public Component, public IPotentialDrag, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
  FIELDS(ScrollView)
  Ref<Object> content;
  Ref<Object> viewport;        // this object itself when none
  bool horizontal = false;
  bool vertical = true;
  eScrollMovement movement = eScrollMovement::Elastic;
  float elasticity = 0.1f;     // seconds that the way back takes, about
  bool inertia = true;
  float decelerationRate = 0.135f;  // part of the speed that is left after a second
  float scrollSensitivity = 180;    // units for each step of the wheel: about a row of most lists
  float dragFactor = 1;             // way of the content for the finger's
  float velocityFactor = 40;        // how fast the speed follows the finger
  bool routesToParents = true;      // a drag across its own direction goes to the scroll views around it
  Ref<ScrollBar> horizontalBar, verticalBar;

  Event<Vec2> onMoved;  // with NormalizedPosition

  Vec2 Velocity() const { return velocity; }
  void StopMovement() { velocity = {}; }
  bool Dragging() const { return dragging; }
  // 0 to 1 on each axis: from the left, and from the bottom.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(float part, int axis);
  Vec2 ContentPosition() const { return content->AnchoredPosition(); }
  // Only along the axes that scroll. A drag goes on from there.
  virtual void SetContentPosition(Vec2 position);
  Object* Viewport() const { return viewport ? viewport.Get() : object; }
  // How far the content would have to move to be within its bounds, if it were moved by this.
  Vec2 OffsetAt(Vec2 move) const;
  // How much of a drag beyond the edge is held back.
  static float Rubber(float over, float viewSize);

  void LateUpdate() override;
  void OnDisable() override;
  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnScroll(PointerEvent& event) override;

 private:
  // The viewport and the content in the viewport's space; a small content counts as large as the view.
  struct Bounds {
    Rect view, content;
  };
  Bounds FindBounds() const;
  Vec2 OffsetOf(const Bounds& bounds, Vec2 move) const;
  static Vec2 PartOf(const Bounds& bounds);

  static constexpr int NO_FINGER = -100;
  int finger = NO_FINGER;  // that drags it, or something around it
  bool dragging = false, routed = false;
  Vec2 velocity, lastPosition, dragStart, contentStart, toldPosition;
  Rect toldView, toldContent;
};

// ScrollBar: shows which part of the content is seen; hidden when all of it is. Can be dragged.
class ScrollBar : public Component, public IPointerDown, public IPotentialDrag, public IDrag {
  FIELDS(ScrollBar)
  Ref<Object> handle;
  bool vertical = true;
  bool autoHide = true;

  // By its scroll view.
  void Show(ScrollView* of, float position, float size);
  void OnPointerDown(PointerEvent& event) override { OnDrag(event); }
  void OnPotentialDrag(PointerEvent& event) override { event.useThreshold = false; }
  void OnDrag(PointerEvent& event) override;

 private:
  Ref<ScrollView> view;
  float shownSize = 1;
};
