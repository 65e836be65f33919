// TargetViewer_Collect.cpp: fills the plates, and counts down.
#include "levelscreens/hud/TargetViewer_Collect.h"

#include "engine/ui/Graphic.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/LevelTargets.h"

// Gives each plate its target in SetData, then lets OnCollect lower the numbers from the session's
// counts, looked up by subtype. In both, isBot decides whether the player's or the opponent's
// dictionary is used.
FIELDS_OF(TargetViewer_Collect, isBot, items, delayShowCheck)

void TargetViewer_Collect::OnEnable() { Listen(LevelEvents::OnCollect, &TargetViewer_Collect::OnCollect); }

void TargetViewer_Collect::SetData(const std::vector<LevelTargetInfo>& targets) {
  // Collected things fly to the picture on their plate.
  auto& flyTargets = isBot ? RollixController::OpponentCollectPosDict : RollixController::CollectPosDict;
  for (size_t i = 0; i < items.size(); i++) {
    const bool isNeeded = i < targets.size();
    items[i]->SetActive(isNeeded);
    if (!isNeeded) continue;
    items[i]->SetData(targets[i]);
    if (targets[i].type == TargetType::Collect) flyTargets[targets[i].subType] = items[i]->imgIcon->object;
  }
}

void TargetViewer_Collect::OnCollect() {
  // For other kinds of target TargetViewer writes the text of the first plate, which must stay as
  // it is.
  if (Session()->targetType != TargetType::Collect) return;
  const auto& targets = isBot ? Session()->opponentTargetCollectDict : Session()->targetCollectDict;
  for (const Ref<TargetCollectItem>& item : items) {
    if (!item->object->ActiveSelf()) continue;
    const TargetInfo* target = targets.Find(item->info.subType);
    if (!target) continue;
    // With 10 needed and 4 collected the plate shows 6. Once done, IsChecked keeps later events
    // from starting the tick again.
    if (!target->Done()) item->SetAmountText(std::to_string(target->amount - target->current));
    else if (!item->IsChecked()) item->ShowCheck(true, delayShowCheck);
  }
}
