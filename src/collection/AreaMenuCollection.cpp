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
  collectionGunController->SetInit(false);  // their order is made anew for the next visit
  if (shouldGuideBackToMain) EndGunTutorial();  // he has found the way himself
}

// The first visit shows the guns.
void AreaMenuCollection::UpdateUI(bool) {
  if (!IsShowing()) return;
  CollectionStatus next = std::exchange(forceChangeStatus, CollectionStatus::None);
  if (next == CollectionStatus::None && currentStatus == CollectionStatus::None) next = CollectionStatus::Turrets;
  if (next == CollectionStatus::None) PrefreshAllSet();
  else ChangeStatus(next, true);
}

// ---- Pages

int AreaMenuCollection::GateOf(CollectionStatus status) {
  const RemoteGates& gates = RemoteGates::Now();
  if (status == CollectionStatus::Albums) return gates.Unlock_Level_Collection;
  return status == CollectionStatus::Balls ? gates.Unlock_Level_Ball_Collection : gates.Unlock_Level_Turret_Collection;
}

bool AreaMenuCollection::IsUnlocked(CollectionStatus status) {
  if (status == CollectionStatus::Albums) return CollectionManager::I->IsUnlocked();
  return GameData::I->MaxLevelPlayed() >= GateOf(status) - 1;
}

void AreaMenuCollection::Choose(CollectionStatus status) {
  ChangeStatus(status, status != currentStatus);  // also when it is open already: a tap never closes it
}

void AreaMenuCollection::ChangeStatus(CollectionStatus status, bool isUpdateAll) {
  using enum CollectionStatus;
  if (status == None) return;
  currentStatus = status;
  albumsButton->Set(status == Albums, false);
  ballsButton->Set(status == Balls, false);
  turrectsButton->Set(status == Turrets, false);
  bool isUnlocked = IsUnlocked(status);
  bool wasShown = (status == Albums ? contentUnlock : status == Balls ? contentBallObject : contentGunObject)->ActiveSelf();
  contentLock->SetActive(!isUnlocked);
  contentUnlock->SetActive(isUnlocked && status == Albums);
  contentBallObject->SetActive(isUnlocked && status == Balls);
  contentGunObject->SetActive(isUnlocked && status == Turrets);
  lockedCards->SetActive(status == Albums);
  lockedBalls->SetActive(status == Balls);
  lockedGuns->SetActive(status == Turrets);
  bool isForbidden = status == Albums && GameManager::I->lockCollection;
  size_t packs = status == Albums ? CollectionManager::I->saveData.waitingPacks.size() : 0;  // bought early, for one
  lockText->SetTerm(isForbidden ? "MessageComingSoon_Name"
                    : packs     ? "CollectionPacksWait_Name"
                                : "CollectionLocked_Name",
                    {{"UnlockLevel", std::to_string(GateOf(status) - 1)}, {"Count", std::to_string(packs)}});
  if (!isUnlocked) return;
  if (status == Albums && (isUpdateAll || !wasShown)) collectionAlbumController->Reload();
  else if (status == Albums) collectionAlbumController->Prefresh();
  if (status == Albums && IsShowTutorial && TutorialStatus == Albums) {
    IsShowTutorial = false;
    CollectionOpenPackPopup::ShowWaiting();
  }
  if (status == Turrets) ShowGuns(isUpdateAll || !wasShown);
  if (status == Balls && (isUpdateAll || !wasShown)) collectionBallController->Reload();
  else if (status == Balls) collectionBallController->Prefresh();
}

void AreaMenuCollection::ShowGuns(bool isUpdateAll) {
  if (isUpdateAll) collectionGunController->Show();
  else collectionGunController->Prefresh();
  crShowTutorialTurret.Stop();
  if (!IsShowTutorial || TutorialStatus != CollectionStatus::Turrets) return;
  crShowTutorialTurret = StartRoutine(CRShowTutorialTurrets());
}

// ---- The first chest of guns, and the way home after it

void AreaMenuCollection::PrepareGunTutorial() {
  IsShowTutorial = true;
  TutorialStatus = CollectionStatus::Turrets;
  SetForceChangeStatus(CollectionStatus::Turrets);
}

// It stands still, no other area is on its way, and nothing covers it.
bool AreaMenuCollection::IsInFront() {
  bool isMoving = MainMenu::I->ScrollSnap->Gliding() || Input::PointerHeld();
  return MainMenu::I->CurrentArea() == eAreaMenu::Collection && !isMoving && !CanvasManager::IsPopupShown();
}

// A hurried player may be somewhere else by now: it waits for him, and for the chest.
Routine AreaMenuCollection::CRShowTutorialTurrets() {
  co_await Seconds(0.45f);  // the page slides in
  co_await Until([this] { return IsInFront() && collectionGunController->openFreePackButton->ActiveInTree(); });
  CollectionGunTutorialPopup::Show(collectionGunController);
}

void AreaMenuCollection::OnGunTutorialChestClaimed() {
  shouldGuideBackToMain = true;
  guideToMainTime = 0;
}

void AreaMenuCollection::EndGunTutorial() {
  shouldGuideBackToMain = IsShowTutorial = false;
  crShowTutorialTurret.Stop();
}

void AreaMenuCollection::Update() {
  constexpr float LOOKING_AROUND = 10;
  if (!shouldGuideBackToMain || !IsInFront()) return;
  guideToMainTime += Clock::DeltaTime();
  if (guideToMainTime < LOOKING_AROUND) return;
  EndGunTutorial();
  Object* home = MainMenu::I->bottomPanel->GetButton(eAreaMenu::Main)->object;
  GuideToMainPopup::Show({.target = home, .onHome = [] { Home::PlayNextLevel(); }});
}
