// DecorationManager.cpp: shows the player's town, builds its items, and leads to the next town.
#include "town/DecorationManager.h"

#include "downloads/DLCManager.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/DeviceInfo.h"
#include "engine/data/Layouts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/CoreGameSound.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/AreaMenuMain_AnimPanelHandler.h"
#include "menus/main/Home.h"
#include "menus/main/HomeStep.h"
#include "menus/main/HomeTurn.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/Notices.h"
#include "menus/popups/StarFlyPopup.h"
#include "online/transport/InternetChecker.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "town/DecorationData.h"
#include "town/DecorationTutorialPopup.h"
#include "town/MapCompletedPopup.h"

FIELDS_OF(DecorationItemUI, plot, nodes, nodeLevel, upgradeFx, items, animation, textNumber)
FIELDS_OF(DecorationController)
FIELDS_OF(DecorationManager, view, place, blockUI, hammerBar, buttonQuit, themeNameText)
FIELDS_OF(BuildButton, textTown, textAmount, buildIcon, baseButton)
FIELDS_OF(DecorationNotifyItem, Optional(canDecorationAmountText))
FIELDS_OF(DecorationTrigger, isDisableObject, Optional(disableComponent), isRevert)

// ---- An item

// Seconds in the clips that build an item: it comes out of the dust, and it stands completely.
static constexpr float RISEN = 1.15f, BUILT = 1.4f;

int DecorationItemUI::Id() const { return object->Parent()->ChildCount() - 1 - object->SiblingIndex(); }

static int ShownLevel(int id) {
  return DecorationManager::cheatFullUpgrade ? DecorationData::FINISHED : DecorationData::I->GetLevel(id);
}

int DecorationItemUI::GetRequireHammer() const { return DecorationConfigs::I->GetHammer(DecorationData::I->GetLevel(Id()), Id()); }

void DecorationItemUI::UpdateLevel() {
  const int level = ShownLevel(Id());
  for (size_t i = 0; i < nodes.size(); i++) nodes[i]->Child(0)->SetActive(level > int(i));
  nodeLevel->SetActive(level < DecorationData::FINISHED);
  textNumber->SetText(std::to_string(GetRequireHammer()));
}

void DecorationItemUI::PlayAnim(int level, bool isEndFrame) {
  const int stage = DecorationManager::cheatFullUpgrade ? DecorationData::FINISHED - 1 : level - 1;
  for (size_t i = 0; i < items.size(); i++) items[i]->SetActive(int(i) == stage);
  plot->SetActive(stage < 0);
  animation->SetEnabled(stage >= 0);
  if (stage < 0) return;
  animation->Play("Build_" + std::to_string(stage + 1), true);
  if (!isEndFrame) return;
  animation->SetTime(BUILT);
  HideFx();
}

void DecorationItemUI::HideFx() {
  for (const Ref<Object>& fx : upgradeFx) fx->SetActive(false);
}

Task<> DecorationItemUI::OnUpgradeClicked() {
  DecorationManager* manager = DecorationManager::I;
  if (manager->blockUI->ActiveSelf() || DecorationManager::cheatFullUpgrade) co_return;
  if (ShownLevel(Id()) >= DecorationData::FINISHED) co_return;
  DecorationTutorialPopup::OnTouchUpgrade(this);
  if (!DecorationData::I->Upgrade(Id())) {
    DecorationTutorialPopup::HideTutorialPopup();
    BaseMenu::Show(GetHammersPopup::identifier);
    co_return;
  }
  GameData::I->AddStar(1, eTLocationType::None, eTEarnLocation::None);
  co_await SaveGameManager::I->SaveFirst();
  const bool isSeen = ActiveInTree();  // The player may have left while the game was saved.
  UpdateLevel();
  PlayAnim(DecorationData::I->GetLevel(Id()), !isSeen);
  if (!isSeen) co_return;
  CoreGameSoundExt::PlaySoundOne("UpgradeDecor");
  manager->OnUpgradeItem(this);
}

// ---- The items of a town

void DecorationController::Awake() {
  for (DecorationItemUI* item : object->GetAllInChildren<DecorationItemUI>(true)) items.insert(items.begin(), item);
  // The buttons lie above all items, so that no item covers the button of another one.
  for (DecorationItemUI* item : items) {
    item->nodeLevel->name = "Build" + std::to_string(item->Id());
    item->nodeLevel->SetParent(object);
    StaysAt::Beside(item->nodeLevel, item->object);
    item->nodeLevel->Get<BaseButton>()->AddListener(Do(item, [item] { item->OnUpgradeClicked(); }), false, false);
  }
}
void DecorationController::Start() {
  for (DecorationItemUI* item : items) {
    item->PlayAnim(DecorationData::I->GetLevel(item->Id()), true);
    item->UpdateLevel();
  }
  if (!DecorationManager::IsDecoEditMode) SetMenuMode();
}
void DecorationController::SetMenuMode() {
  for (DecorationItemUI* item : items) item->nodeLevel->SetActive(false);
}
void DecorationController::SetEditMode() {
  for (DecorationItemUI* item : items) {
    item->UpdateLevel();
    item->nodeLevel->SetLocalScale(0);
    Tweens::Scale(item->nodeLevel, 1, 0.5f).SetEase(eEase::OutBack);
  }
}

