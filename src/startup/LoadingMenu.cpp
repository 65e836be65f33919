/*
 * Shows a progress bar while menus are prepared, and tells its caller when loading starts and
 * ends. Init keeps the two callbacks and starts Load, a coroutine that runs over many frames. Load
 * and Update share a limit and a speed: Load raises the limit in stages, to 0.3, 0.9 and 1, and
 * Update moves the bar towards it. So the bar glides although the work comes in jumps.
 */
#include "startup/LoadingMenu.h"

#include "engine/core/Log.h"
#include "engine/data/Layouts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/sound/SoundController.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MainMenu.h"
#include "online/transport/InternetChecker.h"
#include "shop/GameAds.h"

FIELDS_OF(LoadingMenu, ImgProgressBar, menusToPrepare)

static constexpr int FRAMES = 3;  // in which a menu has drawn itself

void LoadingMenu::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  isShowing = true;
  currentLoadingRatio = limitLoadingRatio = 0;
  currentLoadingType = initParams.Get(0, eLoadingType::Invalid);
  onStartLoading = initParams.Get<Action<>>(1);
  onLoadingCompleted = initParams.Get<Action<>>(2);
  Load();
}

void LoadingMenu::Update() {
  // At 0.005 an update, the way from 0.3 to 0.9 takes about 120 updates. The clamp lands exactly
  // on the limit, which Load's wait for 1 relies on.
  currentLoadingRatio = std::clamp(currentLoadingRatio + loadingSpeed, 0.0f, limitLoadingRatio);
  ImgProgressBar->SetSize({currentLoadingRatio * maxSizeX, ImgProgressBar->Size().y});
}

Task<> LoadingMenu::Load() {
  loadingSpeed = 0.005f;
  ImgProgressBar->SetSize({0, ImgProgressBar->Size().y});
  limitLoadingRatio = 0.3f;
  for (int i = 0; i < FRAMES; i++) co_await NextFrame();
  Guarded("the start of loading", onStartLoading);
  co_await NextFrame();

  if (currentLoadingType == eLoadingType::FirstLoad || currentLoadingType == eLoadingType::MainMenu) {
    limitLoadingRatio = 0.9f;
    // Whatever could not be prepared is loaded when it is needed.
    try {
      co_await PreloadMainMenu();
    } catch (const std::exception& error) {
      Log::Error(std::string("a menu could not be prepared: ") + error.what());
    }
    // Stands after the catch, so that a failed preparation doesn't leave the effects muted.
    SoundController::I->muteEffects = false;
  }
  limitLoadingRatio = 1;
  loadingSpeed = 0.016f;
  co_await Until([this] { return currentLoadingRatio >= 1; });
  // Runs while this screen is still up; the frames after it let the next menu draw itself before
  // it is revealed.
  Guarded("the end of loading", onLoadingCompleted);
  for (int i = 0; i < FRAMES; i++) co_await NextFrame();

  BaseMenu::Hide(identifier);
  co_await NextFrame();
  if (GameAds::CanShowAdsBanner(true, true) && InternetChecker::internetStatus) AdsManager::I->ShowBanner();
  isShowing = false;
}

Task<> LoadingMenu::PreloadMainMenu() {
  SoundController::I->muteEffects = true;
  MenuParams none;
  Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(MainMenu::identifier, none);
  co_await RealSeconds(0.1);
  co_await static_cast<MainMenu*>(menu.Get())->Preload();
  co_await NextFrame();
  for (Image* image : menu->object->GetAllInChildren<Image>(true))
    if (image->sprite) image->sprite->texture->Use();  // sends it to the graphics card
  menu->Pop();
  co_await NextFrame();

  // The copy keeps the loop valid if the list changes during the waits. Preload catches its own
  // errors, so one menu that fails doesn't stop the rest.
  for (const std::string& identifier : std::vector(menusToPrepare)) co_await Preload(identifier);
  co_await CanvasManager::PushAsync("InGameTutorial", none);
  co_await NextFrame();

  Object* waiting = Instantiate(Layouts::Load("UI/AdsLoading"), CanvasManager::UICanvas()->object);
  waiting->SetActive(false);
  CanvasManager::SetSystemLoadingPopup(waiting);
  co_await NextFrame();
}

Task<> LoadingMenu::Preload(std::string identifier) {
  MenuParams none;
  try {
    Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(identifier, none);
    menu->Pop();
  } catch (const std::exception& error) {
    Log::Error(identifier + " could not be prepared: " + error.what());
  }
  // Stands outside the handler, since C++ allows no co_await in a catch.
  co_await NextFrame();
}
