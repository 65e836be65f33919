// Tween.Make.cpp: makes tweens. Each changes a property of an object, or gives numbers to a function.
#include "engine/animation/ObjectProperties.h"
#include "engine/tweens/TweenRecords.h"

// The last step for every tween that has a movement: the record takes over the movement and keeps
// a handle of the target. The target must not be null here. The callers see to that by building
// the movement first, with SubjectOf, which throws before any record has been made.
static Tween StartMovement(const Tracked* target, std::unique_ptr<TweenMovement> movement, float seconds) {
  TweenRecord& record = TweenRecords::Make(double(seconds));
  record.target = target->GetHandle();
  record.movement = std::move(movement);
  return Tween::Of(record);
}

// Ties a property to the handle of its target. A null target throws here, so the mistake shows
// where the tween is made and not while it runs.
static TweenSubject SubjectOf(const Tracked* target, const TweenProperty& property) {
  if (!target) throw MissingReference(PrettyTypeName<Tracked>());
  return {.target = target->GetHandle(), .property = property};
}

// Takes `property.count` numbers from `to`, which must hold at least that many, and no more than
// TweenNumbers has room for. They are copied, so the array may go after the call. Only the end is
// given; the start is no matter of this method.
Tween TweenStart::Property(const Tracked* target, const TweenProperty& property, const double* to, float seconds) {
  TweenNumbers end{};
  std::copy(to, to + property.count, end.begin());
  return StartMovement(target, std::make_unique<StraightMovement>(SubjectOf(target, property), end), seconds);
}

// Moves numbers that belong to no property. The subject has neither `get` nor `set` but a
// function, with `from` as its first numbers and `set` to receive the values. The owner is still
// needed as the target, and null throws as in Property. Both arrays must hold `count` numbers and
// are copied.
Tween TweenStart::Numbers(const Tracked* owner, int count, std::function<void(const double*)> set, const double* from,
                          const double* to, float seconds) {
  TweenSubject subject = SubjectOf(owner, {.get = nullptr, .set = nullptr, .count = count});
  subject.function = std::make_unique<TweenSubject::Function>();
  subject.function->set = std::move(set);
  std::copy(from, from + count, subject.function->first.begin());
  TweenNumbers end{};
  std::copy(to, to + count, end.begin());
  return StartMovement(owner, std::make_unique<StraightMovement>(std::move(subject), end), seconds);
}

// ---- Straight to a value

template <class T>
static Tween Start(Object* object, const TweenProperty& property, T to, float seconds) {
  // The type of `to` has to match the numbers of the property. The array starts with zeros, so a
  // single float given to a property of three numbers would send the other two to 0.
  TweenNumbers end{};
  TweenValues::ToNumbers<T>(to, end.data());
  return TweenStart::Property(object, property, end.data(), seconds);
}

Tween Tweens::Move(Object* object, Vec3 to, float seconds) { return Start(object, ObjectProperties::POSITION, to, seconds); }
// This property takes a single number, while Move gives all three. So one axis can be moved and
// the others left to something else.
Tween Tweens::MoveX(Object* object, float to, float seconds) { return Start(object, ObjectProperties::POSITION_X, to, seconds); }
Tween Tweens::MoveY(Object* object, float to, float seconds) { return Start(object, ObjectProperties::POSITION_Y, to, seconds); }
Tween Tweens::MoveLocal(Object* object, Vec3 to, float seconds) {
  return Start(object, ObjectProperties::LOCAL_POSITION, to, seconds);
}
Tween Tweens::MoveLocalY(Object* object, float to, float seconds) { return Start(object, ObjectProperties::LOCAL_Y, to, seconds); }
Tween Tweens::MoveAnchored(Object* object, Vec2 to, float seconds) {
  return Start(object, ObjectProperties::ANCHORED_POSITION, to, seconds);
}
Tween Tweens::MoveAnchoredX(Object* object, float to, float seconds) {
  return Start(object, ObjectProperties::ANCHORED_X, to, seconds);
}
Tween Tweens::MoveAnchoredY(Object* object, float to, float seconds) {
  return Start(object, ObjectProperties::ANCHORED_Y, to, seconds);
}
Tween Tweens::Anchors(Object* object, Vec2 min, Vec2 max, float seconds) {
  // One tween carries both corners, so they start and arrive together. The order of the four
  // numbers is part of the property.
  return Start(object, ObjectProperties::ANCHORS, Vec4{min.x, min.y, max.x, max.y}, seconds);
}
Tween Tweens::Height(Object* object, float to, float seconds) { return Start(object, ObjectProperties::HEIGHT, to, seconds); }

