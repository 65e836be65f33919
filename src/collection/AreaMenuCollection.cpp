// AreaMenuCollection.cpp: shows one of the three pages, or its lock.
#include "collection/AreaMenuCollection.h"

#include "cards/CollectionManager.h"
#include "collection/CardPacks.h"
#include "collection/ChangeBallPopup.h"
#include "collection/CollectionAlbumController.h"
#include "collection/CollectionBallController.h"
#include "collection/CollectionTutorialPopup.h"
#include "collection/guns/CollectionGunController.h"
#include "collection/guns/CollectionGunTutorialPopup.h"
#include "config/remote/RemoteGates.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

// Switches the collection between its pages and starts the tutorial that waits for one. UpdateUI
// picks a page when the menu is shown, and a tapped tab goes through Choose; both end in
// ChangeStatus, which shows either the content or the lock and then lets the page's controller
// fill its list. The requested page and the waiting tutorial are static, so they can be set before
// the menu exists.
ENUM_NAMES(CollectionStatus)
FIELDS_OF(AreaMenuCollection, contentLock, contentUnlock, contentBallObject, contentGunObject, lockedGuns, lockedBalls, lockedCards,
          lockText, collectionAlbumController, collectionBallController, collectionGunController, albumsButton, ballsButton,
          turrectsButton)
METHODS_OF(AreaMenuCollection, OnAlbumsButtonClicked, OnBallsButtonClicked, OnTurretsButtonClicked, PrepareGunTutorial)

void AreaMenuCollection::Awake() {
  I = this;
  CardPacks::HandInStep();
  CollectionTutorialPopup::HandInStep();
  ChangeBallPopup::HandInStep();
  CollectionGunTutorialPopup::OnGunTutFreeClaimed.Add(this, &AreaMenuCollection::OnGunTutorialChestClaimed);
}
void AreaMenuCollection::OnEnable() {
  Listen(refreshAction, &AreaMenuCollection::PrefreshAllSet);
  Listen(CollectionManager::OnIsUnlockChanged, &AreaMenuCollection::UpdateUI);
}

// In an earlier step the gun tutorial isn't ended here. TutorialStatus then stays set, and
// ShowGuns begins it again when the page is next shown.
void AreaMenuCollection::OnHideUI() {
  AreaMenuBase::OnHideUI();
  if (gunTutorial.IsGuidingHome()) EndGunTutorial();  // The player has found the way home without help.
}

void AreaMenuCollection::UpdateUI(bool) {
  // This must come before the request is read and cleared. Otherwise an update while the menu is
  // hidden would use up the page meant for the next visit.
  if (!IsShowing()) return;
  CollectionStatus wanted = forceChangeStatus;
  forceChangeStatus = CollectionStatus::None;
  const bool isFirstVisit = currentStatus == CollectionStatus::None;
  // Without a request, the first visit starts with the guns. Later ones keep the page that was
  // shown last.
  if (wanted == CollectionStatus::None && isFirstVisit) wanted = CollectionStatus::Turrets;
  if (wanted == CollectionStatus::None) PrefreshAllSet();
  else ChangeStatus(wanted, true);
}

// ---- Pages

std::array<AreaMenuCollection::Page, 3> AreaMenuCollection::Pages() const {
  using enum CollectionStatus;
  const RemoteGates& gates = RemoteGates::Now();
  return {Page{Albums, albumsButton, contentUnlock, lockedCards, gates.Unlock_Level_Collection},
          Page{Balls, ballsButton, contentBallObject, lockedBalls, gates.Unlock_Level_Ball_Collection},
          Page{Turrets, turrectsButton, contentGunObject, lockedGuns, gates.Unlock_Level_Turret_Collection}};
}

bool AreaMenuCollection::IsUnlocked(CollectionStatus status) {
  const RemoteGates& gates = RemoteGates::Now();
  switch (status) {
    case CollectionStatus::Albums: return CollectionManager::I->IsUnlocked();
    // The page opens as soon as the level before the gate has been played: with a gate of 20, a
    // MaxLevelPlayed of 19 is enough. ShowLock subtracts 1 as well, so its text names the same
    // level.
    case CollectionStatus::Balls: return GameData::I->MaxLevelPlayed() >= gates.Unlock_Level_Ball_Collection - 1;
    default: return GameData::I->MaxLevelPlayed() >= gates.Unlock_Level_Turret_Collection - 1;
  }
}

