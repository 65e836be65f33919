// EventLavaQuestTutorial.h: explains the lava quest with three moving pictures.
#pragma once
#include "framework/ui/BaseUIComp.h"

class AvatarItem;
class ClipPlayer;
class Label;

class EventLavaQuestTutorial : public BaseUIComp {
  FIELDS(EventLavaQuestTutorial)
  Ref<ClipPlayer> animation;
  std::vector<Ref<AvatarItem>> tutorialAvatarItems;  // The first one is the player.
  Ref<Label> text;

  void Begin();
  void OnClickNextStepTutorialButton();

 private:
  void ShowStep();
  int tutorialStepIndex = 0;
};
