// AreaMenuCollection.cpp: shows one of the three pages or its lock, and runs the tutorial for gun chests.
#include "collection/AreaMenuCollection.h"

#include "collection/ChangeBallPopup.h"
#include "collection/CollectionBallController.h"
#include "collection/CollectionGunController.h"
#include "collection/CollectionGunTutorialPopup.h"
#include "collection/CollectionOpenPackPopup.h"
#include "collection/CollectionSetView.h"
#include "collection/CollectionTutorialPopup.h"
#include "collection/managers/CollectionManager.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/Home.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/Notices.h"
#include "menus/widgets/TabButtonItem.h"
#include "player/GameData.h"
#include "startup/GameManager.h"

ENUM_NAMES(CollectionStatus)
FIELDS_OF(AreaMenuCollection, contentLock, contentUnlock, contentBallObject, contentGunObject, lockedGuns, lockedBalls, lockedCards,
          lockText, collectionAlbumController, collectionBallController, collectionGunController, albumsButton, ballsButton,
          turrectsButton)
METHODS_OF(AreaMenuCollection, OnAlbumsButtonClicked, OnBallsButtonClicked, OnTurretsButtonClicked, PrepareGunTutorial)

void AreaMenuCollection::Awake() {
  I = this;
  CollectionOpenPackPopup::HandInStep();
  CollectionTutorialPopup::HandInStep();
  ChangeBallPopup::HandInStep();
  CollectionGunTutorialPopup::OnGunTutFreeClaimed.Add(this, &AreaMenuCollection::OnGunTutorialChestClaimed);
}
void AreaMenuCollection::OnEnable() {
  Listen(refreshAction, &AreaMenuCollection::PrefreshAllSet);
  Listen(CollectionManager::OnIsUnlockChanged, &AreaMenuCollection::UpdateUI);
}

void AreaMenuCollection::OnHideUI() {
  AreaMenuBase::OnHideUI();
  collectionGunController->SetInit(false);  // The next visit sorts the guns anew.
  if (shouldGuideBackToMain) EndGunTutorial();  // The player has found the way home without help.
}

void AreaMenuCollection::UpdateUI(bool) {
  if (!IsShowing()) return;
  CollectionStatus wanted = forceChangeStatus;
  forceChangeStatus = CollectionStatus::None;
  const bool isFirstVisit = currentStatus == CollectionStatus::None;
  if (wanted == CollectionStatus::None && isFirstVisit) wanted = CollectionStatus::Turrets;
  if (wanted == CollectionStatus::None) PrefreshAllSet();
  else ChangeStatus(wanted, true);
}

// ---- Pages

int AreaMenuCollection::GateOf(CollectionStatus status) {
  const RemoteGates& gates = RemoteGates::Now();
  if (status == CollectionStatus::Albums) return gates.Unlock_Level_Collection;
  if (status == CollectionStatus::Balls) return gates.Unlock_Level_Ball_Collection;
  return gates.Unlock_Level_Turret_Collection;
}

Object* AreaMenuCollection::ContentOf(CollectionStatus status) const {
  if (status == CollectionStatus::Albums) return contentUnlock;
  if (status == CollectionStatus::Balls) return contentBallObject;
  return contentGunObject;
}

bool AreaMenuCollection::IsUnlocked(CollectionStatus status) {
  if (status == CollectionStatus::Albums) return CollectionManager::I->IsUnlocked();
  return GameData::I->MaxLevelPlayed() >= GateOf(status) - 1;
}

// The player taps a tab.
void AreaMenuCollection::Choose(CollectionStatus status) {
  const bool isOtherPage = status != currentStatus;
  ChangeStatus(status, isOtherPage);
}

void AreaMenuCollection::ChangeStatus(CollectionStatus status, bool isUpdateAll) {
  using enum CollectionStatus;
  if (status == None) return;
  currentStatus = status;
  albumsButton->SetQuietly(status == Albums);
  ballsButton->SetQuietly(status == Balls);
  turrectsButton->SetQuietly(status == Turrets);
  const bool isUnlocked = IsUnlocked(status);
  const bool wasShown = ContentOf(status)->ActiveSelf();
  contentLock->SetActive(!isUnlocked);
  for (CollectionStatus page : {Albums, Balls, Turrets}) ContentOf(page)->SetActive(isUnlocked && page == status);
  ShowLock(status);
  if (!isUnlocked) return;

  const bool isMadeAnew = isUpdateAll || !wasShown;
  if (status == Albums) ShowAlbums(isMadeAnew);
  if (status == Balls) ShowBalls(isMadeAnew);
  if (status == Turrets) ShowGuns(isMadeAnew);
}

