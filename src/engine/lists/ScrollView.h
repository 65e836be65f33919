// ScrollView.h: content that a finger moves inside a viewport, with speed, elastic edges and scroll bars.
#pragma once
#include <optional>

#include "engine/input/Pointer.h"
#include "engine/lists/ScrollBounds.h"
#include "engine/ui/LayoutSizes.h"

// Unrestricted: the content may leave the view. Elastic: it comes back from beyond its edges. Clamped: it stops at them.
ENUM(eScrollMovement, Unrestricted, Elastic, Clamped)

class ScrollBar;

class ScrollView : public Component, public IPotentialDrag, public IBeginDrag, public IDrag, public IEndDrag, public IScroll {
  FIELDS(ScrollView)
  Ref<Object> content;
  Ref<Object> viewport;             // none: this object
  bool horizontal = false;
  bool vertical = true;
  eScrollMovement movement = eScrollMovement::Elastic;
  float elasticity = 0.1f;          // about how many seconds the way back from beyond an edge takes
  bool inertia = true;              // The content goes on when the finger has left.
  float decelerationRate = 0.135f;  // the part of its speed that is left after a second
  float scrollSensitivity = 180;    // units for each step of the wheel: about a row of most lists
  float dragFactor = 1;             // how far the content moves for each unit of the finger
  float velocityFactor = 40;        // how fast the content's speed follows the finger's
  bool routesToParents = true;      // A drag across its own direction goes to the scroll views around it.
  Ref<ScrollBar> horizontalBar, verticalBar;

  Event<Vec2> onMoved;  // with NormalizedPosition

  Vec2 Velocity() const { return velocity; }
  void StopMovement() { velocity = {}; }
  bool Dragging() const { return finger && !routed; }
  // How far the content was scrolled: 0 at its left and lower end, 1 at its right and upper end.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(float part, eAxis axis);
  Vec2 ContentPosition() const { return content->AnchoredPosition(); }
  // Moves the content only along the axes that scroll. A drag goes on from there.
  void SetContentPosition(Vec2 position);
  Object* Viewport() const { return viewport ? viewport.Get() : object; }
  // How much of a drag beyond the edge is held back, as by a rubber band. `over` is how far the finger is beyond it.
  static float Rubber(float over, float viewSize);

  void LateUpdate() override;
  void OnDisable() override;
  void OnPotentialDrag(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  void OnScroll(PointerEvent& event) override;

 private:
  ScrollBounds Bounds() const { return ScrollBounds::Of(Viewport(), content); }
  // If the content were moved by `move`: how far it must go back along the axes that scroll. 0, 0 if it may leave the view.
  Vec2 WayBack(const ScrollBounds& bounds, Vec2 move) const;
  void MoveContent(Vec2 position);

  bool IsAtRest(const ScrollBounds& bounds) const;
  void Glide(float seconds, const ScrollBounds& bounds);
  void GlideOnAxis(eAxis axis, Vec2& position, Vec2 offset, float seconds);
  void FollowFingerSpeed(float seconds);
  void TellIfMoved(const ScrollBounds& bounds);

  std::optional<int> finger;           // the one that drags it, or something around it
  std::optional<PointerEvent> routed;  // the latest event of a drag that belongs to a scroll view around this one
  Vec2 velocity;          // in units a second
  Vec2 dragStart;         // where the finger began, in the viewport's space
  Vec2 contentStart;      // where the content was then
  Vec2 lastPosition;      // of the content, in the last frame

  // When others were told last.
  ScrollBounds toldBounds;
  Vec2 toldPosition;
};

// ScrollBar: shows which part of the content is seen, and can be dragged.
class ScrollBar : public Component, public IPointerDown, public IPotentialDrag, public IDrag {
  FIELDS(ScrollBar)
  Ref<Object> handle;
  bool vertical = true;
  bool autoHide = true;  // It is hidden while all of the content is seen.

  // Called by its scroll view. `position` is how far it was scrolled, and `size` the part that is seen; both are from 0 to
  // 1.
  void Show(ScrollView* of, float position, float size);
  void OnPointerDown(PointerEvent& event) override { OnDrag(event); }
  void OnPotentialDrag(PointerEvent& event) override { event.DragAtOnce(); }
  void OnDrag(PointerEvent& event) override;

 private:
  Ref<ScrollView> view;
  float shownSize = 1;  // of the handle, in parts of the bar
};
