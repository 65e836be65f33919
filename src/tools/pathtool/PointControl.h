// PointControl.h: the marker of one point of a curve, with the handles that shape the curve around it.
//
// Markers keep no position of their own. They show what the nodes of the level say (CurveNodes.h), and a drag writes into the
// nodes.
#pragma once
#include "level/config/LevelConfig.h"
#include "tools/pathtool/DragStep.h"
#include "tools/pathtool/WorldPicker.h"

class LineRenderer;
class PointControl;
class SpriteRenderer;
class TextRenderer;

// Names a curve by its indexes in the level. A path has several curves if it leads through portals.
struct CurvePlace {
  int path = 0, group = 0;
  bool operator==(const CurvePlace&) const = default;
};

// HandControl: one of the two handles of a point.
class HandControl : public Component, public IWorldDrag {
  FIELDS(HandControl)
  bool isFirstHand = false;  // The first handle shapes the curve before the point, the second the curve behind it.
  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;
  void OnWorldRelease() override;

  // Rounds x and y to multiples of `snapDelta`. In the middle between two, it takes the even one.
  static Vec3 SnapToGrid(Vec3 position, float snapDelta);
  static bool Snaps();  // The designer holds N, so that things move in steps.

 private:
  PointControl* Point() const;
  Vec2 offset;   // From the handle to the place in it that was pressed.
  Vec2 pressed;  // Where the mouse was pressed.
  DragStep step;
};

// PointControl: the marker of a point.
class PointControl : public Component, public IWorldDrag {
  FIELDS(PointControl)
  Ref<SpriteRenderer> sprite;
  Ref<HandControl> firstHand, secondHand;
  Ref<LineRenderer> firstHandLine, secondHandLine;
  Ref<TextRenderer> textLayer;
  Color normalColor, activeColor;
  CurvePlace curve;
  int index = 0;

  void Init(CurvePlace place, int pointIndex);
  void Refresh();  // Shows what the nodes say now.
  void SetNormal();
  void SetActive();
  using Component::SetActive;

  // The node of this point, or another one beside it: see CurveNodes::Find.
  NodeInfo* Node(int offset = 0) const;
  Vec2 Place() const { return Node()->GetPosition(); }
  // Moves the point together with its handles.
  void MoveTo(Vec2 place);
  void MoveHand(bool isFirst, Vec2 fromPoint);

  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;
  void OnWorldRelease() override;

 private:
  void ShowHand(const Ref<HandControl>& hand, const Ref<LineRenderer>& line);
  // Where the drag began: the mouse, this point, and all points that move along.
  Vec2 pressedAt, start;
  std::vector<Vec2> starts;
  DragStep step;
};
