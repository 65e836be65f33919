// LoadingMenu.cpp: what is loaded and prepared behind the loading screen, in which order; and the curtain.
#include "menus/popups/LoadingMenu.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/render/Pages.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Graphic.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/SystemLoadingPopup.h"
#include "menus/main/MainMenu.h"
#include "online/transport/InternetChecker.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(LoadingMenu, ImgProgressBar, menusToPrepare, dark)
FIELDS_OF(Curtain, hole)

static constexpr int FRAMES_TO_DRAW = 3;  // After so many frames a menu has drawn itself.

void LoadingMenu::Show(const Loading& loading) {
  BaseMenu::Show(identifier, {loading.type, loading.onStarted, loading.onCompleted}, {.isPlaySound = false});
}

void LoadingMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  isShowing = true;
  dark->SetAlpha(0);
  CoverOthers();
  currentLoadingRatio = limitLoadingRatio = 0;
  currentLoadingType = initParams.Get(0, eLoadingType::Invalid);
  onStartLoading = initParams.Get<Action<>>(1);
  onLoadingCompleted = initParams.Get<Action<>>(2);
  Load();
}

void LoadingMenu::CoverOthers() {
  covered.clear();
  for (eUILayer layer : {eUILayer::Background, eUILayer::Menu, eUILayer::Popup})
    covered.push_back(CanvasManager::UIRectTrans()->Child(int(layer))->GetOrAdd<CanvasGroup>());
  for (const Ref<CanvasGroup>& group : covered) group->alpha = 0;
}
void LoadingMenu::UncoverOthers() {
  for (const Ref<CanvasGroup>& group : covered)
    if (group) group->alpha = 1;
}

void LoadingMenu::OnDisable() {
  UncoverOthers();
  CanvasManager::isPreparing = false;
}

void LoadingMenu::Update() {
  currentLoadingRatio = std::clamp(currentLoadingRatio + loadingSpeed, 0.0f, limitLoadingRatio);
  ImgProgressBar->SetSize({currentLoadingRatio * maxSizeX, ImgProgressBar->Size().y});
}

Task<> LoadingMenu::Load() {
  constexpr float SLOW = 0.005f, FAST = 0.016f;      // speeds of the bar
  constexpr float AT_START = 0.3f, PREPARED = 0.9f;  // how far it may grow meanwhile
  loadingSpeed = SLOW;
  ImgProgressBar->SetSize({0, ImgProgressBar->Size().y});
  limitLoadingRatio = AT_START;
  for (int i = 0; i < FRAMES_TO_DRAW; i++) co_await NextFrame();
  Guarded("the start of loading", onStartLoading);
  co_await NextFrame();

  if (currentLoadingType == eLoadingType::FirstLoad || currentLoadingType == eLoadingType::MainMenu) {
    limitLoadingRatio = PREPARED;
    co_await PrepareMenus();
  }
  limitLoadingRatio = 1;
  loadingSpeed = FAST;
  co_await Until([this] { return currentLoadingRatio >= 1; });
  Guarded("the end of loading", onLoadingCompleted);

  // Pictures that aren't there after so many frames appear as soon as they are drawn.
  constexpr int MOST_FRAMES_FOR_PICTURES = 60;
  for (int i = 0; i < FRAMES_TO_DRAW || (i < MOST_FRAMES_FOR_PICTURES && Pages::Fetching()); i++) co_await NextFrame();
  constexpr float DARKENING_SECONDS = 0.2f;
  Tweens::Fade(dark, 1, DARKENING_SECONDS).SetRealTime();
  co_await RealSeconds(DARKENING_SECONDS);
  UncoverOthers();
  co_await NextFrame();

  BaseMenu::Hide(identifier, {.isPlaySound = false});
  co_await NextFrame();
  if (GameAds::CanShowAdsBanner() && InternetChecker::internetStatus()) AdsManager::I->ShowBanner();
  isShowing = false;
  FetchFirstPictures();
}

