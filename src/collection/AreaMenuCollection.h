// AreaMenuCollection.h: the collection in the main menu. It has three pages with a tab each: albums of cards, looks of the
// balls, and guns (here called turrets, too). Each page opens at a certain level; until then it shows a lock.
//
//   AreaMenuCollection::SetForceChangeStatus(CollectionStatus::Balls);  // The page that the next visit shows.
//   MainMenu::ChooseAreaMenu(eAreaMenu::Collection);
#pragma once
#include "collection/guns/GunChestTutorial.h"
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
  // The next visit shows this page, and begins its tutorial: the first pack of cards, or the first free gun chest.
  static void PrepareTutorial(CollectionStatus status);
  void PrepareGunTutorial() { PrepareTutorial(CollectionStatus::Turrets); }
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
  struct Page {
    CollectionStatus status;
    Toggle* tab;
    Object *content, *lockedPicture;
    int unlockLevel;  // The level that opens the page.
  };
  std::array<Page, 3> Pages() const;
  void OnAlbumsButtonClicked() { Choose(CollectionStatus::Albums); }
  void OnBallsButtonClicked() { Choose(CollectionStatus::Balls); }
  void OnTurretsButtonClicked() { Choose(CollectionStatus::Turrets); }
  void Choose(CollectionStatus status);
  void ShowLock(const Page& page);
  // These make the list anew, from the top, or only show what has changed.
  void ShowAlbums(bool isMadeAnew);
  void ShowBalls(bool isMadeAnew);
  void ShowGuns(bool isMadeAnew);
  static bool IsShowTutorial(CollectionStatus status) { return TutorialStatus == status; }
  void OnGunTutorialChestClaimed() { gunTutorial.OnChestClaimed(); }
  void EndGunTutorial();

  static inline CollectionStatus forceChangeStatus = CollectionStatus::None;
  static inline CollectionStatus TutorialStatus = CollectionStatus::None;  // The page that waits for its tutorial.
  CollectionStatus currentStatus = CollectionStatus::None;
  GunChestTutorial gunTutorial;
};
