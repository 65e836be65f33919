/*
 * Builds constants that each pair a reader and a writer of an Object's value, with the number of
 * doubles the value takes. Make derives the conversion from the reader's return type, and
 * MakeAngle adds the mark for angles. Properties of a single part read the whole value afresh at
 * each write and replace their part in it. A new property needs its extern line in the header too,
 * because a const in a namespace is otherwise visible in its own file only.
 */
#include "engine/animation/ObjectProperties.h"

#include "engine/scene/Object.h"

// Makes a property of a function that reads a value and one that sets it, both as lambdas that capture nothing. A
// TweenProperty holds plain functions, and these make the lambdas anew from their types.
template <class GET, class SET>
static constexpr TweenProperty Make(GET, SET) {
  using Value = std::invoke_result_t<GET, const Object&>;
  // Value comes from the reader alone, and it also sets the count. The writer's parameter must
  // therefore accept what the reader returns, and both must mean the same thing by it.
  return {.get = [](Tracked* object, double* numbers) {
    // The cast is unchecked, here and in the writer: whoever uses such a property must pass a
    // Tracked that is an Object.
    TweenValues::ToNumbers<Value>(GET()(*static_cast<const Object*>(object)), numbers);
  }, .set = [](Tracked* object, const double* numbers) {
    SET()(*static_cast<Object*>(object), TweenValues::FromNumbers<Value>(numbers));
  }, .count = TweenValues::COUNT<Value>};
}

// An angle, which takes the shortest way around.
template <class GET, class SET>
static constexpr TweenProperty MakeAngle(GET get, SET set) {
  // Reading and writing stay those of Make; the mark alone sets an angle apart from a plain
  // number.
  TweenProperty property = Make(get, set);
  property.isAngle = true;
  return property;
}

// These replace one part of a value.
static constexpr Vec3 WithX(Vec3 value, float x) { return {x, value.y, value.z}; }
static constexpr Vec3 WithY(Vec3 value, float y) { return {value.x, y, value.z}; }
static constexpr Vec3 WithZ(Vec3 value, float z) { return {value.x, value.y, z}; }

// Takes x and y of the local position where there is no rectangle, so both cases give two numbers.
static Vec2 PlaceOf(const Object& object) { return object.HasRect() ? object.AnchoredPosition() : Vec2(object.LocalPosition()); }
static void SetPlace(Object& object, Vec2 place) {
  // Must test the same condition as PlaceOf, or a tween would start from one kind of position and
  // write the other. The local z is read back, since a place has no depth of its own.
  if (object.HasRect()) object.SetAnchoredPosition(place);
  else object.SetLocalPosition({place, object.LocalPosition().z});
}

// The order is min x, min y, max x, max y. The writer of ANCHORS takes x and y as the minimum and
// z and w as the maximum, so the two must change together.
static Vec4 AnchorsOf(const Object& object) {
  const LayoutRect& rect = object.Layout();
  return {rect.anchorMin.x, rect.anchorMin.y, rect.anchorMax.x, rect.anchorMax.y};
}

