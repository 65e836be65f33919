// MainMenu.cpp: leads from one area to another, and opens and closes the menu.
#include "menus/main/MainMenu.h"

#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/lists/ScrollView.h"
#include "engine/pictures/Pages.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/InputField.h"
#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/SimpleScrollSnap.h"
#include "level/session/LevelEvents.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/LoadingMenu.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "town/DecorationManager.h"

FIELDS_OF(MainMenu, PrefabAreaDict, ScrollArea, ScrollSnap, topPanel, bottomPanel, Optional(hammerBar), curtain)
METHODS_OF(MainMenu, CurrentArea)

MainMenu* MainMenu::Instance::Get() const { return dynamic_cast<MainMenu*>(BaseMenu::GetMenu(identifier)); }
MainMenu* MainMenu::Instance::operator->() const {
  MainMenu* menu = Get();
  if (!menu) throw MissingReference(PrettyTypeName<MainMenu>());
  return menu;
}

// The home area finds out by itself whether its map has to scroll, and whether stars have to fly.
void MainMenu::Return(bool, bool) {
  CanvasManager::Push(identifier);
  if (I) I->UpdateAvatarItem();
}
void MainMenu::UpdateAvatarItem() {
  if (AreaMenuMain::I) AreaMenuMain::I->UpdateAvatarUI();
}

bool MainMenu::IsHomeInFront() {
  auto* menu = dynamic_cast<MainMenu*>(CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu));
  return menu && menu->curAreaPos == eAreaMenu::Main;
}

// ---- Choosing an area

void MainMenu::ChooseAreaMenu(eAreaMenu area) {
  if (I) I->ScrollTo(area);
}
void MainMenu::ChooseAreaMenu(eAreaMenu area, bool forceUpdate, bool isAutoScroll) {
  if (forceUpdate) return JumpTo(area);
  if (isAutoScroll) OnGlideStarted(int(area));
  else ScrollTo(area);
}

void MainMenu::SetCurrent(eAreaMenu area) {
  const eAreaMenu before = curAreaPos;
  curAreaPos = area;
  TrackingOnShopShow(false);
  OnlineManager::I->ClearOnlineDataCache();  // On each visit the player sees what others have done meanwhile.
  OnChangeAreaMenu(before, area);
}

void MainMenu::ScrollTo(eAreaMenu area) {
  const eAreaMenu before = curAreaPos;
  if (area == before) return;
  SetCurrent(area);
  ScrollSnap->ScrollTo(int(area), true);
  // On the way to an area farther off, its neighbour comes into view first. OnMoved shows the others as they come.
  const eAreaMenu firstInView = eAreaMenu(before < area ? int(before) + 1 : int(before) - 1);
  areas.Show(firstInView)->UpdateUI(false);
  if (firstInView == area) return;
  areas.Make(area);
  Area(area)->UpdateUI(false);
}

void MainMenu::JumpTo(eAreaMenu area) {
  curAreaPos = area;
  TrackingOnShopShow(false);
  ScrollSnap->ScrollTo(int(area), false);
  areas.Show(area)->UpdateUI(true);
}

// ---- Following the pages

// The player has let go of the pages, and they glide to this area.
void MainMenu::OnGlideStarted(int index) {
  const auto area = eAreaMenu(index);
  if (area == curAreaPos) return;
  SetCurrent(area);
  areas.Show(area)->UpdateUI(false);
}

void MainMenu::OnMoved(float, float dragIndex) {
  const bool isBetweenAreas = dragIndex != std::floor(dragIndex);
  if (isBetweenAreas) areas.ShowAround(dragIndex);
}

void MainMenu::OnSettled(int index, bool) {
  const auto area = eAreaMenu(index);
  BGPopup::isHoldBG = false;
  // The player may have caught the moving pages with a finger, so they may settle at another area than the one that was
  // chosen.
  if (preloadFinished) OnGlideStarted(index);
  areas.Unlock();
  if (!preloadFinished) return;
  areas.ShowOnly(area);
  if (area == eAreaMenu::Ranking) OnlineManager::I->SetIsShowNotifyRanking(false);  // The player has seen the news.
  Area(area)->ShowParticle();
  if (!ActiveInTree()) return;
  showMenuCoroutine.Stop();
  showMenuCoroutine = StartRoutine(CRShowAgain(area));
}

// The pages may have moved a last time in this frame, and hidden the area.
Routine MainMenu::CRShowAgain(eAreaMenu area) {
  co_await NextFrame();
  if (AreaMenuBase* menu = Area(area)) menu->OnShowUI();
}

// ---- Opening and closing

// An error in one area doesn't keep the others from being prepared.
Task<> MainMenu::Preload() {
  for (size_t i = 0; i < std::size(MainAreas::ALL); i++) {
    const eAreaMenu area = MainAreas::ALL[i];
    try {
      areas.Make(area);
      co_await Area(area)->Preload();
      JumpTo(area);
      if (area != eAreaMenu::Main) Area(area)->ForceHideCanvas();
    } catch (const std::exception& error) {
      Log::Error(NameOf(area) + " could not be prepared: " + error.what());
    }
    co_await NextFrame();
    co_await NextFrame();
  }
  preloadFinished = true;
  FetchPictures(object);
}

// Fetches the pictures of all areas, one area after another, while the player looks at the home.
Routine MainMenu::CRFetchOtherAreas() {
  for (eAreaMenu area : MainAreas::ALL) {
    constexpr double SECONDS_BETWEEN_AREAS = 0.2;
    co_await RealSeconds(SECONDS_BETWEEN_AREAS);
    co_await Until([] { return !LoadingMenu::IsShowing() && !Pages::Fetching(); });
    if (AreaMenuBase* menu = Area(area)) FetchPictures(menu->object);
  }
}

void MainMenu::Init(const MenuParams&) {
  if (!preloadFinished) return;
  StartRoutine(CRFetchOtherAreas());
  JumpTo(eAreaMenu::Main);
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
  if (curAreaPos != eAreaMenu::Main) return ScrollTo(eAreaMenu::Main);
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
  areas.SetPages({PrefabAreaDict, ScrollArea->content, ScrollSnap});
  LevelEvents::OnEndLevel.Remove(&FetchHome);
  LevelEvents::OnEndLevel.Add(&FetchHome);
  // Only this menu's own pages count. Popups above it may have pages, too.
  ScrollSnap->onBeginDrag.Add(this, &MainMenu::LockAllArea);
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
