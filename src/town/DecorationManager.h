// DecorationManager.h: the town that the player builds with hammers. It lies over the home screen while
// the player visits it, which the code calls edit mode. Each unfinished item then has a button, which
// builds its next step. DecorationData holds the record.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/main/IconNotifyItem.h"

class BaseButton;
class ClipPlayer;
class Label;

// One of the five items of a town. Their ids count from the last sibling, which is the foremost one, to the first.
class DecorationItemUI : public BaseUIComp {
  FIELDS(DecorationItemUI)
  Ref<Object> plot;                    // the empty ground, before the first step
  std::vector<Ref<Object>> nodes;      // a dot for each step. Its first child is shown when the step is built.
  Ref<Object> nodeLevel;               // the button that builds the next step
  std::vector<Ref<Object>> upgradeFx;  // effects of the building clip
  std::vector<Ref<Object>> items;      // the item after each step
  Ref<ClipPlayer> animation;
  Ref<Label> textNumber;  // the price

  int Id() const;
  void UpdateLevel();  // Shows the steps that are built, and the price of the next one.
  // Shows the item at this level: with the clip in which it is built, or if `isEndFrame`, as it stands after that.
  void PlayAnim(int level, bool isEndFrame);
  int GetRequireHammer() const;
  Task<> OnUpgradeClicked();
  void HideFx();
  void OnDisable() override { HideFx(); }
};

// The topmost object in the layout of a town.
class DecorationController : public BaseUIComp {
  FIELDS(DecorationController)
  std::vector<Ref<DecorationItemUI>> items;  // by id
  void Awake() override;
  void Start() override;
  void SetMenuMode();
  void SetEditMode();
};

class DecorationManager : public BaseUIComp {
  FIELDS(DecorationManager)
  static inline Ref<DecorationManager> I;
  // The pictures of the player's town are still being downloaded. Meanwhile the first
  // town is shown in its place, completely built.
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
  // Are the pictures of the next town on the device? If not, this begins to download them.
  static bool IsNextDecorationAtlasReady();
  static void CheckNextDecoDLCAtlas();
  // Downloads the pictures of the present town, which a new device lacks, and then shows the town.
  void FetchPlace();
  void ShowComplete();
  void CheckComplete();  // Celebrates the town if it is finished and the next one can follow.
  void OnUpgradeItem(DecorationItemUI* item);
  // The number on the button at home: unfinished items, as long as the player has
  // any hammers. They may be too few for a step.
  static int GetCanUpdateNumberOfCurrentTheme();
  void CheckShowNotify();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Leave();
  void ShowMapCompleted();
  void GoToNextDeco();
  void IgnoreTopBar();
  void ShowName();
  void OnPlaceFetched();
  void OnInternetStatusChanged(bool online);
  Routine CRBlock();
  Routine CRIgnoreTopBar();
  Routine CRShowComplete();
  static Routine CRCompletedAtHome();
  static Routine CRTutorialAtHome();
  bool isLockBack = false;  // The player can't leave now.
  int shownDeco = -1;       // the index of the present town when it was loaded
  RoutineHandle ignoringTopBar;
  Ref<Object> topBarCover;  // It is kept here, because MainMenu::I is empty when the home screen closes for a level.
};

// The button on the home screen that leads to the town.
class BuildButton : public BaseUIComp {
  FIELDS(BuildButton)
  Ref<Label> textTown, textAmount;
  Ref<Object> buildIcon;  // New hammers fly to it.
  Ref<BaseButton> baseButton;
  void UpdateText();
  void Awake() override;
};

// Hides its object while the player is in the town, which covers it, so that it needn't be drawn.
class DecorationTrigger : public BaseUIComp {
  FIELDS(DecorationTrigger)
  bool isDisableObject = false;
  Ref<Component> disableComponent;
  bool isRevert = false;  // The other way round: it is only there while the player is in the town.
  void Awake() override;

 private:
  void OnModeChanged(bool isNormal);
};

// The badge with GetCanUpdateNumberOfCurrentTheme.
class DecorationNotifyItem : public IconNotifyItem {
  FIELDS(DecorationNotifyItem)
  Ref<Label> canDecorationAmountText;
  void Callback_UpdateUIIconNotify(bool isActive) override;
};
