/*
 * Searches, counts, switches and deletes children in the object tree, tests whether a rectangle
 * can be seen, and fits a sprite to a camera. The searches for a single object share one recursive
 * walk and differ only in their test of the name; the search for all matches has a walk of its
 * own.
 */
#include "framework/spare/ExtensionMethods.h"

#include "engine/core/Text.h"
#include "engine/pictures/Sprite.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "framework/menus/CanvasManager.h"

namespace {
// Finishes the whole branch of one child before it goes to the next, so a deep match in the first
// branch wins over a shallow one in the second. The first match ends the walk on all levels.
template <class F>
Object* FindWhere(const Object* parent, F&& matches) {
  for (Object* child : parent->Children()) {
    if (matches(child->name)) return child;
    if (Object* found = FindWhere(child, matches)) return found;
  }
  return nullptr;
}

// Children of a match aren't searched.
void Collect(const Object* parent, std::string_view startName, bool ignoreCase, std::vector<Object*>& found) {
  for (Object* child : parent->Children())
    if (Text::StartsWith(child->name, startName, ignoreCase)) found.push_back(child);
    else Collect(child, startName, ignoreCase, found);
}
}  // namespace

namespace TranformExtensions {

Object* FindDeepChildToLower(const Object* parent, std::string_view name) {
  return FindWhere(parent, [&](const std::string& each) { return Text::Same(each, name); });
}
Object* FindDeepChildWithStartName(const Object* parent, std::string_view startName, bool ignoreCase) {
  return FindWhere(parent, [&](const std::string& each) { return Text::StartsWith(each, startName, ignoreCase); });
}
Object* FindDeepChildWithContainName(const Object* parent, std::string_view part) {
  return FindWhere(parent, [&](const std::string& each) { return Text::Contains(each, part, true); });
}
std::vector<Object*> FindDeepChildsWithStartName(const Object* parent, std::string_view startName, bool ignoreCase) {
  std::vector<Object*> found;
  Collect(parent, startName, ignoreCase, found);
  return found;
}

std::vector<Object*> FindChildsSameDeep(const Object* parent, std::string_view startName, bool includeInactive) {
  std::vector<Object*> found;
  // Capital and small letters differ here. The first match may be inactive: it still decides whose
  // children are listed, even if it is then left out itself.
  if (Object* first = FindDeepChildWithStartName(parent, startName))
    for (Object* child : first->Parent()->Children())
      if (Text::StartsWith(child->name, startName) && (includeInactive || child->ActiveSelf())) found.push_back(child);
  return found;
}

int GetChildCount(const Object* parent, bool includeInactive) {
  const auto& children = parent->Children();
  return int(std::ranges::count_if(children, [&](Object* child) { return includeInactive || child->ActiveSelf(); }));
}

int GetSiblingIndex(const Object* object, bool includeInactive) {
  if (!object->Parent() || (!includeInactive && !object->ActiveSelf())) return -1;
  int index = 0;
  for (Object* child : object->Parent()->Children()) {
    // With A active, B inactive and C active, C has the place 1, or 2 if inactive ones count.
    if (child == object) break;
    if (includeInactive || child->ActiveSelf()) index++;
  }
  return index;
}

void SetActiveChilds(Object* parent, bool value) {
  // Goes through a copy, so the loop stays valid even if switching a child changes the list.
  for (Object* child : std::vector(parent->Children())) child->SetActive(value);
}
// The loop ends only because DestroyNow takes the child out of the list at once.
void DeleteAllChilds(Object* parent) {
  while (parent->ChildCount()) DestroyNow(parent->Child(0));
}
void SetLayerRecursively(Object* object, int newLayer) {
  object->physicsLayer = newLayer;
  for (Object* child : object->Children()) SetLayerRecursively(child, newLayer);
}

bool IsVisible(const Object* target, const std::vector<Object*>& masks) {
  if (!target->ActiveInTree()) return false;
  Rect seen = target->WorldBounds();
  auto overlaps = [&](const Object* mask) {
    Rect area = mask->WorldBounds();
    // Rectangles that merely touch at an edge don't overlap.
    return seen.x < area.Right() && seen.Right() > area.x && seen.y < area.Top() && seen.Top() > area.y;
  };
  // Each mask is tested by itself, so the target may overlap two masks in different places and
  // still count. Without masks only the area for menus decides.
  return overlaps(CanvasManager::UIRectTrans()) && std::all_of(masks.begin(), masks.end(), overlaps);
}

}  // namespace TranformExtensions

void FitCamera(SpriteRenderer* sprite, const Camera* camera) {
  // A sprite 200 pixels wide at 100 pixels per unit measures 2 units; a view 10 units wide gives
  // the scale 5. Width and height are scaled separately, so the proportions may change.
  Vec2 scale = camera->WorldSize() / (sprite->sprite->size / sprite->sprite->pixelsPerUnit);
  sprite->object->SetLocalScale({scale.x, scale.y, 1});
}