// The player taps a tab.
void AreaMenuCollection::Choose(CollectionStatus status) {
  // Tapping the tab of the present page only refreshes its list, while another page starts from
  // the top.
  const bool isOtherPage = status != currentStatus;
  ChangeStatus(status, isOtherPage);
}

void AreaMenuCollection::ChangeStatus(CollectionStatus status, bool isUpdateAll) {
  if (status == CollectionStatus::None) return;
  currentStatus = status;
  const bool isUnlocked = IsUnlocked(status);
  bool wasShown = false;
  contentLock->SetActive(!isUnlocked);
  for (const Page& page : Pages()) {
    const bool isChosen = page.status == status;
    // Read this before SetActive below changes it. Content that was hidden, for instance because
    // the page has been locked until now, gets its list made anew even if only a refresh was asked
    // for.
    if (isChosen) wasShown = page.content->ActiveSelf();
    page.tab->SetQuietly(isChosen);
    page.content->SetActive(isChosen && isUnlocked);
    page.lockedPicture->SetActive(isChosen);
    if (isChosen) ShowLock(page);
  }
  // A locked page stops here, so its controller isn't called and its tutorial doesn't begin.
  if (!isUnlocked) return;

  const bool isMadeAnew = isUpdateAll || !wasShown;
  if (status == CollectionStatus::Albums) ShowAlbums(isMadeAnew);
  if (status == CollectionStatus::Balls) ShowBalls(isMadeAnew);
  if (status == CollectionStatus::Turrets) ShowGuns(isMadeAnew);
}

void AreaMenuCollection::ShowLock(const Page& page) {
  const bool areCards = page.status == CollectionStatus::Albums;
  // The player may have bought packs of cards before the albums open.
  const size_t waitingPacks = areCards ? CollectionManager::I->saveData.waitingPacks.size() : 0;
  std::string term = "CollectionLocked_Name";
  if (waitingPacks > 0) term = "CollectionPacksWait_Name";
  // Checked last, so that this message wins even over waiting packs.
  if (areCards && GameManager::I->lockCollection) term = "MessageComingSoon_Name";
  const int lastLevelBefore = page.unlockLevel - 1;
  lockText->SetTerm(term, {{"UnlockLevel", std::to_string(lastLevelBefore)}, {"Count", std::to_string(waitingPacks)}});
}

void AreaMenuCollection::ShowAlbums(bool isMadeAnew) {
  if (isMadeAnew) collectionAlbumController->Reload();
  else collectionAlbumController->Prefresh();
  if (!IsShowTutorial(CollectionStatus::Albums)) return;
  // Cleared before the packs are shown, so that another refresh of this page doesn't queue them a
  // second time.
  TutorialStatus = CollectionStatus::None;
  CardPacks::ShowWaiting();  // The tutorial has given the player a first pack.
}

void AreaMenuCollection::ShowBalls(bool isMadeAnew) {
  if (isMadeAnew) collectionBallController->Reload();
  else collectionBallController->Prefresh();
}

void AreaMenuCollection::ShowGuns(bool isMadeAnew) {
  if (isMadeAnew) collectionGunController->Show();
  else collectionGunController->Prefresh();
  // TutorialStatus stays set here until EndGunTutorial, so Begin is called again at each refresh
  // of the page while the tutorial runs. It comes after the list has been shown or refreshed.
  if (IsShowTutorial(CollectionStatus::Turrets)) gunTutorial.Begin(collectionGunController);
}

// ---- Tutorials

void AreaMenuCollection::PrepareTutorial(CollectionStatus status) {
  // Both are needed: the first makes the page begin its tutorial, the second makes the next update
  // choose that page.
  TutorialStatus = status;
  SetForceChangeStatus(status);
}

void AreaMenuCollection::EndGunTutorial() {
  // Without this, the next refresh of the guns would begin the tutorial again.
  TutorialStatus = CollectionStatus::None;
  gunTutorial.End();
}

void AreaMenuCollection::Update() {
  // Asked in every frame. The tutorial ends here once this returns true, or in OnHideUI if the
  // player leaves the menu first.
  if (gunTutorial.GuideHomeInTime()) EndGunTutorial();
}
