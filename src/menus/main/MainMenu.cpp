// MainMenu.cpp: makes the areas, shows those in view as the pages move, and opens and closes the menu.
#include "menus/main/MainMenu.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/render/Pages.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BGPopup.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "gameplay/session/LevelEvents.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/LoadingMenu.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "town/DecorationManager.h"

FIELDS_OF(MainMenu, PrefabAreaDict, ScrollArea, ScrollSnap, topPanel, bottomPanel, Optional(hammerBar), curtain)
METHODS_OF(MainMenu, CurrentArea)

static constexpr eAreaMenu AREAS[] = {eAreaMenu::Subscription_Shop, eAreaMenu::Collection, eAreaMenu::Main, eAreaMenu::Team,
                                      eAreaMenu::Ranking};

MainMenu* MainMenu::Instance::Get() const { return dynamic_cast<MainMenu*>(BaseMenu::GetMenu(identifier)); }
MainMenu* MainMenu::Instance::operator->() const {
  MainMenu* menu = Get();
  if (!menu) throw MissingReference(PrettyTypeName<MainMenu>());
  return menu;
}

void MainMenu::Return(bool isScroll, bool hasStarAnim) {
  MenuParams parameters;
  if (isScroll || hasStarAnim) parameters = {GameData::I->GetLevelView(), isScroll, hasStarAnim};
  auto* menu = dynamic_cast<MainMenu*>(CanvasManager::Push(identifier, parameters));
  if (menu) menu->UpdateAvatarItem();
}

bool MainMenu::IsHomeInFront() {
  auto* menu = dynamic_cast<MainMenu*>(CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu));
  return menu && menu->curAreaPos == eAreaMenu::Main;
}

// ---- Choosing an area

void MainMenu::ChooseAreaMenu(eAreaMenu area) {
  if (I) I->ChooseAreaMenu(area, false, false);
}

void MainMenu::ChooseAreaMenu(eAreaMenu area, bool forceUpdate, bool isAutoScroll) {
  if (!forceUpdate && area == curAreaPos) return;
  const eAreaMenu before = curAreaPos;
  curAreaPos = area;
  TrackingOnShopShow(false);
  if (!forceUpdate) {
    OnlineManager::I->ClearOnlineDataCache();  // On each visit the player sees what others have done meanwhile.
    OnChangeAreaMenu(before, area);
  }
  if (!isAutoScroll) ScrollSnap->ScrollTo(int(area), !forceUpdate);

  // On the way to an area farther off, its neighbour comes into view first. OnMoved shows the others as they come.
  const bool isThereAtOnce = forceUpdate || isAutoScroll;
  const eAreaMenu neighbour = eAreaMenu(before < area ? int(before) + 1 : int(before) - 1);
  const eAreaMenu firstInView = isThereAtOnce ? area : neighbour;
  Show(firstInView);
  Area(firstInView)->UpdateUI(forceUpdate);
  if (firstInView == area) return;
  InitArea(area);
  Area(area)->UpdateUI(forceUpdate);
}

AreaMenuBase* MainMenu::Area(eAreaMenu area) const { return areaMenuDict.Get(area); }

bool MainMenu::InitArea(eAreaMenu area) {
  if (Area(area)) return false;
  AreaMenuBase* made = Instantiate(PrefabAreaDict.Get(area).Get(), ScrollArea->content)->Get<AreaMenuBase>();
  areaMenuDict.Set(area, made);
  ScrollSnap->SetContentIndex(made->object, int(area));
  return true;
}

void MainMenu::Show(eAreaMenu area) {
  InitArea(area);
  Area(area)->OnShowUI();
}

void MainMenu::UpdateSubmenuVisibility(int index) {
  Show(eAreaMenu(index));
  for (auto& [area, menu] : areaMenuDict)
    if (int(area) != index) menu->OnHideUI();
}

void MainMenu::LockAllArea() {
  for (auto& [area, menu] : areaMenuDict) menu->LockArea();
}
void MainMenu::UnlockAllArea() {
  for (auto& [area, menu] : areaMenuDict) menu->UnlockArea();
}

void MainMenu::UpdateAvatarItem() {
  if (AreaMenuMain::I) AreaMenuMain::I->UpdateAvatarUI();
}

// ---- Following the pages

void MainMenu::OnBeginDrag() { LockAllArea(); }

void MainMenu::OnGlideStarted(int index) { ChooseAreaMenu(eAreaMenu(index), false, true); }

// Only the two areas in view are drawn. Their neighbours are ready, and those farther off are hidden.
void MainMenu::OnMoved(float, float dragIndex) {
  const int left = int(std::floor(dragIndex)), right = int(std::ceil(dragIndex));
  const bool isBetweenAreas = left != right;
  if (!isBetweenAreas) return;
  for (eAreaMenu area : AREAS) {
    const int index = int(area);
    const bool isFarOff = index < left - 1 || index > right + 1;
    if (isFarOff) {
      if (AreaMenuBase* menu = Area(area)) menu->OnHideUI();
      continue;
    }
    InitArea(area);
    AreaMenuBase* menu = Area(area);
    const bool isInView = index == left || index == right;
    if (isInView || !menu->IsShowing()) {
      menu->OnShowUI();
      menu->ForceShowGlow();
    }
    if (!isInView) menu->ForceHideCanvas();
  }
}

