// AreaMenuMain_AnimPanelHandler.h: slides the home's side panels out of sight while a popup is open, or while the player
// flings the map of levels. Afterwards they slide back.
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
  static inline constinit Event<bool> EventShow;  // Somebody else wants the panels shown (true) or out of sight (false).

  Ref<ScrollView> scroll;  // the map of levels

  // Is the home in front, with nothing over it but things that fly?
  static bool IsHomeFree();
  // Plays the slide, also if the panels are there already. CheckShowHideAnim does nothing then, and returns false.
  void ShowHideAnim(bool show);
  bool CheckShowHideAnim(bool show);
  // Shows the panels although a popup is open, for things that fly to one of their buttons. False if they were there already.
  bool BringBack();
  void ShowInstant();
  // The home greets the player. From now on a popup that closes doesn't bring the panels back, because another one may follow.
  void BeginGreeting() { IsAnimShowPopup = true; }
  void EndGreeting() { IsAnimShowPopup = false; }
  // Whatever has held them back: popups and the map move the panels again.
  void Release() { IsCheckPopup = IsAnimShowPopup = false; }

  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void OnMenuPushed(BaseUIMenu* menu);
  void OnMenuPopped(BaseUIMenu* menu);
  void OnEventShow(bool show);
  Routine CRShowInstant();
  Ref<ClipPlayer> anim;
  bool isMenuShowed = true;
  bool IsCheckPopup = false;     // The panels are out of sight because of a popup. The map doesn't bring them back.
  bool IsAnimShowPopup = false;  // see BeginGreeting
  bool canCheckScroll = false;  // A finger is on the screen. A map that moves by itself doesn't hide the panels.
  float waitTime = 0;           // seconds until the panels come back after a fling
};
