// DecorationManager.cpp: shows the player's town, and how its items are built.
#include "town/DecorationManager.h"

#include "downloads/DLCManager.h"
#include "engine/core/DeviceInfo.h"
#include "engine/layouts/Layouts.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/ShownWhile.h"
#include "menus/home/AreaMenuMain_AnimPanelHandler.h"
#include "menus/home/IconNotifyManager.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/rewards/StarFlyPopup.h"
#include "player/GameData.h"
#include "services/server/InternetChecker.h"
#include "town/DecorationController.h"
#include "town/DecorationData.h"
#include "town/DecorationTutorialPopup.h"
#include "town/TownAtHome.h"
#include "town/TownCelebration.h"
#include "town/TownPictures.h"

FIELDS_OF(DecorationManager, view, place, blockUI, hammerBar, buttonQuit, themeNameText)

// ---- Coming and going

static constexpr float FADE_SECONDS = 0.25f;  // in which the town covers the home screen, or leaves it

void DecorationManager::Awake() {
  I = this;
  // GetSave adds missing entries. Without them a new player's empty list would count as a complete
  // town, and no item would count as unfinished.
  for (int id = 0; id < DecorationData::ITEMS; id++) DecorationData::I->GetSave(id);
  buttonQuit->AddListener(Do(this, [this] { OnQuit(); }));
  if (IconNotifyManager::I)
    IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::DECORATION,
                                                   [] { return GetCanUpdateNumberOfCurrentTheme() > 0; });
  TownAtHome::HandInSteps();
}

void DecorationManager::OnEnable() {
  Listen(DecorationData::EventHammerChanged, &DecorationManager::CheckShowNotify);
  Listen(EventNextDeco, &DecorationManager::CheckShowNotify);
  Listen(InternetChecker::OnInternetStatusChanged, &DecorationManager::OnInternetStatusChanged);
  CheckShowNotify();
  FetchPresentTown();
}

// The player may leave the town by another way than its button, for example to a level.
void DecorationManager::OnDisable() {
  if (IsDecoEditMode()) Leave();
  // Leave hides the view only when its fade ends, so it is hidden here at once.
  view->SetActive(false);
}

void DecorationManager::CoverHome() {
  constexpr float NEARER = 1.08f, SETTLING_SECONDS = 0.4f;  // The town comes in a little too large, and settles.
  auto* group = view->Get<CanvasGroup>();
  // A quick return may find the town still fading out. That fade would hide the view at its end,
  // so it is stopped, and the new one goes on from the present alpha.
  Tweens::Kill(group);
  if (!view->ActiveSelf()) group->alpha = 0;
  // The event hides the home screen, so it waits until the town covers that.
  Tweens::Fade(group, 1, FADE_SECONDS).OnComplete([] { EventDecoModeChanged(!IsDecoEditMode()); });
  group->interactable = true;
  view->SetActive(true);
  buttonQuit->SetActive(true);
  hammerBar->SetActive(!DecorationData::I->IsAllBuilt());
  place->SetLocalScale(NEARER);
  Tweens::Scale(place, 1, SETTLING_SECONDS).SetEase(eEase::OutCubic);
}

void DecorationManager::SetEditMode() {
  if (IsDecoEditMode()) return;
  // Set before the town is loaded, because DecorationController::Start hides the building buttons
  // outside edit mode.
  isEditMode = true;
  CoverHome();
  const bool isTownShown = Controller && !IsStandInShown() && shownTown == DecorationData::I->DecoIndex();
  if (!isTownShown) LoadDecoration();
  CheckNextDecoDLCAtlas();
  AreaMenuMain_AnimPanelHandler::EventShow(false);
  Controller->SetEditMode();
  const bool isLessonDue = !IsStandInShown() && DecorationData::I->NeedShowTutorial();
  if (!isLessonDue) return;
  DecorationData::I->SetNeedShowTutorial(false);
  DecorationTutorialPopup::ShowTutorial();
  CoverTopBar();
}

void DecorationManager::Leave() {
  isEditMode = false;
  DecorationTutorialPopup::HideTutorialPopup();
  // At home the buttons at the top are needed at once, not when the routine's second is over.
  coveringTopBar.Stop();
  auto* group = view->Get<CanvasGroup>();
  group->interactable = false;  // While the town fades out, a second tap does nothing.
  Tweens::Kill(group);
  Tweens::Fade(group, 0, FADE_SECONDS).OnComplete(Do(this, [this] { view->SetActive(false); }));
  // Raised at once, unlike on the way in: the home screen must be there while the town fades out
  // above it.
  EventDecoModeChanged(!IsDecoEditMode());
}

void DecorationManager::SetNormalMode() {
  if (!IsDecoEditMode()) return;
  Leave();
  AreaMenuMain_AnimPanelHandler::EventShow(true);
}

void DecorationManager::OnQuit() {
  if (stays == 0) SetNormalMode();
}

// ---- The town

static const DecorationConfigItem& TownAt(int index) { return DecorationConfigs::I->ItemAt(index); }
static const DecorationConfigItem& PresentTown() { return TownAt(DecorationData::I->DecoIndex()); }
// At the last town this is that town again, since ItemAt clamps the index. Callers that need a
// real next one ask HasNextDeco.
static const DecorationConfigItem& NextTown() { return TownAt(DecorationData::I->DecoIndex() + 1); }