Tween Tweens::Scale(Object* object, Vec3 to, float seconds) { return Start(object, ObjectProperties::SCALE, to, seconds); }
// All three axes get the same number: 2 becomes (2, 2, 2).
Tween Tweens::Scale(Object* object, float to, float seconds) { return Scale(object, Vec3(to, to, to), seconds); }
Tween Tweens::ScaleX(Object* object, float to, float seconds) { return Start(object, ObjectProperties::SCALE_X, to, seconds); }

Tween Tweens::Rotate(Object* object, float to, float seconds) { return Start(object, ObjectProperties::ANGLE, to, seconds); }
Tween Tweens::RotateWorld(Object* object, float to, float seconds) {
  return Start(object, ObjectProperties::WORLD_ANGLE, to, seconds);
}
Tween Tweens::RotateBy(Object* object, float degrees, float seconds) {
  // SetRelative makes the number a way to go instead of an end: from 30 degrees, 90 leads to 120.
  return Start(object, ObjectProperties::FREE_ANGLE, degrees, seconds).SetRelative();
}
Tween Tweens::RotateAxes(Object* object, Vec3 to, float seconds) { return Start(object, ObjectProperties::ANGLES, to, seconds); }

// ---- Paths, jumps and shakes

static Tween StartPath(Object* object, const TweenProperty& property, std::vector<Vec3> points, float seconds, int resolution,
                       ePathType type) {
  // Moves by nothing in no time, so the caller still gets a tween to work with and PathMovement
  // never gets an empty list. A null object throws here too.
  if (points.empty()) return Start(object, property, Vec3(), 0).SetRelative();  // It stays where it is.
  // A resolution of 0 or less counts as 1. The subject is made before StartMovement uses the
  // object, so null is caught in time.
  auto path = std::make_unique<PathMovement>(SubjectOf(object, property), std::move(points), std::max(resolution, 1), type);
  return StartMovement(object, std::move(path), seconds);
}

Tween Tweens::Path(Object* object, std::vector<Vec3> points, float seconds, int resolution, ePathType type) {
  return StartPath(object, ObjectProperties::POSITION, std::move(points), seconds, resolution, type);
}
Tween Tweens::PathLocal(Object* object, std::vector<Vec3> points, float seconds, int resolution, ePathType type) {
  return StartPath(object, ObjectProperties::LOCAL_POSITION, std::move(points), seconds, resolution, type);
}

// Shared by the three jumps, which differ only in the property they move. `height` and `count` go
// to JumpMovement unchecked.
static Tween StartJump(Object* object, const TweenProperty& property, Vec3 to, float height, int count, float seconds) {
  const TweenNumbers end = {double(to.x), double(to.y), double(to.z)};
  return StartMovement(object, std::make_unique<JumpMovement>(SubjectOf(object, property), end, height, count), seconds);
}

Tween Tweens::Jump(Object* object, Vec3 to, float height, int count, float seconds) {
  return StartJump(object, ObjectProperties::POSITION, to, height, count, seconds);
}
Tween Tweens::JumpLocal(Object* object, Vec3 to, float height, int count, float seconds) {
  return StartJump(object, ObjectProperties::LOCAL_POSITION, to, height, count, seconds);
}
Tween Tweens::JumpAnchored(Object* object, Vec2 to, float height, int count, float seconds) {
  // StartJump wants a Vec3, so the Vec2 is converted on the way. MoveAnchored gives the same
  // property only two numbers.
  return StartJump(object, ObjectProperties::ANCHORED_POSITION, to, height, count, seconds);
}

Tween Tweens::Shake(Object* object, float seconds, Vec3 strength, int vibrato, float randomness, bool fadeOut) {
  // A shake has no end value, only this form. It works on the local position, so a parent that
  // moves meanwhile still carries the object along.
  const ShakeForm form = {.strength = strength, .timesASecond = vibrato, .randomness = randomness, .getsWeaker = fadeOut};
  return StartMovement(object, std::make_unique<ShakeMovement>(SubjectOf(object, ObjectProperties::LOCAL_POSITION), form), seconds);
}

// ---- Sequences and calls

Sequence Tweens::Sequence() {
  // The sequence starts with a duration of 0 and without a target. The record owns the
  // TweenSequence, which in turn is given that record.
  TweenRecord& record = TweenRecords::Make(0);
  record.sequence = std::make_unique<TweenSequence>(record);
  // The leading :: names the class, not this method of the same name.
  return ::Sequence::Of(record);
}

Tween Tweens::DelayedCall(float seconds, Action<> call, bool realTime) {
  TweenRecord& record = TweenRecords::Make(double(seconds));
  // The record gets an action but neither a target nor a movement. No object is tied to the call,
  // so whatever it refers to must still exist when it runs.
  record.action = std::move(call);
  return Tween::Of(record).SetRealTime(realTime);
}
