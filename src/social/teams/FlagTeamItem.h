// FlagTeamItem.h: a team's crest.
#pragma once
#include "config/FlagTeamConfig.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class Image;

class FlagTeamItem : public BaseUIComp {
  FIELDS(FlagTeamItem)
  Ref<Image> ImgFlag, ImgFlagIcon;
  Ref<BaseButton> ButtonFlag;
  bool UseButton = false;  // it can be chosen

  // The player has chosen one for his team.
  static inline constinit Event<const FlagTeamConfigItem&> OnChooseFlag;

  void SetData(int flagId);
  void SetData(const FlagTeamConfigItem& data);
  void Awake() override;

 private:
  void Flag();
  FlagTeamConfigItem config;
};
