// AreaMenuCollection.h: the collection in the main menu. It has three pages with a tab each: albums of cards, looks of the
// balls, and guns (here called turrets, too). Each page opens at a certain level; until then it shows a lock.
//
//   AreaMenuCollection::SetForceChangeStatus(CollectionStatus::Balls);  // The page that the next visit shows.
//   MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
#pragma once
#include "menus/main/AreaMenuBase.h"

class CollectionAlbumController;
class CollectionBallController;
class CollectionGunController;
class Label;
class Toggle;

// The pages.
ENUM(CollectionStatus, None = -1, Albums, Balls, Turrets)

class AreaMenuCollection : public AreaMenuBase {
  FIELDS(AreaMenuCollection)
  static inline Ref<AreaMenuCollection> I;
  static inline bool IsShowTutorial = false;  // A tutorial begins when the player opens the page `TutorialStatus`.
  static inline CollectionStatus TutorialStatus = CollectionStatus::None;
  static inline constinit Event<> refreshAction;  // Raise it to show the present page anew.

  // One of these four is shown. `contentUnlock` holds the albums.
  Ref<Object> contentLock, contentUnlock, contentBallObject, contentGunObject;
  Ref<Object> lockedGuns, lockedBalls, lockedCards;  // Pictures behind the lock, of what the page will hold.
  Ref<Label> lockText;
  Ref<CollectionAlbumController> collectionAlbumController;
  Ref<CollectionBallController> collectionBallController;
  Ref<CollectionGunController> collectionGunController;
  Ref<Toggle> albumsButton, ballsButton, turrectsButton;

  static void SetForceChangeStatus(CollectionStatus changeStatus) { forceChangeStatus = changeStatus; }
  // The next visit shows the guns, and a tutorial for the first free gun chest.
  void PrepareGunTutorial();
  // Shows a page. `isUpdateAll` also makes its list anew, from the top.
  void ChangeStatus(CollectionStatus collectionStatus, bool isUpdateAll);
  void PrefreshAllSet() { ChangeStatus(currentStatus, false); }
  static bool IsUnlocked(CollectionStatus status);

  void OnHideUI() override;
  void UpdateUI(bool isUpdateAll) override;
  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  static bool IsInFront();
  static int GateOf(CollectionStatus status);  // The level that opens the page.
  void ShowLock(CollectionStatus status);
  Object* ContentOf(CollectionStatus status) const;
  void OnAlbumsButtonClicked() { Choose(CollectionStatus::Albums); }
  void OnBallsButtonClicked() { Choose(CollectionStatus::Balls); }
  void OnTurretsButtonClicked() { Choose(CollectionStatus::Turrets); }
  void Choose(CollectionStatus status);
  void ShowAlbums(bool isUpdateAll);
  void ShowBalls(bool isUpdateAll);
  void ShowGuns(bool isUpdateAll);
  Routine CRShowTutorialTurrets();
  void OnGunTutorialChestClaimed();
  void EndGunTutorial();

  static inline CollectionStatus forceChangeStatus = CollectionStatus::None;
  CollectionStatus currentStatus = CollectionStatus::None;
  RoutineHandle crShowTutorialTurret;
  bool shouldGuideBackToMain = false;  // The tutorial's chest is open. The player is shown the way home after a while.
  float guideToMainTime = 0;           // Seconds that the player has looked around here since.
};