// ---- Coming and going

static constexpr float FADE_SECONDS = 0.25f;  // in which the town covers the home screen, or leaves it

// The home screen at which the hand last pointed at the button of the town. It does
// so once each time the home screen is opened.
static Ref<AreaMenuMain> taughtAt;
static int PriorityOfTutorial() {
  constexpr int NOT_NOW = 0;
  const bool isTaughtAlready = taughtAt.Get() == AreaMenuMain::I.Get();
  return DecorationData::I->NeedShowTutorial() && !isTaughtAlready ? HomeTurn::NOW : NOT_NOW;
}

void DecorationManager::Awake() {
  I = this;
  for (int id = 0; id < DecorationData::ITEMS; id++) DecorationData::I->GetSave(id);
  buttonQuit->AddListener(Do(this, [this] { OnQuit(); }));
  if (IconNotifyManager::I)
    IconNotifyManager::I->RegisterSourceIconNotify(IconNotifyType::DECORATION,
                                                   [] { return GetCanUpdateNumberOfCurrentTheme() > 0; });
  Home::SetStep(eHomeStep::DecorationCompleted, {.run = &CRCompletedAtHome});
  Home::SetStep(eHomeStep::TutorialDecoration, {.run = &CRTutorialAtHome, .priority = &PriorityOfTutorial});
}

void DecorationManager::OnEnable() {
  Listen(DecorationData::EventHammerChanged, &DecorationManager::CheckShowNotify);
  Listen(EventNextDeco, &DecorationManager::CheckShowNotify);
  Listen(InternetChecker::OnInternetStatusChanged, &DecorationManager::OnInternetStatusChanged);
  CheckShowNotify();
  FetchPlace();
  blockUI->SetActive(false);
  isLockBack = false;
}

// The player may leave the town by another way than its button, for example to a level.
void DecorationManager::OnDisable() {
  if (IsDecoEditMode) Leave();
  view->SetActive(false);
}

void DecorationManager::SetEditMode() {
  if (IsDecoEditMode) return;
  IsDecoEditMode = true;
  auto* group = view->Get<CanvasGroup>();
  Tweens::Kill(group);
  if (!view->ActiveSelf()) group->alpha = 0;
  // The event hides the home screen, so it waits until the town covers that.
  Tweens::Fade(group, 1, FADE_SECONDS).OnComplete([] { EventDecoModeChanged(false); });
  group->interactable = true;
  view->SetActive(true);
  buttonQuit->SetActive(true);
  hammerBar->SetActive(!DecorationData::I->IsAllBuilt());
  constexpr float NEARER = 1.08f;  // The town comes in a little too large, and settles.
  place->SetLocalScale(NEARER);
  Tweens::Scale(place, 1, 0.4f).SetEase(eEase::OutCubic);
  const bool isTownShown = Controller && !cheatFullUpgrade && shownDeco == DecorationData::I->DecoIndex();
  if (!isTownShown) LoadDecoration();
  CheckNextDecoDLCAtlas();
  AreaMenuMain_AnimPanelHandler::EventShow(false);
  Controller->SetEditMode();
  if (cheatFullUpgrade || !DecorationData::I->NeedShowTutorial()) return;
  DecorationData::I->SetNeedShowTutorial(false);
  DecorationTutorialPopup::ShowTutorial();
  IgnoreTopBar();
}

void DecorationManager::Leave() {
  IsDecoEditMode = false;
  DecorationTutorialPopup::HideTutorialPopup();
  ignoringTopBar.Stop();
  if (topBarCover) topBarCover->SetActive(false);
  auto* group = view->Get<CanvasGroup>();
  group->interactable = false;  // While the town fades out, a second tap does nothing.
  Tweens::Kill(group);
  Tweens::Fade(group, 0, FADE_SECONDS).OnComplete(Do(this, [this] { view->SetActive(false); }));
  EventDecoModeChanged(true);
}

void DecorationManager::SetNormalMode() {
  if (!IsDecoEditMode) return;
  Leave();
  AreaMenuMain_AnimPanelHandler::EventShow(true);
}

void DecorationManager::OnQuit() {
  if (!isLockBack) SetNormalMode();
}

// ---- The town

