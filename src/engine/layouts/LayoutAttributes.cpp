/*
 * Sets the attributes that belong to the object itself and not to a component. A table pairs each
 * name with a setter, Has looks a name up in it, and Set runs the setter found there.
 * LayoutBuilder::Set asks Has first and reports the value as a fault if Set gives false.
 */
#include "engine/layouts/LayoutAttributes.h"

#include "engine/layouts/LayoutPlace.h"

// Each of the setters gives false, and changes nothing, when the value doesn't fit.
namespace {
bool SetTag(Object* object, std::string_view value) {
  object->tag = value;
  return true;
}

bool SetPhysicsLayer(Object* object, std::string_view value) { return FromText(value, object->physicsLayer); }

bool SetActive(Object* object, std::string_view value) {
  // The text is read into a local value first, so one that doesn't fit never reaches the object.
  bool isActive = true;
  if (!FromText(value, isActive)) return false;
  object->SetActive(isActive);
  return true;
}

bool SetAngle(Object* object, std::string_view value) {
  float degrees = 0;
  if (!FromText(value, degrees)) return false;
  object->SetLocalAngle(degrees);
  return true;
}

bool SetScale(Object* object, std::string_view value) {
  Vec3 scale(1, 1, 1);
  if (!FromText(value, scale)) return false;
  object->SetLocalScale(scale);
  return true;
}

bool SetPlace(Object* object, std::string_view value) {
  Vec3 place = object->LocalPosition();  // keeps the drawing depth if the value has two numbers
  if (!FromText(value, place)) return false;
  object->SetLocalPosition(place);
  if (object->HasRect()) SetWayFromParent(object, place);
  return true;
}

bool SetAnchors(Object* object, std::string_view value) {
  Vec2 min, max;
  // This comes before MakeRect, so a wrong value doesn't leave the object with a rectangle.
  if (!ReadAnchors(value, min, max)) return false;
  object->MakeRect();
  ChangeInPlace(object, [&] {
    // A side that begins to grow with the parent is as long as the parent's.
    const LayoutRect& before = object->Layout();
    // With a size of 200 by 40 and anchors that change from a point to the parent's full width, x
    // becomes 0 and y stays 40. A side that already grew keeps its number. The tests must run
    // before SetAnchors, as they need the old anchors.
    Vec2 size = before.sizeDelta;
    if (min.x != max.x && before.anchorMin.x == before.anchorMax.x) size.x = 0;
    if (min.y != max.y && before.anchorMin.y == before.anchorMax.y) size.y = 0;
    object->SetAnchors(min, max);
    object->SetSizeDelta(size);
  });
  return true;
}

bool SetSize(Object* object, std::string_view value) {
  Vec2 size;
  if (!FromText(value, size)) return false;
  object->MakeRect();
  ChangeInPlace(object, [&] { object->SetSizeDelta(size); });
  return true;
}

bool SetPivot(Object* object, std::string_view value) {
  Vec2 pivot;
  if (!FromText(value, pivot)) return false;
  object->MakeRect();
  ChangeInPlace(object, [&] { object->SetPivot(pivot); });
  return true;
}

struct Attribute {
  std::string_view name;
  bool (*set)(Object* object, std::string_view value);
};
constexpr Attribute ATTRIBUTES[] = {
    {"tag", &SetTag},       {"physicsLayer", &SetPhysicsLayer},
    {"active", &SetActive}, {"angle", &SetAngle},
    {"scale", &SetScale},   {"pos", &SetPlace},
    {"at", &SetAnchors},    {"size", &SetSize},
    {"pivot", &SetPivot},
};
}  // namespace

bool LayoutAttributes::Has(std::string_view name) {
  return std::ranges::find(ATTRIBUTES, name, &Attribute::name) != std::end(ATTRIBUTES);
}

// Call this only with a name that Has accepts. The result of the search is used without a test,
// and for another name it would be the end of the table.
bool LayoutAttributes::Set(Object* object, std::string_view name, std::string_view value) {
  return std::ranges::find(ATTRIBUTES, name, &Attribute::name)->set(object, value);
}
