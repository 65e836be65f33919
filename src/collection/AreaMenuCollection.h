// AreaMenuCollection.h: the collection's area of the main menu: cards, balls and guns, each on a page of its own behind a tab. A page
// whose level has not come yet shows a lock.
//
//   AreaMenuCollection::SetForceChangeStatus(CollectionStatus::Balls);   // the page that opens next
//   MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
#pragma once
#include "menus/main/AreaMenuBase.h"

class CollectionAlbumController;
class CollectionBallController;
class CollectionGunController;
class Label;
class Toggle;

ENUM(CollectionStatus, None = -1, Albums, Balls, Turrets)

class AreaMenuCollection : public AreaMenuBase {
  FIELDS(AreaMenuCollection)
  static inline Ref<AreaMenuCollection> I;
  static inline bool IsShowTutorial = false;  // a tutorial waits for this area
  static inline CollectionStatus TutorialStatus = CollectionStatus::None;
  static inline constinit Event<> refreshAction;

  Ref<Object> contentLock, contentUnlock, contentBallObject, contentGunObject;  // one of them is shown; the second holds the albums
  Ref<Object> lockedGuns, lockedBalls, lockedCards;  // behind the lock: what awaits the player
  Ref<Label> lockText;
  Ref<CollectionAlbumController> collectionAlbumController;
  Ref<CollectionBallController> collectionBallController;
  Ref<CollectionGunController> collectionGunController;
  Ref<Toggle> albumsButton, ballsButton, turrectsButton;

  static void SetForceChangeStatus(CollectionStatus changeStatus) { forceChangeStatus = changeStatus; }
  // The next visit leads to the first free chest of guns.
  void PrepareGunTutorial();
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
  static int GateOf(CollectionStatus status);  // the level that opens it
  void OnAlbumsButtonClicked() { Choose(CollectionStatus::Albums); }
  void OnBallsButtonClicked() { Choose(CollectionStatus::Balls); }
  void OnTurretsButtonClicked() { Choose(CollectionStatus::Turrets); }
  void Choose(CollectionStatus status);
  void ShowGuns(bool isUpdateAll);
  Routine CRShowTutorialTurrets();
  void OnGunTutorialChestClaimed();
  void EndGunTutorial();

  static inline CollectionStatus forceChangeStatus = CollectionStatus::None;
  CollectionStatus currentStatus = CollectionStatus::None;
  RoutineHandle crShowTutorialTurret;
  bool shouldGuideBackToMain = false;
  float guideToMainTime = 0;
};
