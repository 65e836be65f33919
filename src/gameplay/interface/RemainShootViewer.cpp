/*
 * Shows the remaining shots as a number, once when enabled and again at each change, and never
 * below 0. At 5 or fewer it takes the danger color, at 6 still the normal one.
 */
#include "gameplay/interface/RemainShootViewer.h"

#include "engine/ui/Label.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(RemainShootViewer, normalTextColor, dangerTextColor)

void RemainShootViewer::OnRemainShootChanged() {
  if (!RollixController::IsInstanceValid()) return;
  constexpr int LAST = 5;
  int left = std::max(0, RollixController::I->RemainShoot);
  Get<Label>()->SetText(std::to_string(left));
  Get<Label>()->SetColor(left <= LAST ? dangerTextColor : normalTextColor);
}

void RemainShootViewer::OnEnable() {
  OnRemainShootChanged();
  Listen(LevelEvents::OnRemainShootChanged, &RemainShootViewer::OnRemainShootChanged);
}
