// CanvasManager.h: the stack of open menus. Stands on the object of the game's canvas.
//
//   CanvasManager::Push("Popup/ShopPopup", {"coins"});      // the layout UI/Popup/ShopPopup
//   CanvasManager::Pop("Popup/ShopPopup");
//
// A menu belongs to one of four layers. Closed menus are kept and used again. Opening one on the layer Menu closes all
// popups first. Most code opens menus by BaseMenu, which adds sounds, animations and the dim background. When a layout
// changes while the game runs, open menus are made anew from it.
#pragma once
#include <array>

#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "framework/core/Singleton.h"
#include "framework/ui/BaseUIMenu.h"

class Camera;
class Canvas;
class Sprite;

class CanvasManager : public SingletonMono<CanvasManager> {
  FIELDS(CanvasManager)
  Ref<Object> BGPopupTemplate;  // what lies behind the popups; see BGPopup

  static inline constinit Event<BaseUIMenu*> EventOnMenuPushed;
  static inline constinit Event<BaseUIMenu*> EventOnMenuPopped;
  static inline constinit Event<const BaseUIMenu&> OnTimedMenuCloses;  // one with `TrackMenu`, which knows its MenuActiveTime

  // ---- Set-up. Gives the default menu, if there is one.
  static BaseUIMenu* Init(const std::string& dataPath, const std::string& defaultMenuIdentifier = "",
                          bool onlyShowTopPopup = false);
  static Task<Ref<BaseUIMenu>> InitAsync(std::string dataPath, std::string defaultMenuIdentifier);
  static void SetRenderCamera(Camera* camera);

  // ---- Opening. Throws when there is no such layout.
  static BaseUIMenu* Push(const std::string& identifier, const MenuParams& initParams = {});
  static Task<Ref<BaseUIMenu>> PushAsync(std::string identifier, MenuParams initParams);
  // Has an instance ready. Gives it when it was loaded just now, else none.
  static BaseUIMenu* TryCacheUI(const std::string& identifier);
  static Task<Ref<BaseUIMenu>> TryCacheUIAsync(std::string identifier, bool deactive);
  static Task<Ref<BaseUIMenu>> TryCacheUIAsync(std::string identifier) { return TryCacheUIAsync(std::move(identifier), true); }
  // Opens one that is ready.
  static BaseUIMenu* PushNoneCache(const std::string& identifier, const MenuParams& initParams = {});
  // While menus open only to be ready, their pictures can wait.
  static inline bool isPreparing = false;
  // Adopts an instance that was made elsewhere.
  static void AddUIToCache(BaseUIMenu* menu);

  // ---- Closing. False when it was not open.
  static bool PopSelf(BaseUIMenu* menu, bool destroy = false);
  static bool Pop(const std::string& identifier);
  static void PopTop(eUILayer layer);
  static void PopAllLayer(eUILayer layer);
  // A popup begins to hide: what lies below may show already.
  static void StartHidePopup();
  static void RemoveFromCache(const std::string& identifier);
  static void DestroyAllUICanDestroy();
  // Closes the screen and its popups, and makes every menu anew when it is needed next. What lies over them all stays open.
  static void ForgetMenus();

  // ---- Queries
  // The open one, else a closed one; none when it was never loaded.
  static BaseUIMenu* GetMenu(const std::string& identifier);
  static BaseUIMenu* IsSpecificUIShown(const std::string& identifier);
  static bool IsPopupShown();
  // The top menu of the highest layer, at or below this one, that has any.
  static BaseUIMenu* GetCurrentMenu(eUILayer topLayer = eUILayer::AlwaysOnTop);
  static BaseUIMenu* GetCurrentMenuByLayer(eUILayer layer);
  static int GetUIStackCount(eUILayer layer);
  static std::vector<BaseUIMenu*> GetAllOpenedUI();

  // ---- The canvas
  static Canvas* UICanvas();
  static Object* UIRectTrans();   // what is left of the screen for menus
  static Object* AdsRectTrans();  // the strip of the banner
  static float ScreenScale();     // height in units of the canvas, by 1080
  static void DisableTouch();
  static void EnableTouch();

  // ---- A strip for a banner, in units of the canvas; for all menus or for one layer
  static void SetAdsBannerSize(bool top, int height);
  static void SetAdsBannerSize(bool top, int height, eUILayer layer);
  static void SetAdsBannerSizeByRatio(bool top, float ratioByWidth);
  static void SetBannerBackgroundColor(Color color);
  static void SetBannerBackgroundSprite(const Res<Sprite>& sprite);

  // ---- Above everything: "Loading..." takes all touches and keys; plain dialogs of the system
  static void ShowSystemLoadingPopup(bool show);
  static bool IsSystemLoadingScreenShowing();
  // Shown in place of the plain one.
  static void SetSystemLoadingPopup(Object* overlay);
  static void OpenSystemPopupInfo(const std::string& title, const std::string& message, const std::string& ok,
                                  Action<> callback = {});
  static void OpenSystemPopupConfirm(const std::string& title, const std::string& message, const std::string& yes,
                                     const std::string& no, Action<bool> callback = {});

  void Awake() override;
  void Update() override;
  void OnApplicationFocus(bool now) override { focused = now; }

 private:
  void OnLayoutChanged(std::string name);
  void Reopen(BaseUIMenu* old);

  bool focused = true;
  double nextKeyTime = 0;  // one key at a time
};
