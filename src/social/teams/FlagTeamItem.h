// FlagTeamItem.h: the crest of a team. In the choice of crests a tap takes it for the player's own team.
#pragma once
#include "config/players/FlagTeamConfig.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class Image;

class FlagTeamItem : public BaseUIComp {
  FIELDS(FlagTeamItem)
  Ref<Image> ImgFlag, ImgFlagIcon;
  Ref<BaseButton> ButtonFlag;
  bool UseButton = false;  // A tap chooses it.

  // The player has chosen a crest.
  static inline constinit Event<const FlagTeamConfigItem&> OnChooseFlag;

  void SetData(int flagId);
  void SetData(const FlagTeamConfigItem& data);
  void Awake() override;

 private:
  void Flag();
  FlagTeamConfigItem config;
};
