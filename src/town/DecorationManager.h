// DecorationManager.h: the town that the player builds with hammers. It lies over the home screen while the player visits it,
// which the code calls edit mode. DecorationController is the present town, DecorationData the player's record, and
// TownCelebration what follows when a town is finished.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class DecorationController;
class DecorationItemUI;
class Label;

class DecorationManager : public BaseUIComp {
  FIELDS(DecorationManager)
  static inline Ref<DecorationManager> I;
  static bool IsDecoEditMode() { return isEditMode; }
  // The town has covered the home screen (false), or leaves it free again (true).
  static inline constinit Event<bool> EventDecoModeChanged;
  static inline constinit Event<> EventNextDeco;  // The next town has become the present one.

  Ref<Object> view;     // everything that is only shown in edit mode
  Ref<Object> place;    // the parent of the town
  Ref<Object> blockUI;  // keeps the player from tapping anything
  Ref<Object> hammerBar;
  Ref<BaseButton> buttonQuit;
  Ref<Label> themeNameText;
  Ref<DecorationController> Controller;

  void SetEditMode();    // to the town
  void SetNormalMode();  // back to the home screen
  void OnQuit();         // The same, for the player's tap. It does nothing while the player has to stay.
  void LoadDecoration();
  // While the pictures of the player's town are still being downloaded, the first town stands in for it, completely built.
  static bool IsStandInShown() { return cheatFullUpgrade; }
  // Are the pictures of the next town on the device?
  static bool IsNextDecorationAtlasReady();
  // Begins to download them, if there is a next town.
  static void CheckNextDecoDLCAtlas();
  // Downloads the pictures of the present town, which a new device lacks, and then shows the town.
  void FetchPresentTown();
  void CheckComplete();  // Celebrates the town if it is finished.
  void ShowComplete();
  void OnUpgradeItem(DecorationItemUI* item);
  // If this isn't 0, the town's button at home glows. It is the number of unfinished items, or 0 without any hammer or while
  // the town's pictures are missing. The number on the button is another one: DecorationData::GetAmountItemsCanUpgrade.
  static int GetCanUpdateNumberOfCurrentTheme();
  void CheckShowNotify();

  // The player can't leave the town as long as one of these lives.
  class Stay {
   public:
    Stay() { stays++; }
    ~Stay() { stays--; }
    Stay(const Stay&) = delete;
  };
  // Covers the buttons at the top of the screen, which lead away, for a second. While the player has to stay, or the lesson is
  // shown, they remain covered.
  void CoverTopBar();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void CoverHome();
  void Leave();
  void ShowName();
  void OnTownFetched();
  void OnInternetStatusChanged(bool online);
  Routine CRBlock();
  Routine CRCoverTopBar();
  static inline bool isEditMode = false;
  static inline int stays = 0;  // how many Stays there are
  // The first town is shown in place of the player's own one, completely built. (That is no cheat, in spite of the name.)
  static inline bool cheatFullUpgrade = false;
  int shownTown = -1;                           // the index of the present town when it was loaded
  RoutineHandle coveringTopBar;
};
