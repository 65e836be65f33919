// AreaMenuMain_AnimPanelHandler.h: slides the home's side panels away while a popup is open or the player flings the level map.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseUIMenu;
class ClipPlayer;
class ScrollView;

class AreaMenuMain_AnimPanelHandler : public BaseUIComp {
  FIELDS(AreaMenuMain_AnimPanelHandler)
  static constexpr const char *ANIM_DEFAULT = "AreaMenuMainPanel_Normal", *ANIM_SHOW = "AreaMenuMainPanel_Show",
                              *ANIM_HIDE = "AreaMenuMainPanel_Hide";
  static constexpr float WAIT_TIME = 0.42f;
  static inline constinit Event<bool> EventShow;

  Ref<ScrollView> scroll;       // of the level map
  bool IsCheckPopup = false;    // away for a popup
  bool IsAnimShowPopup = false; // whoever greets the player decides

  // It is in front, and nothing lies over it but what flies.
  static bool IsHomeFree();
  void ShowHideAnim(bool show);
  bool CheckShowHideAnim(bool show);
  // For what flies to one of them, also over a popup. False when they are there already.
  bool BringBack();
  void ShowInstant();

  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void OnMenuPushed(BaseUIMenu* menu);
  void OnMenuPopped(BaseUIMenu* menu);
  void OnEventShow(bool show);
  Routine CRShowInstant();
  Ref<ClipPlayer> anim;
  bool canCheckScroll = false, isMenuShowed = true;
  float waitTime = 0;
};
