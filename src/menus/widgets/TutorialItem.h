// TutorialItem.h: marks the object that a tutorial points at.
#pragma once
#include "config/TutorialConfig.h"
#include "engine/scene/Component.h"

class TutorialItem : public Component {
  FIELDS(TutorialItem)
  TutorialState State = TutorialState::BoosterBomb;  // the tutorial
};