void AreaMenuCollection::ShowLock(CollectionStatus status) {
  using enum CollectionStatus;
  lockedCards->SetActive(status == Albums);
  lockedBalls->SetActive(status == Balls);
  lockedGuns->SetActive(status == Turrets);
  const bool isForbidden = status == Albums && GameManager::I->lockCollection;
  // The player may have bought packs of cards before the albums open.
  const size_t waitingPacks = status == Albums ? CollectionManager::I->saveData.waitingPacks.size() : 0;
  std::string term = "CollectionLocked_Name";
  if (waitingPacks > 0) term = "CollectionPacksWait_Name";
  if (isForbidden) term = "MessageComingSoon_Name";
  const int lastLevelBefore = GateOf(status) - 1;
  lockText->SetTerm(term, {{"UnlockLevel", std::to_string(lastLevelBefore)}, {"Count", std::to_string(waitingPacks)}});
}

void AreaMenuCollection::ShowAlbums(bool isUpdateAll) {
  if (isUpdateAll) collectionAlbumController->Reload();
  else collectionAlbumController->Prefresh();
  if (!IsShowTutorial || TutorialStatus != CollectionStatus::Albums) return;
  IsShowTutorial = false;
  CollectionOpenPackPopup::ShowWaiting();  // The tutorial has given the player a first pack.
}

void AreaMenuCollection::ShowBalls(bool isUpdateAll) {
  if (isUpdateAll) collectionBallController->Reload();
  else collectionBallController->Prefresh();
}

void AreaMenuCollection::ShowGuns(bool isUpdateAll) {
  if (isUpdateAll) collectionGunController->Show();
  else collectionGunController->Prefresh();
  crShowTutorialTurret.Stop();
  if (!IsShowTutorial || TutorialStatus != CollectionStatus::Turrets) return;
  crShowTutorialTurret = StartRoutine(CRShowTutorialTurrets());
}

// ---- The tutorial for the first gun chest, and the way home after it

void AreaMenuCollection::PrepareGunTutorial() {
  IsShowTutorial = true;
  TutorialStatus = CollectionStatus::Turrets;
  SetForceChangeStatus(CollectionStatus::Turrets);
}

// Whether the player sees the collection, and neither a popup covers it, nor a swipe moves it.
bool AreaMenuCollection::IsInFront() {
  const bool isMoving = MainMenu::I->ScrollSnap->Gliding() || Input::PointerHeld();
  return MainMenu::I->CurrentArea() == eAreaMenu::Collection && !isMoving && !CanvasManager::IsPopupShown();
}

// The player may have gone somewhere else meanwhile. The tutorial then waits until they come back, and until there is a
// free chest.
Routine AreaMenuCollection::CRShowTutorialTurrets() {
  constexpr float SLIDE_SECONDS = 0.45f;
  co_await Seconds(SLIDE_SECONDS);
  co_await Until([this] { return IsInFront() && collectionGunController->openFreePackButton->ActiveInTree(); });
  CollectionGunTutorialPopup::Show(collectionGunController);
}

void AreaMenuCollection::OnGunTutorialChestClaimed() {
  shouldGuideBackToMain = true;
  guideToMainTime = 0;
}

void AreaMenuCollection::EndGunTutorial() {
  shouldGuideBackToMain = false;
  IsShowTutorial = false;
  crShowTutorialTurret.Stop();
}

void AreaMenuCollection::Update() {
  constexpr float SECONDS_UNTIL_GUIDE = 10;
  if (!shouldGuideBackToMain || !IsInFront()) return;
  guideToMainTime += Clock::DeltaTime();
  if (guideToMainTime < SECONDS_UNTIL_GUIDE) return;
  EndGunTutorial();
  Object* home = MainMenu::I->bottomPanel->GetButton(eAreaMenu::Main)->object;
  GuideToMainPopup::Show({.target = home, .onHome = [] { Home::PlayNextLevel(); }});
}
