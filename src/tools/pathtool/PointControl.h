// PointControl.h: the marker of one point of a curve, with the handles that shape the curve around it.
//
// A level stores each curve as a list of nodes: node 3k is point k, and its neighbors are the handles of this point. Markers keep
// no position of their own. They show what the nodes say, and a drag writes into the nodes.
#pragma once
#include "gameplay/session/LevelConfig.h"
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
  bool needBackup = false;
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

  // The node of the point (0), of its first handle (-1), of its second one (1), or of a neighboring point (-3, 3). nullptr if
  // there is none: the first point has no first handle, and the last point no second one.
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
  bool needBackUp = false;
};
