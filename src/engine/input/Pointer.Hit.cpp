// Pointer.Hit.cpp: finds the widget under a finger. It looks through the tree from the front to the back, the reverse of how
// Canvas draws it.
#include "engine/input/Pointer.h"

#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

namespace {
// What an object does to touches on it and below it.
struct TouchRules {
  bool isReached = true;  // False: a canvas keeps touches away from here.
  bool reachesChildren = true;  // False: a mask of the object cuts off this point.
  bool catchesHere = false;  // One of its graphics is under the finger.
  bool groupsBlock;  // Its groups, and those above, let widgets catch touches.
};

enum class eTouchLevel : uint8_t { Top, Below };

TouchRules RulesOf(const Object* object, Vec2 point, bool groupsBlock, eTouchLevel level) {
  TouchRules rules{.groupsBlock = groupsBlock};
  const Vec2 local = object->ToLocal(point);
  for (Component* component : object->Components()) {
    if (auto* canvas = ComponentAs<Canvas>(component)) {
      const bool isAskedByItself = level != eTouchLevel::Top && canvas->overrideSorting;
      if (!canvas->Enabled() || !canvas->receivesTouches || isAskedByItself) rules.isReached = false;
    }
    if (!component->Running()) continue;
    if (auto* graphic = ComponentAs<Graphic>(component)) {
      if (graphic->catchesTouches && object->LocalRect().Contains(local) && graphic->Covers(local)) rules.catchesHere = true;
    } else if (auto* group = ComponentAs<CanvasGroup>(component)) {
      rules.groupsBlock = group->blocksTouches && (rules.groupsBlock || group->ignoreParentGroups);
    } else if (auto* rectMask = ComponentAs<RectMask>(component)) {
      rules.reachesChildren = rectMask->WorldRect().Contains(point);
    } else if (auto* mask = ComponentAs<Mask>(component)) {
      rules.reachesChildren = object->LocalRect().Contains(local) != mask->outside;
    }
  }
  return rules;
}

// A widget that shrinks under the finger must not slip away from it: it is touched as if it had its full size.
Vec2 AsIfNotShrunk(const Object* object, Vec2 point) {
  if (object->ExtraScale() >= 1) return point;
  const Vec2 middle = object->Position();
  return middle + (point - middle) * object->ExtraScale();
}

Object* HitTree(Object* object, Vec2 point, bool groupsBlock, eTouchLevel level) {
  if (!object->ActiveInTree() || object->Ending() || !object->HasRect()) return nullptr;
  const bool isFlat = object->World().Determinant() == 0;  // It has not grown yet, and no point would lie outside of it.
  if (isFlat) return nullptr;
  point = AsIfNotShrunk(object, point);
  const TouchRules rules = RulesOf(object, point, groupsBlock, level);
  if (!rules.isReached) return nullptr;
  if (rules.reachesChildren)
    for (size_t i = object->Children().size(); i-- > 0;) {
      Object* found = HitTree(object->Children()[i], point, rules.groupsBlock, eTouchLevel::Below);
      if (found) return found;
    }
  return rules.catchesHere && rules.groupsBlock ? object : nullptr;
}
}  // namespace

Object* Pointer::Hit(Vec2 pixel, Ref<Camera>* camera) {
  for (Canvas* canvas : Canvas::TopFirst()) {
    Camera* seenBy = canvas->GetCamera();
    const bool isOnScreen = seenBy && !seenBy->targetTexture;
    if (!isOnScreen || !canvas->receivesTouches) continue;
    Object* found = HitTree(canvas->object, seenBy->ScreenToWorld(pixel),
                            CanvasGroup::EffectOn(canvas->object->Parent()).blocksTouches, eTouchLevel::Top);
    if (!found) continue;
    if (camera) *camera = seenBy;
    return found;
  }
  return nullptr;
}
