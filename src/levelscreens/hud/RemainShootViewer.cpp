// RemainShootViewer.cpp: shows the number of remaining shots.
#include "levelscreens/hud/RemainShootViewer.h"

#include "engine/ui/Label.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Writes the remaining shots into the Label of the same object, when enabled and at each
// OnRemainShootChanged.
FIELDS_OF(RemainShootViewer, normalTextColor, dangerTextColor)

void RemainShootViewer::OnRemainShootChanged() {
  if (!RollixController::IsInstanceValid()) return;
  constexpr int LAST_SHOTS = 5;
  // A count below zero is shown as 0. The color changes at the limit itself: 6 is still normal, 5
  // has dangerTextColor.
  const int shots = std::max(0, RollixController::I->RemainShoot);
  Get<Label>()->SetText(std::to_string(shots));
  Get<Label>()->SetColor(shots <= LAST_SHOTS ? dangerTextColor : normalTextColor);
}

void RemainShootViewer::OnEnable() {
  OnRemainShootChanged();
  Listen(LevelEvents::OnRemainShootChanged, &RemainShootViewer::OnRemainShootChanged);
}
