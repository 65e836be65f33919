// ExtensionMethods.h: searches in the tree of objects beyond Object.h. All go depth first, parents before children, and
// leave out the object itself.
#pragma once
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

class Camera;

namespace TranformExtensions {
Object* FindDeepChildToLower(const Object* parent, std::string_view name);  // in any case
Object* FindDeepChildWithStartName(const Object* parent, std::string_view startName, bool ignoreCase = false);
Object* FindDeepChildWithContainName(const Object* parent, std::string_view part);  // in any case
// All, but none below another one.
std::vector<Object*> FindDeepChildsWithStartName(const Object* parent, std::string_view startName, bool ignoreCase = false);
// The first one and its siblings with such a name.
std::vector<Object*> FindChildsSameDeep(const Object* parent, std::string_view startName, bool includeInactive);

int GetChildCount(const Object* parent, bool includeInactive);
// Its place among its active siblings; -1 without a parent, or when it is not active itself.
int GetSiblingIndex(const Object* object, bool includeInactive);
void SetActiveChilds(Object* parent, bool value);
void DeleteAllChilds(Object* parent);  // at once
void SetLayerRecursively(Object* object, int newLayer);

// Is any of it to be seen in the room for menus, and in all of these?
bool IsVisible(const Object* target, const std::vector<Object*>& masks = {});

template <class T>
std::vector<T*> GetComponentsInChildrenFD(const Object* parent, bool includeInactive = true) {
  std::vector<T*> found;
  for (Object* child : parent->Children())
    if (T* component = includeInactive || child->ActiveSelf() ? child->Get<T>() : nullptr) found.push_back(component);
  return found;
}
}  // namespace TranformExtensions

// Stretches a sprite over all that a camera sees.
class SpriteRenderer;
void FitCamera(SpriteRenderer* sprite, const Camera* camera);
