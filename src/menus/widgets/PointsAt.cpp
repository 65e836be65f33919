/*
 * Counts how long a pointer's target has been inactive, and hides the menu around the pointer when
 * that lasts too long.
 */
#include "menus/widgets/PointsAt.h"

#include "engine/core/Clock.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/StaysAt.h"

FIELDS_OF(PointsAt)

void PointsAt::Set(Object* pointer, Object* target) {
  auto* points = pointer->GetOrAdd<PointsAt>();
  points->target = target;
  points->missingSeconds = 0;
  if (target) StaysAt::Set(pointer, target);
}

void PointsAt::LateUpdate() {
  constexpr float LONGEST_SECONDS = 0.5f;  // The target may be away for a moment while its screen is refreshed.
  const bool isThere = target && target->ActiveInTree();
  missingSeconds = isThere ? 0 : missingSeconds + Clock::RealDeltaTime();
  if (missingSeconds <= LONGEST_SECONDS) return;
  // Counts from 0 again, so Hide isn't called in each frame while the menu is still closing.
  missingSeconds = 0;
  if (auto* lesson = object->GetInParents<BaseUIMenu>()) BaseMenu::Hide(lesson->UIIdentifier);
}
