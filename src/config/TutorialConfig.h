// TutorialConfig.h: texts for the lessons of boosters. Nothing reads them any more: the lessons stand in
// UI/Parts/BoosterTutorial.
#pragma once
#include "engine/types/Fields.h"

ENUM(TutorialState, BoosterBomb, BoosterRainbow, BoosterThunder, BoosterLaser, SwapBall)

struct TutorialConfigItem {
  FIELDS(TutorialConfigItem)
  std::string Name, Description;
  TutorialState State = TutorialState::BoosterBomb;
  bool UseArrow = false;
  std::string ButtonName;
  int AnchorPositionY = 0;
  std::string localizeKey;
};

class TutorialConfig : public Resource {
  FIELDS(TutorialConfig)
  std::vector<TutorialConfigItem> Tutorials;
};
