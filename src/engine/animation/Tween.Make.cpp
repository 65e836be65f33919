// Tween.Make.cpp: makes tweens. Each changes a property of an object, or gives numbers to a function.
#include "engine/animation/TweenRecord.h"

using TweenRecords::Record;

// Makes the record for tweens of a value, and the other makers of such tweens build on it. The
// array behind to must hold as many numbers as the property counts; they are copied, so it may be
// a local one of the caller. Start numbers are not filled in here.
Tween TweenStart::Property(const Tracked* target, const TweenProperty& property, const double* to, float seconds) {
  // Thrown before a record is made, so a failed call leaves none behind.
  if (!target) throw MissingReference(PrettyTypeName<Tracked>());
  Record& record = TweenRecords::Make(Record::eKind::Value, double(seconds));
  record.subject = record.target = target->GetHandle();
  record.property = property;
  std::copy(to, to + property.count, record.to);
  return TweenHandles::For<Tween>(record);
}

// Reuses Property for the record and its end numbers, then adds the function and the start. An
// owner is required, since Property throws without one.
Tween TweenStart::Numbers(const Tracked* owner, int count, std::function<void(const double*)> set, const double* from,
                          const double* to, float seconds) {
  // The property carries just a count. Its reader and writer are null, so the numbers must go to
  // setNumbers instead.
  const Tween tween = Property(owner, {nullptr, nullptr, count}, to, seconds);
  Record& record = *TweenHandles::Find(tween);
  record.setNumbers = std::move(set);
  // There is no reader to fetch a start from, so the caller's numbers have to count as the start.
  record.isStartGiven = true;
  std::copy(from, from + count, record.from);
  return tween;
}

// ---- Properties of objects

namespace {
enum eAxis { X, Y };

template <auto GET, auto SET>
constexpr TweenProperty Whole = TweenValues::PropertyOf<TweenValues::Access<GET, SET>, Object>();

// Differs from Whole in the true alone. Rotate and RotateWorld use it for a single angle, while
// RotateBy and RotateAxes keep to Whole.
template <auto GET, auto SET>
constexpr TweenProperty Angle = TweenValues::PropertyOf<TweenValues::Access<GET, SET>, Object>(true);

// One axis of a property. The others stay as they are.
template <eAxis AXIS, auto GET>
void GetOnAxis(Tracked* target, double* number) {
  const auto value = (static_cast<Object*>(target)->*GET)();
  *number = double(AXIS == X ? value.x : value.y);
}
// Reads the whole value anew at each write and changes one part. MoveX and MoveY can thus run
// together on one object, each keeping what the other has just written.
template <eAxis AXIS, auto GET, auto SET>
void SetOnAxis(Tracked* target, const double* number) {
  auto* object = static_cast<Object*>(target);
  auto value = (object->*GET)();
  if (AXIS == X) value.x = float(*number);
  else value.y = float(*number);
  (object->*SET)(value);
}
// Filled by position: reader, writer, count. GET must return something with x and y, and SET must
// take that same type back.
template <eAxis AXIS, auto GET, auto SET>
constexpr TweenProperty Axis = {&GetOnAxis<AXIS, GET>, &SetOnAxis<AXIS, GET, SET>, 1};

// The cast picks the overload, because a template parameter declared auto cannot choose between
// two functions of one name.
constexpr auto SET_SCALE = static_cast<void (Object::*)(Vec3)>(&Object::SetLocalScale);  // It has a form for one number, too.

constexpr TweenProperty POSITION = Whole<&Object::Position, &Object::SetPosition>;
constexpr TweenProperty LOCAL_POSITION = Whole<&Object::LocalPosition, &Object::SetLocalPosition>;
constexpr TweenProperty ANCHORED_POSITION = Whole<&Object::AnchoredPosition, &Object::SetAnchoredPosition>;

// The four anchors of an interface object, as one value.
void GetAnchors(Tracked* target, double* values) {
  const LayoutRect& rect = static_cast<Object*>(target)->Layout();
  TweenValues::ToNumbers<Vec4>({rect.anchorMin.x, rect.anchorMin.y, rect.anchorMax.x, rect.anchorMax.y}, values);
}
// Unpacks in the order in which GetAnchors packs: x and y are the lower left anchor, z and w the
// upper right one. Tweens::Anchors fills its end value in the same order.
void SetAnchors(Tracked* target, const double* values) {
  const Vec4 anchors = TweenValues::FromNumbers<Vec4>(values);
  static_cast<Object*>(target)->SetAnchors({anchors.x, anchors.y}, {anchors.z, anchors.w});
}
constexpr TweenProperty ANCHORS = {&GetAnchors, &SetAnchors, 4};

// Turns the typed end value into plain numbers. T must fill as many numbers as the property
// counts, as Property copies that many from end, which has room for four.
template <class T>
Tween Start(Object* object, const TweenProperty& property, T to, float seconds) {
  double end[4];
  TweenValues::ToNumbers<T>(to, end);
  return TweenStart::Property(object, property, end, seconds);
}
}  // namespace

