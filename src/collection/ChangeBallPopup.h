// ChangeBallPopup.h: offers the player a new look of the balls (a ball group), and shows the present look beside it. Each
// look is offered once, when the player comes home at its level or later.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class Image;
class Sprite;

struct ConfigChangeBall {
  FIELDS(ConfigChangeBall)
  int BallGroupID = 0;
  Res<Sprite> BallSprite;
  Color Background;  // The color behind these balls when they are offered.
};

class ChangeBallPopup : public BaseUIMenu {
  FIELDS(ChangeBallPopup)
  static constexpr const char* identifier = "Popup/ChangeBallPopup";
  std::vector<ConfigChangeBall> listConfig;  // The pictures of the looks. The first one is also for looks that aren't listed.
  Ref<BaseButton> btnUseOld, btnUseNew;
  Ref<Image> imgGroupCurrent, imgGroupAvailable, background;

  // Whether the ball group with this id has been offered.
  static bool GetShowTutorialChangeBall(int id);
  static void SetShowTutorialChangeBall(int id);
  // Lets the home screen show this popup.
  static void HandInStep();

  void Awake() override;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;

 private:
  static int PriorityAtHome();
  static Routine CRShowAtHome();
  const ConfigChangeBall& GetGroupSprite(int id) const;
  void MoveToCollection();
  Action<> callback;
};
