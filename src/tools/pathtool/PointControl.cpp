// PointControl.cpp: draws the marker of a point and its handles, and moves them as the designer drags.
#include "tools/pathtool/PointControl.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "tools/pathtool/CurveNodes.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(HandControl, isFirstHand)
FIELDS_OF(PointControl, sprite, firstHand, secondHand, firstHandLine, secondHandLine, textLayer, normalColor, activeColor)

namespace {
constexpr float SNAP = 0.1f;  // The length of a step while N is held, in units of the world.
}  // namespace

Vec3 HandControl::SnapToGrid(Vec3 position, float snapDelta) {
  return {std::nearbyint(position.x / snapDelta) * snapDelta, std::nearbyint(position.y / snapDelta) * snapDelta, position.z};
}
bool HandControl::Snaps() { return Input::KeyHeld(eKey::N); }

// ---- A point

void PointControl::Init(CurvePlace place, int pointIndex) {
  curve = place;
  index = pointIndex;
  Refresh();
  SetNormal();
}

NodeInfo* PointControl::Node(int offset) const { return CurveNodes::Find(Tool().Nodes(curve), index, offset); }

void PointControl::Refresh() {
  if (!Node()) return;
  object->SetPosition(Place());
  textLayer->text = std::to_string(Node()->layer);
  ShowHand(firstHand, firstHandLine);
  ShowHand(secondHand, secondHandLine);
}

// The designer couldn't reach a handle that lies on its point. Such a handle is shown a little towards the next point.
void PointControl::ShowHand(const Ref<HandControl>& hand, const Ref<LineRenderer>& line) {
  constexpr float HIDDEN = 0.1f, NEAREST = 0.3f;  // Distances from the point, in units of the world.
  int side = hand->isFirstHand ? -1 : 1;
  const NodeInfo *node = Node(side), *next = Node(3 * side);
  hand->object->SetActive(node != nullptr);
  line->object->SetActive(node != nullptr);
  if (!node) return;
  Vec2 away = Vec2(node->GetPosition()) - Place();
  if (away.Length() < HIDDEN && next) {
    Vec2 way = (Vec2(next->GetPosition()) - Place()).Normalized();
    away = (way == Vec2() ? Vec2(float(side), 0) : way) * NEAREST;
  }
  hand->object->SetLocalPosition(away);
  line->points = {{}, away};
}

void PointControl::SetNormal() { sprite->color = normalColor; }
void PointControl::SetActive() { sprite->color = activeColor; }

// Levels store positions as integers. All three nodes move by the same integer, so that rounding never changes the shape of the
// curve.
void PointControl::MoveTo(Vec2 place) {
  Vec2 way = (place - Place()) * float(LEVEL_SCALE);
  for (int side : {-1, 0, 1}) {
    NodeInfo* node = Node(side);
    if (!node) continue;
    node->x += int(std::lround(way.x));
    node->y += int(std::lround(way.y));
  }
}

void PointControl::MoveHand(bool isFirst, Vec2 fromPoint) {
  if (NodeInfo* node = Node(isFirst ? -1 : 1)) node->SetPosition(Place() + fromPoint);
}

void PointControl::OnWorldPress(Vec2 at) {
  if (Input::KeyHeld(eKey::LeftAlt) || Input::KeyHeld(eKey::RightAlt)) return Tool().DeletePoint(this);
  Tool().Choose(this);
  step.Begin();
  pressedAt = at;
  start = Place();
  starts.clear();
  for (PointControl* point : Tool().Moving()) starts.push_back(point->Place());
}

void PointControl::OnWorldDrag(Vec2 at) {
  std::vector<PointControl*> moving = Tool().Moving();
  if (moving.size() != starts.size() || starts.empty()) return;
  Vec2 place = start + at - pressedAt;
  if (HandControl::Snaps()) place = HandControl::SnapToGrid(place, SNAP);
  if (!step.KeepOnceMoved(place - start)) return;
  for (size_t i = 0; i < moving.size(); i++) moving[i]->MoveTo(starts[i] + place - start);
  Tool().Redraw(moving);
  Tool().ShowPlace(Text::Format("{0:0.0}, {1:0.0}", place.x, place.y), place);
}

void PointControl::OnWorldRelease() {
  starts.clear();
  Tool().ShowPlace("", {});
}

// ---- A handle

PointControl* HandControl::Point() const { return object->Parent()->Get<PointControl>(); }

void HandControl::OnWorldPress(Vec2 at) {
  step.Begin();
  pressed = at;
  offset = at - object->Position();
  Tool().SetCurrent(Point());
}

void HandControl::OnWorldDrag(Vec2 at) {
  if (!step.KeepOnceMoved(at - pressed)) return;
  Vec2 fromPoint = at - offset - Point()->Place();
  if (Snaps()) fromPoint = SnapToGrid(fromPoint, SNAP);
  std::vector<PointControl*> moving = Tool().Moving();
  for (PointControl* point : moving) point->MoveHand(isFirstHand, fromPoint);
  Tool().Redraw(moving);
  Vec2 place = Point()->Place() + fromPoint;
  Tool().ShowPlace(Text::Format("{0:0.0}, {1:0.0}\n{2:0.0}", place.x, place.y, fromPoint.Length()), place);
}

void HandControl::OnWorldRelease() { Tool().ShowPlace("", {}); }
