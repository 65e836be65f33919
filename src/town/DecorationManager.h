// DecorationManager.h: the place that the player decorates. It lies over the home while he visits it (edit mode): each unfinished
// item offers its next step for hammers.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/main/IconNotifyItem.h"

class BaseButton;
class ClipPlayer;
class Label;

// One of the five items of a place. Its id counts from the last sibling, which stands foremost.
class DecorationItemUI : public BaseUIComp {
  FIELDS(DecorationItemUI)
  Ref<Object> plot;                    // what lies there before
  std::vector<Ref<Object>> nodes;      // a pip for each stage; its first child is lit
  Ref<Object> nodeLevel;               // the button that builds
  std::vector<Ref<Object>> upgradeFx;
  std::vector<Ref<Object>> items;      // how each stage looks
  Ref<ClipPlayer> animation;
  Ref<Label> textNumber;

  int Id() const;
  void UpdateLevel();
  void PlayAnim(int level, bool isEndFrame);
  int GetRequireHammer() const;
  Task<> OnUpgradeClicked();
  void HideFx();
  void OnDisable() override { HideFx(); }
};

// The top of a place's layout.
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
  static inline bool cheatFullUpgrade = false;  // the place itself is still to be downloaded: the first one stands in, finished
  static inline bool IsDecoEditMode = false;
  static inline constinit Event<bool> EventDecoModeChanged;  // true: back to normal
  static inline constinit Event<> EventNextDeco;

  Ref<Object> view;       // all that is only there in edit mode
  Ref<Object> place;      // holds the theme
  Ref<Object> blockUI;
  Ref<Object> hammerBar;
  Ref<BaseButton> buttonQuit;
  Ref<Label> themeNameText;
  Ref<DecorationController> Controller;

  void SetEditMode();
  void SetNormalMode();
  void OnQuit();  // by the player, unless he is being shown something
  void LoadDecoration();
  static bool IsNextDecorationAtlasReady();
  static void CheckNextDecoDLCAtlas();
  // The pictures of the player's place, which a new device has not; when they are here, the place is.
  void FetchPlace();
  void ShowComplete();
  void CheckComplete();
  void OnUpgradeItem(DecorationItemUI* item);
  // Items that wait for the hammers that the player has, though these may not suffice yet.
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
  bool isLockBack = false;
  int shownDeco = -1;
  RoutineHandle ignoringTopBar;
  Ref<Object> topBarCover;  // kept: the home is known no more when it closes for a level
};

// The way there, on the home.
class BuildButton : public BaseUIComp {
  FIELDS(BuildButton)
  Ref<Label> textTown, textAmount;
  Ref<Object> buildIcon;  // where hammers land
  Ref<BaseButton> baseButton;
  void UpdateText();
  void Awake() override;
};

// Follows the mode: whatever the place covers need not be drawn.
class DecorationTrigger : public BaseUIComp {
  FIELDS(DecorationTrigger)
  bool isDisableObject = false;
  Ref<Component> disableComponent;
  bool isRevert = false;  // only there while the player decorates
  void Awake() override;

 private:
  void OnModeChanged(bool isNormal);
};

// Shows on it that hammers lie ready while something is unfinished, also when they do not suffice yet.
class DecorationNotifyItem : public IconNotifyItem {
  FIELDS(DecorationNotifyItem)
  Ref<Label> canDecorationAmountText;
  void Callback_UpdateUIIconNotify(bool isActive) override;
};