// ---- Placement

Tween Tweens::Move(Object* object, Vec3 to, float seconds) { return Start(object, POSITION, to, seconds); }
Tween Tweens::MoveX(Object* object, float to, float seconds) {
  return Start(object, Axis<X, &Object::Position, &Object::SetPosition>, to, seconds);
}
Tween Tweens::MoveY(Object* object, float to, float seconds) {
  return Start(object, Axis<Y, &Object::Position, &Object::SetPosition>, to, seconds);
}
Tween Tweens::MoveLocal(Object* object, Vec3 to, float seconds) { return Start(object, LOCAL_POSITION, to, seconds); }
Tween Tweens::MoveLocalY(Object* object, float to, float seconds) {
  return Start(object, Axis<Y, &Object::LocalPosition, &Object::SetLocalPosition>, to, seconds);
}
Tween Tweens::MoveAnchored(Object* object, Vec2 to, float seconds) { return Start(object, ANCHORED_POSITION, to, seconds); }
Tween Tweens::MoveAnchoredX(Object* object, float to, float seconds) {
  return Start(object, Axis<X, &Object::AnchoredPosition, &Object::SetAnchoredPosition>, to, seconds);
}
Tween Tweens::MoveAnchoredY(Object* object, float to, float seconds) {
  return Start(object, Axis<Y, &Object::AnchoredPosition, &Object::SetAnchoredPosition>, to, seconds);
}
// Both corners travel in one tween, so they share its timing and are written by one call.
Tween Tweens::Anchors(Object* object, Vec2 min, Vec2 max, float seconds) {
  return Start(object, ANCHORS, Vec4{min.x, min.y, max.x, max.y}, seconds);
}

Tween Tweens::Scale(Object* object, Vec3 to, float seconds) {
  return Start(object, Whole<&Object::LocalScale, SET_SCALE>, to, seconds);
}
// Goes through the form for three axes, so depth is scaled as well: 2 becomes (2, 2, 2).
Tween Tweens::Scale(Object* object, float to, float seconds) { return Scale(object, Vec3(to, to, to), seconds); }
Tween Tweens::ScaleX(Object* object, float to, float seconds) {
  return Start(object, Axis<X, &Object::LocalScale, SET_SCALE>, to, seconds);
}
// There is no setter for the height alone in use here: the size is read, its y replaced and the
// whole written, with the width as it is at that moment.
Tween Tweens::Height(Object* object, float to, float seconds) {
  return Start(object, Axis<Y, &Object::Size, &Object::SetSize>, to, seconds);
}