static const DecorationConfigItem& Theme(int index) { return DecorationConfigs::I->ItemAt(index); }
// Are the town's pictures on the device? If not, this begins to download them.
static bool IsReady(const DecorationConfigItem& theme) {
  if (theme.atlasName.empty() || DLCManager::I->CheckAtlasReady(theme.atlasName)) return true;
  DLCManager::I->CheckAndDownloadAtlas(theme.atlasName, {}, {});
  return false;
}

void DecorationManager::LoadDecoration() {
  constexpr int FIRST_TOWN = 0;
  shownDeco = DecorationData::I->DecoIndex();
  cheatFullUpgrade = !IsReady(Theme(shownDeco));
  const DecorationConfigItem& theme = Theme(cheatFullUpgrade ? FIRST_TOWN : shownDeco);
  if (Controller) DestroyNow(Controller->object);
  Object* made = Instantiate(Layouts::Load(theme.path), place);
  made->name = theme.path;
  Controller = made->Get<DecorationController>();
  ShowName();
  if (cheatFullUpgrade) FetchPlace();
}

// While the first town is shown in place of the player's own, the name says that the own one is still on its way.
void DecorationManager::ShowName() {
  const char* reason = DeviceInfo::Online() ? "TownComing_Name" : "TownOffline_Name";
  themeNameText->SetTerm(cheatFullUpgrade ? reason : Theme(shownDeco).nameTheme, {{"Number", std::to_string(shownDeco + 1)}});
}

void DecorationManager::FetchPlace() {
  const DecorationConfigItem& theme = Theme(DecorationData::I->DecoIndex());
  if (!theme.atlasName.empty()) DLCManager::I->CheckAndDownloadAtlas(theme.atlasName, Do(this, [this] { OnPlaceFetched(); }), {});
}

void DecorationManager::OnPlaceFetched() {
  CheckShowNotify();
  if (!Controller || !cheatFullUpgrade) return;
  LoadDecoration();
  if (IsDecoEditMode && !cheatFullUpgrade) Controller->SetEditMode();
}

void DecorationManager::OnInternetStatusChanged(bool online) {
  if (Controller) ShowName();
  if (online) FetchPlace();
}

bool DecorationManager::IsNextDecorationAtlasReady() { return IsReady(Theme(DecorationData::I->DecoIndex() + 1)); }
void DecorationManager::CheckNextDecoDLCAtlas() {
  if (DecorationData::I->HasNextDeco()) IsNextDecorationAtlasReady();
}

// ---- Building

void DecorationManager::OnUpgradeItem(DecorationItemUI* item) {
  StartRoutine(CRBlock());
  IgnoreTopBar();
  Tweens::DelayedCall(RISEN, Do(item, [item] {
    if (IsDecoEditMode) StarFlyPopup::Show(item->object->Position(), {.valStarFly = 1});
    else TopPanelMain::OnUpdateStar(GameData::I->GetStar());
  }));
  CheckComplete();
}

// Can a finished town be celebrated now? It leads to the next one, whose pictures must be
// here first. The last town only gives its reward.
static bool CanGoOn() {
  const DecorationData* data = DecorationData::I;
  const bool isFinished = data->IsComplete() && !data->saveData.levelItems.empty();
  const bool isAnythingToCome = data->HasNextDeco() || data->IsCompletionDue();
  return isFinished && isAnythingToCome && DecorationManager::IsNextDecorationAtlasReady();
}

void DecorationManager::CheckComplete() {
  if (!isLockBack && CanGoOn()) ShowComplete();
}

Routine DecorationManager::CRBlock() {
  constexpr float SECONDS_OF_BUILDING = 0.8f;
  blockUI->SetActive(true);
  co_await Seconds(SECONDS_OF_BUILDING);
  blockUI->SetActive(false);
}

// Covers the buttons at the top of the screen while something is built, explained or
// celebrated, so that the player stays here.
void DecorationManager::IgnoreTopBar() {
  ignoringTopBar.Stop();
  ignoringTopBar = StartRoutine(CRIgnoreTopBar());
}
Routine DecorationManager::CRIgnoreTopBar() {
  topBarCover = MainMenu::I->topPanel->ignoreClickTopBar;
  topBarCover->SetActive(true);
  co_await Seconds(1);
  co_await Until([this] { return !isLockBack && !BaseMenu::IsShow(DecorationTutorialPopup::identifier); });
  topBarCover->SetActive(false);
}

void DecorationManager::ShowComplete() {
  StartRoutine(CRShowComplete());
  IgnoreTopBar();
}

Routine DecorationManager::CRShowComplete() {
  constexpr float SECONDS_UNTIL_POPUP = 1.5f;  // so that the player sees the last step built
  isLockBack = true;
  co_await Seconds(SECONDS_UNTIL_POPUP);
  co_await Until([] { return !FlyPopup::IsAnyShown(); });  // The star of the last step is still flying to its counter.
  isLockBack = false;
  if (IsDecoEditMode) ShowMapCompleted();
}

