// ChangeBallPopup.h: new balls to play with: the present ones beside them. Each group of balls is offered once to a player.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class BaseButton;
class Image;
class Sprite;

struct ConfigChangeBall {
  FIELDS(ConfigChangeBall)
  int BallGroupID = 0;
  Res<Sprite> BallSprite;
  Color Background;  // of the new ones
};

class ChangeBallPopup : public BaseUIMenu {
  FIELDS(ChangeBallPopup)
  static constexpr const char* identifier = "Popup/ChangeBallPopup";
  std::vector<ConfigChangeBall> listConfig;  // the first one stands for those that are missing
  Ref<BaseButton> btnUseOld, btnUseNew;
  Ref<Image> imgGroupCurrent, imgGroupAvailable, background;

  static bool GetShowTutorialChangeBall(int id);
  static void SetShowTutorialChangeBall(int id);
  static void HandInStep();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  const ConfigChangeBall& GetGroupSprite(int id) const;
  bool Contains(int id) const;
  void MoveToCollection();
  Action<> callback;
};
