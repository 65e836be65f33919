// AreaMenuMain.h: the home area: the player's way through the levels in the middle, buttons of running features at both sides,
// the big one that plays on, and whatever greets a player who comes home.
//
// One .cpp for each job:
//   AreaMenuMain.cpp   showing and hiding, refreshing, the way into a level
//   .Icons             the features' buttons: which are shown, in which order. How to add one: UI/HomeButtons/README.md
//   .Queue             what greets the player: HomeStep.h
//   .Steps             the home's own steps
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
  static inline bool IsFirstSkipAnimReward = true;  // what was won before this run is settled without its show
  // One button, or all with this number, look again at what they show.
  static inline constinit Event<eButtonMainType> OnUpdateIcon;

  Ref<Object> Holder;
  Ref<AreaMenuMain_AnimPanelHandler> AnimPanelHandler;
  Ref<AreaMenuMain_IconAnimController> IconAnimController;
  Ref<AreaMenuMain_IconPanel> LeftPanel, RightPanel;
  Ref<Object> middlePlace;       // of the buttons that stand in no column
  int maxVisibleIconAmount = 5;  // buttons of a side

  Ref<AreaMenuMain_ScrollLevelController> scrollLevelController;
  Ref<QuickPlayButton> ButtonQuickPlay;
  Ref<BuildButton> ButtonBuild;
  Ref<AirChestFlyMain> airChestFlyItem;
  Ref<Object> islands;  // the journey from above, in place of the map

  // ---- Showing
  void OnShowUI() override;
  void OnHideUI() override;
  void ForceHideCanvas() override;
  void UpdateUI(bool isUpdateAll) override;
  Task<> Preload() override;
  void LockArea() override;
  void UnlockArea() override;
  void SetPause(bool pause) { isPause = pause; }
  void UpdateAvatarUI() {}
  void CheckShowAdsBanner();
  void OnButtonIslandsClick();

  // ---- Into a level
  // Opens the card of a level, counted from 0, or says why it can't be played yet. The card gets `callback`.
  static void OnLevelItemClick(int levelIndex, Action<> callback = {});
  static void OnMaxLevelPlayedItemClick(Action<> callback = {});
  static bool CanTellLocked();
  // Plays the level of this number, from 1.
  static void StartLevel(int level);

  // ---- .Icons
  void UpdateIcons();
  void UpdateButton(ButtonMainBase* button);
  void AddButton(const Object* layout);
  ButtonMainBase* GetButton(eButtonMainType type) const;  // none when there is none
  const std::vector<Ref<ButtonMainBase>>& Buttons() const { return buttons; }
  // Is a locked event near enough to be announced?
  static bool CheckShowLockIcon(eDynamicEventType type);

  // ---- .Queue
  void StartCRShowPopup();
  void StopCRShowPopup() { showPopupCR.Stop(); }
  bool IsShowingPopups() const { return showPopupCR.Running(); }
  // Shows it when nothing else is on the screen, and goes on as soon as it is open.
  Routine CRWaitToShowPopup(std::string popupName, MenuParams initParams = {}, bool isShowBlackUI = true,
                            bool isForceDisableBg = false, bool isCheckPopupCount = false);
  // The same for what only greets. A pass shows three of these at most.
  Routine CRWaitToShowCounted(std::string popupName, MenuParams initParams = {}) {
    return CRWaitToShowPopup(std::move(popupName), std::move(initParams), true, false, true);
  }
  Routine CRWaitUntilFree();
  bool InWaitShowNextPopup() const;
  // The home lies free for what flies over it.
  Routine CRWaitToFly();
  // What the last step has opened: the next one waits for its end.
  Ref<BaseUIMenu> currentShowPopupMenu;
  void ShowGift(eHomeStep step) { lateGift = step; }
  // Gives the player what would still be shown, without a show.
  void ForceSkipAnimAndClaimReward();
  // The same for a player who goes on while the home celebrates. False when a chest opens first, instead of what he tapped.
  bool EndShow();
  // Into the next level. What has not greeted him yet does so afterwards.
  void PlayOn();
  // The map and the large buttons. The features' buttons always react: see ButtonMainBase.
  void SetTouchable(bool touchable);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void OnApplicationPause(bool paused) override;

 private:
  bool CheckNetwork();
  void PayFormerRun();  // coins that were won before this run come without a show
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
  Routine CRShowPopups();
  Routine CRRun(eHomeStep step);
  Routine CRPlayOn();
  Routine CRShowGifts();
  Routine CRShowOffer();
  void ResetOnShowPopupValue();
  void OnNewDay();
  void OnStartPlayLevel();
  void GreetReturn();
  bool IsBusy() const;
  void ShowLateGift();
  struct Pass;

  // .Steps
  static void SetOwnSteps();
  void OnChangeArea(eAreaMenu before, eAreaMenu now);
  static Routine CRShowCoinsAndStars();
  static Routine CRShowItemFly();

  std::vector<Ref<ButtonMainBase>> buttons;
  bool isUpdateButtonPanels = false;  // buttons have come or gone
  bool isSeenAgain = false;          // and not refreshed since

  bool isPause = false;              // another area is in front, or the pages move
  bool cacheIsHoldBG = false;
  bool isShowAdsBanner = false;
  double lastUpdateUITime = -1;

  static inline bool hasToldOffline = false;  // in this run
  RoutineHandle tellingOffline;
  RoutineHandle showPopupCR;
  int showPopupCount = 0;
  bool firstShowPopup = true;  // since the start, or since the day began; until a level begins
  bool hasPaid = false;        // this pass
  bool isNewDay = false, isBack = false;  // and nothing has greeted since
  double leaveTime = 0, returnTime = 0;
  std::optional<eHomeStep> lateGift;  // one that has come since
};