void DecorationManager::ShowMapCompleted() {
  DecorationTutorialPopup::HideTutorialPopup();
  buttonQuit->SetActive(false);  // The popup leads home when it closes.
  MapCompletedPopup::Show(Do(this, [this] { GoToNextDeco(); }));
}

// Shows the finished town once more, and returns to the home screen, from which the player can go to the next town.
void DecorationManager::GoToNextDeco() {
  if (!DecorationData::I->NextDeco()) return SetNormalMode();
  SaveGameManager::I->SaveAsync();
  if (!IsDecoEditMode) return EventNextDeco();
  isLockBack = true;
  blockUI->SetActive(true);
  IgnoreTopBar();
  constexpr float LAST_LOOK_SCALE = 1.2f, LAST_LOOK_SECONDS = 1;
  Tweens::Scale(Controller->object, LAST_LOOK_SCALE, LAST_LOOK_SECONDS).OnComplete(Do(this, [this] {
    isLockBack = false;
    blockUI->SetActive(false);
    SetNormalMode();
    EventNextDeco();
  }));
}

// ---- At home

int DecorationManager::GetCanUpdateNumberOfCurrentTheme() {
  const DecorationData* data = DecorationData::I;
  const DecorationConfigItem& theme = Theme(data->DecoIndex());
  const bool hasPictures = theme.atlasName.empty() || DLCManager::I->CheckAtlasReady(theme.atlasName);
  if (data->HammerAmount() <= 0 || !hasPictures) return 0;
  return int(std::ranges::count_if(data->saveData.levelItems,
                                   [](const DecoLevelSave& item) { return item.level < DecorationData::FINISHED; }));
}
void DecorationManager::CheckShowNotify() {
  if (IconNotifyManager::I) IconNotifyManager::I->VerifyActiveIcon(IconNotifyType::DECORATION);
}

// The player finished the town earlier, but left before it was celebrated. This is a
// step of what the home screen shows by itself.
Routine DecorationManager::CRCompletedAtHome() {
  if (!CanGoOn()) co_return;
  co_await Home::CRWaitUntilFree();
  Home::TakeTouches();
  I->SetEditMode();
  I->ShowMapCompleted();
}

Routine DecorationManager::CRTutorialAtHome() {
  taughtAt = AreaMenuMain::I;
  Home::TakeTouches();
  Home::SetShown(DecorationTutorialPopup::ShowTutorialBuild());
  co_return;
}

// ---- BuildButton

// Begins to unpack the town's pictures when the finger touches the button, since the tap itself ends a moment later.
struct TownAhead : Component, IPointerDown {
  FIELDS(TownAhead)
  void OnPointerDown(PointerEvent&) override {
    const DecorationConfigItem& theme = Theme(DecorationData::I->DecoIndex());
    if (theme.atlasName.empty() || DLCManager::I->CheckAtlasReady(theme.atlasName)) FetchPictures(Layouts::Load(theme.path));
  }
};
FIELDS_OF(TownAhead)

void BuildButton::Awake() {
  baseButton->object->Add<TownAhead>();
  baseButton->AddListener(Do(this, [] {
    DecorationManager::I->SetEditMode();
    DecorationManager::I->CheckComplete();
  }));
  DecorationData::EventHammerChanged.Add(this, &BuildButton::UpdateText);
  DecorationManager::EventNextDeco.Add(this, &BuildButton::UpdateText);
  UpdateText();
}
void BuildButton::UpdateText() {
  textTown->SetTerm("Town_Name", {{"Number", std::to_string(DecorationData::I->DecoIndex() + 1)}});
  int amount = DecorationData::I->GetAmountItemsCanUpgrade();
  textAmount->SetText(std::to_string(amount));
  textAmount->object->Parent()->SetActive(amount > 0);
}

// ---- DecorationTrigger

void DecorationTrigger::Awake() {
  DecorationManager::EventDecoModeChanged.Add(this, &DecorationTrigger::OnModeChanged);
  OnModeChanged(!DecorationManager::IsDecoEditMode);
}
void DecorationTrigger::OnModeChanged(bool isNormal) {
  bool isOn = isNormal != isRevert;
  if (isDisableObject) object->SetActive(isOn);
  if (disableComponent) disableComponent->SetEnabled(isOn);
}

// ---- DecorationNotifyItem

void DecorationNotifyItem::Callback_UpdateUIIconNotify(bool isActive) {
  int amount = isActive ? DecorationManager::GetCanUpdateNumberOfCurrentTheme() : 0;
  IconNotifyItem::Callback_UpdateUIIconNotify(amount > 0);
  if (canDecorationAmountText) canDecorationAmountText->SetText(std::to_string(amount));
}