// Opens all menus that the player will need first. Each is closed again, except the tutorial, which may come next.
Task<> LoadingMenu::PrepareMenus() {
  SoundController::I->muteEffects = CanvasManager::isPreparing = true;
  co_await PreloadMainMenu();
  for (const std::string& identifier : std::vector(menusToPrepare)) co_await Preload(identifier, eAfterwards::Close);
  if (!BaseMenu::IsShow("InGameTutorial")) co_await Preload("InGameTutorial", eAfterwards::StayOpen);
  Guarded("the preparation of the waiting sign", [] {
    Object* waiting = Instantiate(Layouts::Load("UI/AdsLoading"), CanvasManager::UICanvas()->object);
    waiting->SetActive(false);
    SystemLoadingPopup::Replace(waiting);
  });
  co_await NextFrame();
  SoundController::I->muteEffects = CanvasManager::isPreparing = false;
}

// While the player looks at the first screen: fetches the pictures of the menus that may open next, then those that any
// level needs.
Task<> LoadingMenu::FetchFirstPictures() {
  for (const std::string& menuIdentifier : std::vector(menusToPrepare)) {
    co_await Until([] { return !Pages::Fetching(); });
    if (BaseUIMenu* menu = CanvasManager::GetMenu(menuIdentifier)) FetchPictures(menu->object);
  }
  for (const char* ofAnyLevel : {"Balls/Gloss", "Path/Bridge_Jungle", "Effects/Glow"})
    if (Res<Sprite> sprite = Resources::Load<Sprite>(ofAnyLevel)) Pages::Fetch(sprite->texture);
}

// A menu that can't be prepared is loaded when it is needed.
Task<> LoadingMenu::PreloadMainMenu() {
  MenuParams none;
  try {
    Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(MainMenu::identifier, none);
    co_await RealSeconds(0.1);
    co_await static_cast<MainMenu*>(&*menu)->Preload();
    co_await NextFrame();
    menu->Pop();
  } catch (const std::exception& error) {
    Log::Error(std::string("the home could not be prepared: ") + error.what());
  }
  co_await NextFrame();
}

Task<> LoadingMenu::Preload(std::string identifier, eAfterwards afterwards) {
  MenuParams none;
  try {
    Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(identifier, none);
    if (afterwards == eAfterwards::Close) menu->Pop();
  } catch (const std::exception& error) {
    Log::Error(identifier + " could not be prepared: " + error.what());
  }
  co_await NextFrame();
}

// ---- Curtain

void Curtain::Close(Action<> then) {
  BaseUIMenu* screen = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  auto* curtain = screen ? screen->GetInChildren<Curtain>() : nullptr;
  if (!curtain) return then();
  const bool isClosing = bool(curtain->next);
  curtain->next = std::move(then);
  if (!isClosing) curtain->StartRoutine(curtain->CRClose());
}

Routine Curtain::CRClose() {
  Get<ClipPlayer>()->Play("Close", true);
  co_await Until([this] { return !Get<ClipPlayer>()->IsPlaying(); });
  const Action<> leadOn = next;
  next = {};  // Forgotten before it runs, since it may close the curtain again.
  leadOn();
  co_await NextFrame();
  Get<ClipPlayer>()->Play("Open", true);  // This screen is still open: the action hasn't led to another one.
}

bool Curtain::IsWide() const {
  constexpr float SECONDS_UNTIL_WIDE = 0.33f;  // two thirds of the clip
  const auto* player = Get<ClipPlayer>();
  return !player->IsPlaying("Open") || player->Time() >= SECONDS_UNTIL_WIDE;
}

// The clip opens the hole so far that screens of usual shapes are free. In larger ones the hole is larger from the beginning.
void Curtain::OnRectChange() {
  constexpr float SIZE_OF_OPEN_HOLE = 2900;
  hole->SetLocalScale(std::max(1.0f, object->Size().Length() / SIZE_OF_OPEN_HOLE));
}

// The curtain stays closed until the loading screen has gone.
void Curtain::Update() {
  if (LoadingMenu::IsShowing()) Get<ClipPlayer>()->SetTime(0);
}
