// TutorialItem.h: marks the place of a tutorial.
#pragma once
#include "config/TutorialConfig.h"
#include "engine/scene/Component.h"

class TutorialItem : public Component {
  FIELDS(TutorialItem)
  TutorialState State = TutorialState::BoosterBomb;
};
