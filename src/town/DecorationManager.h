// DecorationManager.h: the town that the player builds with hammers. It lies over the home screen while the player visits it,
// which the code calls edit mode. DecorationController is the present town, and DecorationData the player's record.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class DecorationController;
class DecorationItemUI;
class Label;

class DecorationManager : public BaseUIComp {
  FIELDS(DecorationManager)
  static inline Ref<DecorationManager> I;
  // The pictures of the player's town are still being downloaded. Meanwhile the first town is shown in its place, completely
  // built.
  static inline bool cheatFullUpgrade = false;
  static inline bool IsDecoEditMode = false;
  static inline constinit Event<bool> EventDecoModeChanged;  // true: the player is back at the home screen
  static inline constinit Event<> EventNextDeco;             // The next town has become the present one.

  Ref<Object> view;     // everything that is only shown in edit mode
  Ref<Object> place;    // the parent of the town
  Ref<Object> blockUI;  // keeps the player from tapping anything
  Ref<Object> hammerBar;
  Ref<BaseButton> buttonQuit;
  Ref<Label> themeNameText;
  Ref<DecorationController> Controller;

  void SetEditMode();    // to the town
  void SetNormalMode();  // back to the home screen
  void OnQuit();         // The same, for the player's tap. While something is being shown, it does nothing.
  void LoadDecoration();
  // Are the pictures of the next town on the device? If not, this also begins to download them.
  static bool IsNextDecorationAtlasReady();
  // Begins to download them, if there is a next town.
  static void CheckNextDecoDLCAtlas();
  // Downloads the pictures of the present town, which a new device lacks, and then shows the town.
  void FetchPlace();
  void ShowComplete();
  // Can a finished town be celebrated now? It leads to the next one, whose pictures must be here first. The last town only gives
  // its reward.
  static bool CanGoOn();
  void CheckComplete();      // Celebrates the town if that can be done now.
  void ShowMapCompleted();  // the same at once, with the popup that gives the reward
  void OnUpgradeItem(DecorationItemUI* item);
  // The number on the button at home: unfinished items, as long as the player has any hammers. They may be too few for a step.
  static int GetCanUpdateNumberOfCurrentTheme();
  void CheckShowNotify();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void CoverHome();
  void Leave();
  void GoToNextDeco();
  void IgnoreTopBar();
  void ShowName();
  void OnPlaceFetched();
  void OnInternetStatusChanged(bool online);
  Routine CRBlock();
  Routine CRIgnoreTopBar();
  Routine CRShowComplete();
  bool isLockBack = false;  // The player can't leave now.
  int shownDeco = -1;       // the index of the present town when it was loaded
  RoutineHandle ignoringTopBar;
  Ref<Object> topBarCover;  // It is kept here, because MainMenu::I is empty when the home screen closes for a level.
};
