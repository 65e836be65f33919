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
#include "menus/main/MainMenu.h"
#include "online/transport/InternetChecker.h"
#include "shop/sales/GameAds.h"

FIELDS_OF(LoadingMenu, ImgProgressBar, menusToPrepare, dark)
FIELDS_OF(Curtain, hole)

static constexpr int FRAMES = 3;  // in which a menu has drawn itself
static constexpr int MOST_FRAMES = 60;  // for pictures: what is missing then comes as it is drawn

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

// Nobody sees what lies below, so it isn't drawn until its pictures are there.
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
  loadingSpeed = 0.005f;
  ImgProgressBar->SetSize({0, ImgProgressBar->Size().y});
  limitLoadingRatio = 0.3f;
  for (int i = 0; i < FRAMES; i++) co_await NextFrame();
  Guarded("the start of loading", onStartLoading);
  co_await NextFrame();

  if (currentLoadingType == eLoadingType::FirstLoad || currentLoadingType == eLoadingType::MainMenu) {
    limitLoadingRatio = 0.9f;
    SoundController::I->muteEffects = CanvasManager::isPreparing = true;
    co_await PreloadMainMenu();
    for (const std::string& identifier : std::vector(menusToPrepare)) co_await Preload(identifier);
    if (!BaseMenu::IsShow("InGameTutorial")) co_await Preload("InGameTutorial", false);
    Guarded("the preparation of the waiting sign", [] {
      Object* waiting = Instantiate(Layouts::Load("UI/AdsLoading"), CanvasManager::UICanvas()->object);
      waiting->SetActive(false);
      CanvasManager::SetSystemLoadingPopup(waiting);
    });
    co_await NextFrame();
    SoundController::I->muteEffects = CanvasManager::isPreparing = false;
  }
  limitLoadingRatio = 1;
  loadingSpeed = 0.016f;
  co_await Until([this] { return currentLoadingRatio >= 1; });
  Guarded("the end of loading", onLoadingCompleted);
  for (int i = 0; i < FRAMES || (i < MOST_FRAMES && Pages::Fetching()); i++) co_await NextFrame();
  constexpr float DARKENING = 0.2f;
  Tweens::Fade(dark, 1, DARKENING).SetRealTime();
  co_await RealSeconds(DARKENING);
  UncoverOthers();
  co_await NextFrame();

  BaseMenu::Hide(identifier, {.isPlaySound = false});
  co_await NextFrame();
  if (GameAds::CanShowAdsBanner() && InternetChecker::internetStatus) AdsManager::I->ShowBanner();
  isShowing = false;

  // The first ones that the player may open.
  for (const std::string& identifier : std::vector(menusToPrepare)) {
    co_await Until([] { return !Pages::Fetching(); });
    if (BaseUIMenu* menu = CanvasManager::GetMenu(identifier)) FetchPictures(menu->object);
  }
  // Else the first level, or the search for a duel, would wait for them.
  for (const char* ofAnyLevel : {"Balls/Gloss", "Path/Bridge_Jungle", "Effects/Glow"})
    if (Res<Sprite> sprite = Resources::Load<Sprite>(ofAnyLevel)) Pages::Fetch(sprite->texture);
}

// What could not be prepared is loaded when it is needed.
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

Task<> LoadingMenu::Preload(std::string identifier, bool closes) {
  MenuParams none;
  try {
    Ref<BaseUIMenu> menu = co_await CanvasManager::PushAsync(identifier, none);
    if (closes) menu->Pop();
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
  bool isClosing = bool(curtain->next);
  curtain->next = std::move(then);
  if (!isClosing) curtain->StartRoutine(curtain->CRClose());
}

Routine Curtain::CRClose() {
  Get<ClipPlayer>()->Play("Close", true);
  co_await Until([this] { return !Get<ClipPlayer>()->IsPlaying(); });
  std::exchange(next, {})();
  co_await NextFrame();
  Get<ClipPlayer>()->Play("Open", true);  // he is still here
}

bool Curtain::IsWide() const {
  constexpr float TWO_THIRDS = 0.33f;
  const auto* player = Get<ClipPlayer>();
  return !player->IsPlaying("Open") || player->Time() >= TWO_THIRDS;
}

// In wide windows it opens wider.
void Curtain::OnRectChange() {
  constexpr float WIDEST = 2900;  // in its clip
  hole->SetLocalScale(std::max(1.0f, object->Size().Length() / WIDEST));
}

void Curtain::Update() {
  if (LoadingMenu::IsShowing()) Get<ClipPlayer>()->SetTime(0);
}
