// LoadingMenu.cpp: what is loaded and prepared behind the loading screen, and in which order.
#include "menus/popups/LoadingMenu.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "engine/layouts/Layouts.h"
#include "engine/pictures/Pages.h"
#include "engine/pictures/Sprite.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/SystemLoadingPopup.h"
#include "framework/sound/SoundController.h"
#include "menus/main/MainMenu.h"
#include "sales/GameAds.h"
#include "services/server/InternetChecker.h"

FIELDS_OF(LoadingMenu, ImgProgressBar, menusToPrepare, dark)

static constexpr int FRAMES_TO_DRAW = 3;  // After so many frames a menu has drawn itself.

void LoadingMenu::Show(const Loading& loading) {
  BaseMenu::Show(identifier, {loading.type, loading.onStarted, loading.onCompleted}, {.isPlaySound = false});
}

void LoadingMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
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

void LoadingMenu::OnDisable() { UncoverOthers(); }

void LoadingMenu::Update() {
  constexpr float LONGEST_STEP_SECONDS = 1 / 30.0f;  // The frame in which a menu is made may be long. The bar must not jump then.
  const float seconds = std::min(Clock::RealDeltaTime(), LONGEST_STEP_SECONDS);
  currentLoadingRatio = std::clamp(currentLoadingRatio + loadingSpeed * seconds, 0.0f, limitLoadingRatio);
  ImgProgressBar->SetSize({currentLoadingRatio * maxSizeX, ImgProgressBar->Size().y});
}

Task<> LoadingMenu::Load() {
  constexpr float SLOW = 0.3f;  // speed of the bar
  constexpr float AT_START = 0.3f, PREPARED = 0.9f;  // how far it may grow meanwhile
  std::optional<Showing> showing{std::in_place};
  loadingSpeed = SLOW;
  ImgProgressBar->SetSize({0, ImgProgressBar->Size().y});
  limitLoadingRatio = AT_START;
  for (int i = 0; i < FRAMES_TO_DRAW; i++) co_await NextFrame();
  Guarded("the start of loading", onStartLoading);
  co_await NextFrame();
  if (currentLoadingType != eLoadingType::Invalid) {
    limitLoadingRatio = PREPARED;
    co_await PrepareMenus();
  }
  co_await GrowBar();
  Guarded("the end of loading", onLoadingCompleted);
  co_await Darken();
  BaseMenu::Hide(identifier, {.isPlaySound = false});
  co_await NextFrame();
  if (GameAds::CanShowAdsBanner() && InternetChecker::internetStatus()) AdsManager::I->ShowBanner();
  showing.reset();
  FetchFirstPictures();
}

Task<> LoadingMenu::GrowBar() {
  constexpr float FAST = 0.96f;
  limitLoadingRatio = 1;
  loadingSpeed = FAST;
  co_await Until([this] { return currentLoadingRatio >= 1; });
}

// Waits for the pictures of the next screen, then darkens the loading screen.
Task<> LoadingMenu::Darken() {
  constexpr int MOST_FRAMES_FOR_PICTURES = 60;  // Pictures that come later appear as soon as they are drawn.
  constexpr float DARKENING_SECONDS = 0.2f;
  for (int i = 0; i < FRAMES_TO_DRAW || (i < MOST_FRAMES_FOR_PICTURES && Pages::Fetching()); i++) co_await NextFrame();
  Tweens::Fade(dark, 1, DARKENING_SECONDS).SetRealTime();
  co_await RealSeconds(DARKENING_SECONDS);
  UncoverOthers();
  co_await NextFrame();
}

// ---- Menus that the player will need first

namespace {
// While menus open only to be loaded, nobody hears them, and their pictures aren't fetched yet.
struct Preparing {
  Preparing() { Set(true); }
  ~Preparing() { Set(false); }
  static void Set(bool isPreparing) {
    CanvasManager::isPreparing = isPreparing;
    if (SoundController::I) SoundController::I->muteEffects = isPreparing;
  }
};
}  // namespace

// Opens all menus that the player will need first. Each is closed again, except the tutorial, which may come next.
Task<> LoadingMenu::PrepareMenus() {
  const Preparing preparing;
  co_await PreloadMainMenu();
  for (const std::string& menuIdentifier : std::vector(menusToPrepare)) {
    Ref<BaseUIMenu> menu = co_await Open(menuIdentifier);
    if (menu) menu->Pop();
    co_await NextFrame();
  }
  if (!BaseMenu::IsShow("InGameTutorial")) co_await Open("InGameTutorial");
  co_await NextFrame();
  Guarded("the preparation of the waiting sign", [] {
    Object* waiting = Instantiate(Layouts::Load("UI/AdsLoading"), CanvasManager::UICanvas()->object);
    waiting->SetActive(false);
    SystemLoadingPopup::Replace(waiting);
  });
  co_await NextFrame();
}

// A menu that can't be prepared is loaded when it is needed.
Task<Ref<BaseUIMenu>> LoadingMenu::Open(std::string menuIdentifier) {
  MenuParams none;
  try {
    Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(menuIdentifier, none);
    co_return menu;
  } catch (const std::exception& error) {
    Log::Error(menuIdentifier + " could not be prepared: " + error.what());
  }
  co_return nullptr;
}

Task<> LoadingMenu::PreloadMainMenu() {
  constexpr double SECONDS_TO_WAKE = 0.1;
  Ref<BaseUIMenu> menu = co_await Open(MainMenu::identifier);
  if (!menu) co_return;
  co_await RealSeconds(SECONDS_TO_WAKE);
  try {
    co_await dynamic_cast<MainMenu&>(*menu).Preload();
  } catch (const std::exception& error) {
    Log::Error(std::string("the home could not be prepared: ") + error.what());
  }
  co_await NextFrame();
  menu->Pop();
  co_await NextFrame();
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