Tween Tweens::Rotate(Object* object, float to, float seconds) {
  return Start(object, ::Angle<&Object::LocalAngle, &Object::SetLocalAngle>, to, seconds);
}
Tween Tweens::RotateWorld(Object* object, float to, float seconds) {
  return Start(object, ::Angle<&Object::Angle, &Object::SetAngle>, to, seconds);
}
// The number is an amount to turn, not a goal, which SetRelative declares. Whole is used because
// the shortest way would reduce a turn by 720 degrees to none.
Tween Tweens::RotateBy(Object* object, float degrees, float seconds) {
  return Start(object, Whole<&Object::LocalAngle, &Object::SetLocalAngle>, degrees, seconds).SetRelative();
}
Tween Tweens::RotateAxes(Object* object, Vec3 to, float seconds) {
  return Start(object, Whole<&Object::LocalAngles, &Object::SetLocalAngles>, to, seconds);
}

// ---- Paths, jumps and shakes

static Tween StartPath(Object* object, const TweenProperty& property, std::vector<Vec3> points, float seconds, int resolution,
                       ePathType type) {
  // Must come before points.back(), which needs at least one point. A relative move by zero in no
  // time still gives callers a tween they can chain calls on.
  if (points.empty()) return Start(object, property, Vec3(), 0).SetRelative();  // It stays where it is.
  // Starts as a plain move to the last point, which is copied out here before the list is moved
  // into the record below.
  const Tween tween = Start(object, property, points.back(), seconds);
  Record& record = *TweenHandles::Find(tween);
  // From here on the record counts as a path, though target, property and seconds stay as Start
  // set them.
  record.kind = Record::eKind::Path;
  record.way = std::make_unique<TweenWay>();
  record.way->points = std::move(points);
  // At least one step, so a resolution of 0 or less still leaves each section a step.
  record.way->stepsPerSection = std::max(resolution, 1);
  record.way->type = type;
  return tween;
}

Tween Tweens::Path(Object* object, std::vector<Vec3> points, float seconds, int resolution, ePathType type) {
  return StartPath(object, POSITION, std::move(points), seconds, resolution, type);
}
Tween Tweens::PathLocal(Object* object, std::vector<Vec3> points, float seconds, int resolution, ePathType type) {
  return StartPath(object, LOCAL_POSITION, std::move(points), seconds, resolution, type);
}

// Turns a finished move into a jump in place. The end and the property stay, so the same code
// serves world, local and anchored positions; a count below 1 becomes 1.
static Tween MakeJump(const Tween& tween, float height, int count) {
  Record& record = *TweenHandles::Find(tween);
  record.kind = Record::eKind::Jump;
  record.jumpHeight = height;
  record.count = std::max(count, 1);
  return tween;
}

Tween Tweens::Jump(Object* object, Vec3 to, float height, int count, float seconds) {
  return MakeJump(Move(object, to, seconds), height, count);
}
Tween Tweens::JumpLocal(Object* object, Vec3 to, float height, int count, float seconds) {
  return MakeJump(MoveLocal(object, to, seconds), height, count);
}
Tween Tweens::JumpAnchored(Object* object, Vec2 to, float height, int count, float seconds) {
  return MakeJump(MoveAnchored(object, to, seconds), height, count);
}

// Borrows the record of a local move: the strength per axis sits where a move has its goal, so it
// must not be read as a place. Changing the kind is what gives those numbers their other meaning.
Tween Tweens::Shake(Object* object, float seconds, Vec3 strength, int vibrato, float randomness, bool fadeOut) {
  const Tween tween = MoveLocal(object, strength, seconds);
  Record& record = *TweenHandles::Find(tween);
  record.kind = Record::eKind::Shake;
  record.count = vibrato;
  record.randomness = randomness;
  record.fadesOut = fadeOut;
  return tween;
}

// ---- Sequences and calls

Sequence Tweens::Sequence() { return TweenHandles::For<::Sequence>(TweenRecords::Make(Record::eKind::Sequence, 0)); }

// Needs no object, so unlike Property it sets neither subject nor target and cannot fail for a
// missing one. The seconds are the wait before the call, and realTime is passed on to the finished
// tween.
Tween Tweens::DelayedCall(float seconds, Action<> call, bool realTime) {
  Record& record = TweenRecords::Make(Record::eKind::Call, double(seconds));
  record.action = std::move(call);
  return TweenHandles::For<Tween>(record).SetRealTime(realTime);
}