namespace ObjectProperties {
// ---- In the world

const TweenProperty POSITION = Make([](const Object& it) { return it.Position(); },
                                    [](Object& it, Vec3 place) { it.SetPosition(place); });
// The position is read again at each write, not kept from the start. So this can run beside
// POSITION_Y on one object, and neither undoes the other's change.
const TweenProperty POSITION_X = Make([](const Object& it) { return it.Position().x; },
                                      [](Object& it, float x) { it.SetPosition(WithX(it.Position(), x)); });
const TweenProperty POSITION_Y = Make([](const Object& it) { return it.Position().y; },
                                      [](Object& it, float y) { it.SetPosition(WithY(it.Position(), y)); });
const TweenProperty WORLD_ANGLE = MakeAngle([](const Object& it) { return it.Angle(); },
                                            [](Object& it, float degrees) { it.SetAngle(degrees); });

// ---- Within the parent

const TweenProperty LOCAL_POSITION = Make([](const Object& it) { return it.LocalPosition(); },
                                          [](Object& it, Vec3 place) { it.SetLocalPosition(place); });
const TweenProperty LOCAL_Y = Make([](const Object& it) { return it.LocalPosition().y; },
                                   [](Object& it, float y) { it.SetLocalPosition(WithY(it.LocalPosition(), y)); });
const TweenProperty LOCAL_Z = Make([](const Object& it) { return it.LocalPosition().z; },
                                   [](Object& it, float z) { it.SetLocalPosition(WithZ(it.LocalPosition(), z)); });
// From 350 to 10 degrees this goes 20 degrees forward through 360, because of the mark from
// MakeAngle.
const TweenProperty ANGLE = MakeAngle([](const Object& it) { return it.LocalAngle(); },
                                      [](Object& it, float degrees) { it.SetLocalAngle(degrees); });
// Uses the same two functions as ANGLE but lacks the mark, so the numbers are blended as they are:
// from 350 to 10 it goes back through 340 degrees, and from 0 to 720 it turns twice.
const TweenProperty FREE_ANGLE = Make([](const Object& it) { return it.LocalAngle(); },
                                      [](Object& it, float degrees) { it.SetLocalAngle(degrees); });
// Three plain numbers made without the angle mark, so no axis looks for a shorter way.
const TweenProperty ANGLES = Make([](const Object& it) { return it.LocalAngles(); },
                                  [](Object& it, Vec3 degrees) { it.SetLocalAngles(degrees); });
const TweenProperty ANGLE_X = Make([](const Object& it) { return it.LocalAngles().x; },
                                   [](Object& it, float x) { it.SetLocalAngles(WithX(it.LocalAngles(), x)); });
const TweenProperty ANGLE_Y = Make([](const Object& it) { return it.LocalAngles().y; },
                                   [](Object& it, float y) { it.SetLocalAngles(WithY(it.LocalAngles(), y)); });
const TweenProperty SCALE = Make([](const Object& it) { return it.LocalScale(); },
                                 [](Object& it, Vec3 scale) { it.SetLocalScale(scale); });
// Leaves the depth scale as it is at the moment of writing.
const TweenProperty SCALE_XY = Make([](const Object& it) { return Vec2(it.LocalScale()); },
                                    [](Object& it, Vec2 scale) { it.SetLocalScale({scale, it.LocalScale().z}); });
const TweenProperty SCALE_X = Make([](const Object& it) { return it.LocalScale().x; },
                                   [](Object& it, float x) { it.SetLocalScale(WithX(it.LocalScale(), x)); });
const TweenProperty SCALE_Y = Make([](const Object& it) { return it.LocalScale().y; },
                                   [](Object& it, float y) { it.SetLocalScale(WithY(it.LocalScale(), y)); });
const TweenProperty PLACE = Make([](const Object& it) { return PlaceOf(it); }, [](Object& it, Vec2 place) { SetPlace(it, place); });
// The other coordinate comes from PlaceOf and returns through SetPlace, so it stays in the same
// kind of position, anchored or local.
const TweenProperty PLACE_X = Make([](const Object& it) { return PlaceOf(it).x; },
                                   [](Object& it, float x) { SetPlace(it, {x, PlaceOf(it).y}); });
const TweenProperty PLACE_Y = Make([](const Object& it) { return PlaceOf(it).y; },
                                   [](Object& it, float y) { SetPlace(it, {PlaceOf(it).x, y}); });

// ---- Of objects with a rectangle

const TweenProperty ANCHORED_POSITION = Make([](const Object& it) { return it.AnchoredPosition(); },
                                             [](Object& it, Vec2 place) { it.SetAnchoredPosition(place); });
const TweenProperty ANCHORED_X = Make([](const Object& it) { return it.AnchoredPosition().x; },
                                      [](Object& it, float x) { it.SetAnchoredPosition({x, it.AnchoredPosition().y}); });
const TweenProperty ANCHORED_Y = Make([](const Object& it) { return it.AnchoredPosition().y; },
                                      [](Object& it, float y) { it.SetAnchoredPosition({it.AnchoredPosition().x, y}); });
const TweenProperty ANCHORS = Make([](const Object& it) { return AnchorsOf(it); },
                                   [](Object& it, Vec4 anchors) { it.SetAnchors({anchors.x, anchors.y}, {anchors.z, anchors.w}); });
const TweenProperty SIZE = Make([](const Object& it) { return it.Size(); }, [](Object& it, Vec2 size) { it.SetSize(size); });
// Reads one side of the size but writes through a setter of its own, so no height has to be read
// back here.
const TweenProperty WIDTH = Make([](const Object& it) { return it.Size().x; }, [](Object& it, float width) { it.SetWidth(width); });
const TweenProperty HEIGHT = Make([](const Object& it) { return it.Size().y; },
                                  [](Object& it, float height) { it.SetHeight(height); });

// Switching needs a threshold, as a tween passes through the numbers between: above 0.5 is on, and
// 0.5 itself is off.
const TweenProperty ACTIVE = Make([](const Object& it) { return it.ActiveSelf() ? 1.0f : 0.0f; },
                                  [](Object& it, float isOn) { it.SetActive(isOn > 0.5f); });
}  // namespace ObjectProperties
