#include "menus/widgets/PointsAt.h"

#include "engine/core/Clock.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/StaysAt.h"

FIELDS_OF(PointsAt)

void PointsAt::Set(Object* pointer, Object* target) {
  auto* points = pointer->GetOrAdd<PointsAt>();
  points->target = target;
  points->missing = 0;
  if (target) StaysAt::Set(pointer, target);
}

void PointsAt::LateUpdate() {
  constexpr float PATIENCE = 0.5f;  // it may only be built anew
  if (target && target->ActiveInTree()) {
    missing = 0;
  } else if ((missing += Clock::RealDeltaTime()) > PATIENCE) {
    missing = 0;
    if (auto* lesson = object->GetInParents<BaseUIMenu>()) BaseMenu::Hide(lesson->UIIdentifier);
  }
}
