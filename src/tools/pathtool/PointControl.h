// PointControl.h: the marker of one point of a curve, with the handles that shape the curve around it. Both only show and write
// the nodes of the level's record: node 3k is point k, the ones beside it are its handles.
#pragma once
#include "gameplay/session/LevelConfig.h"
#include "tools/pathtool/WorldPicker.h"

class LineRenderer;
class PointControl;
class SpriteRenderer;
class TextRenderer;

// A curve of the level, by its places in the record.
struct CurvePlace {
  int path = 0, group = 0;
  bool operator==(const CurvePlace&) const = default;
};

class HandControl : public Component, public IWorldDrag {
  FIELDS(HandControl)
  bool isFirstHand = false;  // comes in; the other goes out
  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;
  void OnWorldRelease() override;

  // To the nearest multiple; of two, the even one.
  static Vec3 SnapToGrid(Vec3 position, float snapDelta);
  static bool Snaps();  // while N is held

 private:
  PointControl* Point() const;
  Vec2 offset, pressed;
  bool needBackup = false;
};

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
  void Refresh();  // shows what the record holds
  void SetNormal();
  void SetActive();
  using Component::SetActive;

  // None where there is no such node: the first point has no handle that comes in, the last none that goes out.
  NodeInfo* Node(int offset = 0) const;
  Vec2 Place() const { return Node()->GetPosition(); }
  // Its handles come along.
  void MoveTo(Vec2 place);
  void MoveHand(bool isFirst, Vec2 fromPoint);

  void OnWorldPress(Vec2 at) override;
  void OnWorldDrag(Vec2 at) override;
  void OnWorldRelease() override;

 private:
  void ShowHand(const Ref<HandControl>& hand, const Ref<LineRenderer>& line);
  Vec2 pressedAt, start;
  std::vector<Vec2> starts;  // of all that move along
  bool needBackUp = false;
};
