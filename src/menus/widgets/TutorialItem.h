// TutorialItem.h: marks the place of a tutorial.
#pragma once
#include "engine/scene/Component.h"
#include "startup/config/TutorialConfig.h"

class TutorialItem : public Component {
  FIELDS(TutorialItem)
  TutorialState State = TutorialState::BoosterBomb;
};
