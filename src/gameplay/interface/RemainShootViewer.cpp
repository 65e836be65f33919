#include "gameplay/interface/RemainShootViewer.h"

#include "engine/ui/Label.h"
#include "gameplay/session/RollixController.h"

FIELDS_OF(RemainShootViewer)

void RemainShootViewer::OnRemainShootChanged() {
  if (RollixController::IsInstanceValid()) Get<Label>()->SetText(std::to_string(std::max(0, RollixController::I->RemainShoot)));
}

void RemainShootViewer::OnEnable() {
  OnRemainShootChanged();
  RollixController::OnRemainShootChanged.Add(this, &RemainShootViewer::OnRemainShootChanged);
}
void RemainShootViewer::OnDisable() { RollixController::OnRemainShootChanged.Remove(this, &RemainShootViewer::OnRemainShootChanged); }
