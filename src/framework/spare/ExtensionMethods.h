// ExtensionMethods.h: searches among the children of an object, beyond what Object.h offers. All go depth first, with each
// parent before its children, and never find `parent` itself.
#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class Camera;

namespace TranformExtensions {
// The first child with this name, in capital or small letters.
Object* FindDeepChildToLower(const Object* parent, std::string_view name);
Object* FindDeepChildWithStartName(const Object* parent, std::string_view startName, bool ignoreCase = false);
// The first child whose name contains this part, in capital or small letters.
Object* FindDeepChildWithContainName(const Object* parent, std::string_view part);
// All children whose names begin like this. Children of one that was found aren't searched.
std::vector<Object*> FindDeepChildsWithStartName(const Object* parent, std::string_view startName, bool ignoreCase = false);
// The first child whose name begins like this, and those of its siblings whose names do, too.
std::vector<Object*> FindChildsSameDeep(const Object* parent, std::string_view startName, bool includeInactive);

int GetChildCount(const Object* parent, bool includeInactive);
// The place of the object among its siblings. Without `includeInactive` only active ones count, and an inactive object has
// the place -1. Without a parent it is -1, too.
int GetSiblingIndex(const Object* object, bool includeInactive);
void SetActiveChilds(Object* parent, bool value);
void DeleteAllChilds(Object* parent);  // at once, not at the end of the frame
void SetLayerRecursively(Object* object, int newLayer);

// Does the target's rectangle overlap the part of the screen for menus, and all of these masks?
bool IsVisible(const Object* target, const std::vector<Object*>& masks = {});

template <class T>
std::vector<T*> GetComponentsInChildrenFD(const Object* parent, bool includeInactive = true) {
  std::vector<T*> found;
  for (Object* child : parent->Children())
    if (includeInactive || child->ActiveSelf())
      if (T* component = child->Get<T>()) found.push_back(component);
  return found;
}
}  // namespace TranformExtensions

// Stretches a sprite so that it fills the view of a camera.
class SpriteRenderer;
void FitCamera(SpriteRenderer* sprite, const Camera* camera);