void MainMenu::OnSettled(int index, bool) {
  BGPopup::isHoldBG = false;
  // The player may have caught the moving pages with a finger, so they may settle at another area than the one that was
  // chosen.
  if (preloadFinished) ChooseAreaMenu(eAreaMenu(index), false, true);
  UnlockAllArea();
  if (!preloadFinished) return;
  UpdateSubmenuVisibility(index);
  // The player has seen the news.
  if (eAreaMenu(index) == eAreaMenu::Ranking) OnlineManager::I->SetIsShowNotifyRanking(false);
  Area(eAreaMenu(index))->ShowParticle();
  if (!ActiveInTree()) return;
  showMenuCoroutine.Stop();
  showMenuCoroutine = StartRoutine(CRShowAgain(eAreaMenu(index)));
}

Routine MainMenu::CRShowAgain(eAreaMenu area) {
  co_await NextFrame();
  if (AreaMenuBase* menu = Area(area)) menu->OnShowUI();
}

// ---- Opening and closing

// An error in one area doesn't keep the others from being prepared.
Task<> MainMenu::Preload() {
  for (size_t i = 0; i < std::size(AREAS); i++) {
    try {
      InitArea(AREAS[i]);
      co_await Area(AREAS[i])->Preload();
      ChooseAreaMenu(AREAS[i], true, false);
      if (AREAS[i] != eAreaMenu::Main) Area(AREAS[i])->ForceHideCanvas();
    } catch (const std::exception& error) {
      Log::Error(NameOf(AREAS[i]) + " could not be prepared: " + error.what());
    }
    co_await NextFrame();
    co_await NextFrame();
  }
  preloadFinished = true;
  FetchPictures(object);
}

// Fetches the pictures of all areas, one area after another, while the player looks at the home.
Routine MainMenu::CRFetchOtherAreas() {
  for (eAreaMenu area : AREAS) {
    constexpr double SECONDS_BETWEEN_AREAS = 0.2;
    co_await RealSeconds(SECONDS_BETWEEN_AREAS);
    co_await Until([] { return !LoadingMenu::IsShowing() && !Pages::Fetching(); });
    if (AreaMenuBase* menu = Area(area)) FetchPictures(menu->object);
  }
}

void MainMenu::Init(const MenuParams&) {
  if (!preloadFinished) return;
  StartRoutine(CRFetchOtherAreas());
  ChooseAreaMenu(eAreaMenu::Main, true, false);
  bottomPanel->ForceUpdateButtonTabs(eAreaMenu::Main);
  SoundController::I->PlayMusicLoop(GameData::I->MaxLevelPlayed());
  if (OnlineManager::CanRequestAPI()) OnlineManager::I->UpdateEventRanking();
}

void MainMenu::Pop() {
  const bool wasBackgroundHeld = BGPopup::isHoldBG;
  BGPopup::isHoldBG = false;
  if (wasBackgroundHeld && BGPopup::I) BGPopup::I->Pop();
  CanvasManager::DestroyAllUICanDestroy();
  OnMainMenuHide();
  BaseUIMenu::Pop();
  screenTime.End(*this);
}

// The back key leads to the home's map: from another area, from the town, or from the view of all worlds.
void MainMenu::HandleSafeChoice() {
  const bool isTyping = InputField::Current();  // The text field takes the key and closes the keyboard.
  if (isTyping) return;
  if (curAreaPos != eAreaMenu::Main) return ChooseAreaMenu(eAreaMenu::Main);
  AreaMenuMain::I->islands->SetActive(false);
  DecorationManager::I->OnQuit();
}

void MainMenu::TrackingOnShopShow(bool isShopShow) {
  const bool isShopInFront = isShopShow || curAreaPos == eAreaMenu::Subscription_Shop;
  if (preloadFinished) screenTime.Begin(*this, isShopInFront ? GameTracking::SHOP_NAME : GameTracking::MAINMENU_NAME);
}

// A level has ended, and the player may soon go home: fetches the home's pictures, which weren't needed during the level.
static void FetchHome() {
  if (MainMenu::I) FetchPictures(MainMenu::I->object);
}

void MainMenu::Awake() {
  LevelEvents::OnEndLevel.Remove(&FetchHome);
  LevelEvents::OnEndLevel.Add(&FetchHome);
  // Only this menu's own pages count. Popups above it may have pages, too.
  ScrollSnap->onBeginDrag.Add(this, &MainMenu::OnBeginDrag);
  ScrollSnap->onIndexChanged.Add(this, &MainMenu::LockAllArea);
  ScrollSnap->onGlideStarted.Add(this, &MainMenu::OnGlideStarted);
  ScrollSnap->onReleasedWithoutScroll.Add(this, &MainMenu::UnlockAllArea);
  ScrollSnap->onMoved.Add(this, &MainMenu::OnMoved);
  ScrollSnap->onSettled.Add(this, &MainMenu::OnSettled);
}

void MainMenu::OnEnable() {
  Input::SetMultiTouch(false);
  Listen(ScreenTime::OnShopShow, &MainMenu::TrackingOnShopShow);
}
void MainMenu::OnDisable() { Input::SetMultiTouch(true); }
