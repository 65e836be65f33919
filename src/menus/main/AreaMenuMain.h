// AreaMenuMain.h: the home, the middle one of the main menu's areas. It shows the map with the player's way through the
// levels, the buttons of running events and offers at both sides, and the large button that plays the next level. It also
// runs what greets a player who comes home. Features ask the home through Home.h.
//
// Each job has a .cpp file of its own:
//   AreaMenuMain.cpp   showing and hiding, refreshing, the way into a level
//   .Icons             the features' buttons: which are shown, and in which order
//   .Queue             a pass through the steps that greet the player (HomeStep.h), and what ends it early
//   .Steps             the steps that belong to the home itself
//
// assets/UI/HomeButtons/README.md tells how to add a button.
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/eButtonMainType.h"
#include "engine/core/Map.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuBase.h"
#include "menus/main/eAreaMenu.h"

class AirChestFlyMain;
class AreaMenuMain_AnimPanelHandler;
class AreaMenuMain_IconAnimController;
class AreaMenuMain_IconPanel;
class AreaMenuMain_ScrollLevelController;
class BuildButton;
class ButtonMainBase;
enum class eHomePlace : int;
enum class eHomeStep : int;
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
  Ref<Object> middlePlace;       // for buttons that stand in neither column: eHomePlace::Middle
  int maxVisibleIconAmount = 5;  // buttons in one column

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
  void SetPause(bool pause) { isPause = pause; }
  void UpdateAvatarUI() {}  // Nothing to do: the map draws the avatar by itself.
  void CheckShowAdsBanner();
  void OnButtonIslandsClick();

  // ---- Into a level
  // Opens the card of a level, counted from 0, or says why it can't be played yet. `onCardLeft` is called if the player
  // closes the card without playing.
  static void OnLevelItemClick(int levelIndex, Action<> onCardLeft = {});
  // The same for the next level that the player has to win.
  static void OnMaxLevelPlayedItemClick(Action<> onCardLeft = {});
  // Is there a popup that explains why a level is still locked?
  static bool CanTellLocked();
  // Begins the level with this number (from 1) at once, without its card.
  static void StartLevel(int levelNumber);

  // ---- .Icons
  void UpdateIcons();
  void UpdateButton(ButtonMainBase* button);
  // Adds a button from its layout. Throws if the layout is no home button.
  void AddButton(const Object* layout);
  // The first button of this type; null if there is none.
  ButtonMainBase* GetButton(eButtonMainType type) const;
  const std::vector<Ref<ButtonMainBase>>& Buttons() const { return buttons; }
  // Will the player soon reach the level that opens this event? Then its button announces it.
  static bool CheckShowLockIcon(eDynamicEventType type);

  // ---- .Queue
  // Begins a pass through all steps. One that is running ends.
  void StartCRShowPopup();
  void StopCRShowPopup() { showPopupCR.Stop(); }
  bool IsShowingPopups() const { return showPopupCR.Running(); }
  // For steps: Home.h explains them.
  Routine CRWaitToShowPopup(std::string popupName, MenuParams initParams = {});
  Routine CRWaitToShowCounted(std::string popupName, MenuParams initParams = {});
  Routine CRWaitUntilFree();
  Routine CRWaitToFly();
  void ShowGift(eHomeStep step) { lateGift = step; }
  // Must the next step wait? True while a popup is open, the player holds a finger down, another area is in front, and the
  // like.
  bool InWaitShowNextPopup() const;
  // The menu that the last step has opened, if any. The next step waits until it has closed.
  Ref<BaseUIMenu> currentShowPopupMenu;

  // Ends the pass, and gives the player at once what its steps would still have shown.
  void ForceSkipAnimAndClaimReward();
  // The same for a player who taps on something while the home greets. False if a chest has opened: then the tap must do
  // nothing more.
  bool SkipGreeting();
  // The player taps on "Play": leads into the next level. Steps that have shown nothing yet come after that level.
  void PlayOn();
  // Concerns the map and the large buttons. The features' buttons always react: see ButtonMainBase.
  void SetTouchable(bool touchable);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void OnApplicationPause(bool paused) override;

 private:
  // In a game that must be played online: false without a network, after a notice that ends the game.
  bool CheckNetwork();
  void PayFormerRun();
  void OnInternetStatusChanged(bool online);
  void OnRemoveAdsChanged();
  void OnChestEnded();
  void OnSyncDataFromCloud(bool refreshUI);

  // .Icons
  void MakeButtons();
  void OnAvailableChanged(eDynamicEventType type, bool available);
  void OnUpdateButton(eButtonMainType type);
  void UpdateAllButtonsVisible();
  std::vector<ButtonMainBase*> SortShown(eHomePlace place, bool isLeft);
  void UpdateSide(bool isLeft);
  Routine CRTellOffline();

  // .Queue
  struct Pass;
  Routine CRShowPopups();
  Routine CRRun(eHomeStep step);
  Routine CRFlyAll(Pass* pass);
  Routine CRShowGifts();
  Routine CRShowOffer();
  Routine CRPlayOn();
  bool MayOffer() const;
  void ResetOnShowPopupValue();
  void OnNewDay();
  void OnStartPlayLevel();
  void GreetReturn();
  bool IsBusy() const;
  void ShowLateGift();

  // .Steps
  static void SetOwnSteps();
  void OnChangeArea(eAreaMenu before, eAreaMenu now);
  static Routine CRShowCoinsAndStars();
  static Routine CRShowItemFly();

  std::vector<Ref<ButtonMainBase>> buttons;
  bool isUpdateButtonPanels = false;          // Buttons have come or gone: the columns must be arranged anew.
  static inline bool hasToldOffline = false;  // The player was told in this run why buttons are missing.
  RoutineHandle tellingOffline;

  bool isSeenAgain = false;  // The home has come into view, and is still to be refreshed.
  bool isPause = false;      // Another area is in front, or the pages move.
  // Whether this area holds the dim background (BGPopup::isHoldBG), while another one is in front.
  bool cacheIsHoldBG = false;
  bool isShowAdsBanner = false;
  double lastUpdateUITime = -1;  // seconds since the start

  // The running pass, or the last one
  RoutineHandle showPopupCR;
  int countedPopups = 0;
  // It is the long greeting: the first one since the start or since the day began, before any level.
  bool firstShowPopup = true;
  bool hasGivenPrize = false;

  // What calls for another pass
  bool isNewDay = false;              // The day has changed while the game ran.
  bool isBack = false;                // The player is back after a while.
  double leaveTime = 0;               // when the game went to sleep, in seconds since the start
  double returnTime = 0;              // when isNewDay or isBack was set, by Clock::RealTime
  std::optional<eHomeStep> lateGift;  // see Home::ShowGift
};
