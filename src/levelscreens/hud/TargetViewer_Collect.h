// TargetViewer_Collect.h: a row of plates, each with a thing to collect and the number that is still missing. In a duel each
// side has a row of its own.
#pragma once
#include "engine/scene/Component.h"

class TargetCollectItem;
struct LevelTargetInfo;

class TargetViewer_Collect : public Component {
  FIELDS(TargetViewer_Collect)
  bool isBot = false;  // The row belongs to the opponent.
  std::vector<Ref<TargetCollectItem>> items;
  float delayShowCheck = 0.5f;  // Seconds until the tick appears on a plate whose things are all collected.

  // Shows one plate for each target, and hides the others.
  void SetData(const std::vector<LevelTargetInfo>& targets);
  void OnCollect();

  void OnEnable() override;
};