void DecorationManager::LoadDecoration() {
  constexpr int FIRST_TOWN = 0;
  shownTown = DecorationData::I->DecoIndex();
  // Decided before the layout is chosen, since IsStandInShown reads it below.
  cheatFullUpgrade = !TownPictures::AreHere(PresentTown());
  const DecorationConfigItem& town = TownAt(IsStandInShown() ? FIRST_TOWN : shownTown);
  if (Controller) DestroyNow(Controller->object);
  Object* made = Instantiate(Layouts::Load(town.path), place);
  made->name = town.path;
  Controller = made->Get<DecorationController>();
  ShowName();
  if (IsStandInShown()) FetchPresentTown();
}

// While the first town is shown in place of the player's own, the name says that the own one is still on its way.
void DecorationManager::ShowName() {
  const char* reason = DeviceInfo::Online() ? "TownComing_Name" : "TownOffline_Name";
  themeNameText->SetTerm(IsStandInShown() ? reason : TownAt(shownTown).nameTheme, {{"Number", std::to_string(shownTown + 1)}});
}

void DecorationManager::FetchPresentTown() {
  const Action<> tryAgain = Do(this, [this] { FetchPresentTown(); });
  // A retry runs the whole method again, so it fetches the town that is the present one by then.
  const Action<> onFailed = Do(this, [tryAgain] { DLCManager::I->TryAgainLater("PresentTown", tryAgain); });
  TownPictures::Fetch(PresentTown(), Do(this, [this] { OnTownFetched(); }), onFailed);
}

void DecorationManager::OnTownFetched() {
  CheckShowNotify();
  // Without a controller the town hasn't been visited yet, and SetEditMode will load it.
  if (!Controller || !IsStandInShown()) return;
  LoadDecoration();
  if (IsDecoEditMode() && !IsStandInShown()) Controller->SetEditMode();
}

void DecorationManager::OnInternetStatusChanged(bool online) {
  if (Controller) ShowName();
  if (online) FetchPresentTown();
}

bool DecorationManager::IsNextDecorationAtlasReady() { return TownPictures::AreHere(NextTown()); }
void DecorationManager::CheckNextDecoDLCAtlas() {
  if (DecorationData::I->HasNextDeco()) TownPictures::Fetch(NextTown());
}

// ---- Building

void DecorationManager::OnUpgradeItem(DecorationItemUI* item) {
  StartRoutine(CRBlock());
  CoverTopBar();
  // The star was already added when the step was bought; this only shows it, as the item comes out
  // of the dust. If the player has left by then, the number at the top is just renewed.
  Tweens::DelayedCall(DecorationItemUI::SECONDS_UNTIL_RISEN, Do(item, [item] {
    if (IsDecoEditMode()) StarFlyPopup::Show(item->object->Position(), {.valStarFly = 1});
    else TopPanelMain::OnUpdateStar(GameData::I->GetStar());
  }));
  CheckComplete();
}

Routine DecorationManager::CRBlock() {
  constexpr float SECONDS_OF_BUILDING = 0.8f;
  // Lives as long as the routine, so blockUI is shown until the wait ends. At 0.8 seconds that is
  // before the star flies at 1.15, so the next step can be bought earlier.
  const ShownWhile blocked(blockUI);
  co_await Seconds(SECONDS_OF_BUILDING);
}

void DecorationManager::CheckComplete() {
  const bool isBeingCelebrated = stays > 0;
  // This runs after each step seen and on each tap of the home button, so a celebration under way
  // must not be started again.
  if (isBeingCelebrated) return;
  TownCelebration::Prepare();
  if (TownCelebration::CanBegin()) ShowComplete();
}

void DecorationManager::ShowComplete() {
  StartRoutine(TownCelebration::CRShowSoon());
  CoverTopBar();
}

void DecorationManager::CoverTopBar() {
  // Stopping the earlier routine makes the second count anew from the latest call.
  coveringTopBar.Stop();
  coveringTopBar = StartRoutine(CRCoverTopBar());
}
Routine DecorationManager::CRCoverTopBar() {
  const ShownWhile cover(MainMenu::I->topPanel->ignoreClickTopBar);
  co_await Seconds(1);
  // Checked only after the second, so the cover lasts at least that long, and longer while a Stay
  // lives or the lesson is open.
  co_await Until([] { return stays == 0 && !BaseMenu::IsShow(DecorationTutorialPopup::identifier); });
}

// ---- At home

int DecorationManager::GetCanUpdateNumberOfCurrentTheme() {
  const DecorationData* data = DecorationData::I;
  if (data->HammerAmount() <= 0 || !TownPictures::AreHere(PresentTown())) return 0;
  // Prices don't matter here: with 1 hammer and five unfinished items that cost more, this gives 5
  // while the badge on the button stays hidden.
  return int(std::ranges::count_if(data->saveData.levelItems,
                                   [](const DecoLevelSave& item) { return item.level < DecorationData::FINISHED; }));
}
// Has to run when hammers, levels or pictures change. A new step is covered by the hammer event,
// which Upgrade raises after setting the level.
void DecorationManager::CheckShowNotify() {
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::DECORATION);
}
