// AreaMenuMain.h: the home, the middle one of the main menu's areas. It shows the map with the player's way through the
// levels, the buttons of running events and offers at both sides, and the large button that plays the next level. Features ask
// the home through Home.h.
//
// Most of its jobs have a class of their own:
//   HomeButtons    the buttons of events and offers
//   HomeGreeting   what greets the player who comes home
//   HomeStage      shows that, one thing after the other
//   AreaMenuMain_ScrollLevelController   the map
#pragma once
#include "framework/menus/BaseMenu.h"
#include "menus/home/HomeButtons.h"
#include "menus/main/AreaMenuBase.h"
#include "menus/main/eAreaMenu.h"

class AirChestFlyMain;
class AreaMenuMain_AnimPanelHandler;
class AreaMenuMain_IconAnimController;
class AreaMenuMain_ScrollLevelController;
class BuildButton;
class HomeGreeting;
class HomeStage;
class QuickPlayButton;

class AreaMenuMain : public AreaMenuBase {
  FIELDS(AreaMenuMain)
  static inline Ref<AreaMenuMain> I;
  // True until the home has greeted for the first time in this run: what was won before it is added without a show.
  static inline bool IsFirstSkipAnimReward = true;
  // All buttons of this type look again whether they are shown, and what they show.
  static inline constinit Event<eButtonMainType> OnUpdateIcon;

  Ref<Object> Holder;  // holds all that the home shows
  Ref<AreaMenuMain_AnimPanelHandler> AnimPanelHandler;
  Ref<AreaMenuMain_IconAnimController> IconAnimController;
  Ref<AreaMenuMain_IconPanel> LeftPanel, RightPanel;
  // See HomeButtons::Places.
  Ref<Object> middlePlace;
  int maxVisibleIconAmount = 5;

  Ref<AreaMenuMain_ScrollLevelController> scrollLevelController;
  Ref<QuickPlayButton> ButtonQuickPlay;
  Ref<BuildButton> ButtonBuild;
  Ref<AirChestFlyMain> airChestFlyItem;
  Ref<Object> islands;  // all worlds seen from above; covers the map

  // ---- Showing
  void OnShowUI() override;
  void OnHideUI() override;
  void ForceHideCanvas() override;
  void UpdateUI(bool isUpdateAll) override;
  Task<> Preload() override;
  void LockArea() override;
  void UnlockArea() override;
  void SetPause(bool pause);  // see HomeStage
  void UpdateAvatarUI();      // The player's figure on the map shows the avatar that the player has chosen.
  void CheckShowAdsBanner();
  void OnButtonIslandsClick();

  // ---- The features' buttons
  HomeButtons buttons;
  ButtonMainBase* GetButton(eButtonMainType type) const { return buttons.Find(type); }
  void UpdateIcons();

  // ---- The greeting
  Ref<HomeGreeting> greeting;
  Ref<HomeStage> stage;  // where it takes place
  void StartCRShowPopup();
  void StopCRShowPopup();
  // Ends the greeting, and gives the player at once what it would still have shown.
  void ForceSkipAnimAndClaimReward();

  // ---- Into a level: see LevelDoor::OpenCard
  static void OnLevelItemClick(int levelIndex, Action<> onCardLeft = {});
  // Into the next level that the player has to win.
  static void OnMaxLevelPlayedItemClick(Action<> onCardLeft = {});

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  // The player has come to the home: shows it as it is now, and greets.
  void Receive();
  void PayFormerRun();
  void OnUpdateButton(eButtonMainType type) { buttons.Update(type); }
  void OnAvailableChanged(eDynamicEventType event, bool available) { buttons.Update(event); }
  void OnChangeArea(eAreaMenu before, eAreaMenu now);
  void OnRemoveAdsChanged();
  void OnChestEnded();
  void OnSyncDataFromCloud(bool refreshUI);

  bool isSeenAgain = false;  // The home has come into view, and is still to be refreshed.
  bool isShowAdsBanner = false;
  struct {
    double time = -1;  // seconds since the start
    bool wasComplete = false;
  } lastRefresh;  // see UpdateUI
};
