// CanvasManager.h: keeps the stack of open menus. It stands on the object of the game's canvas. Most code opens menus by
// BaseMenu instead, which adds sounds, animations and the dim background.
//
//   CanvasManager::Push("Popup/ShopPopup", {"coins"});      // opens the layout UI/Popup/ShopPopup
//   CanvasManager::Pop("Popup/ShopPopup");
//
// Each menu belongs to one of four layers (eUILayer). Closed menus are kept, and used again. A menu that opens on the layer
// Menu first closes all popups. If a layout changes while the game runs, its open menus are made anew.
#pragma once
#include "engine/core/Event.h"
#include "framework/core/Singleton.h"
#include "framework/menus/BaseUIMenu.h"
#include "framework/menus/MenuKeys.h"

class Camera;
class Canvas;
class Sprite;

class CanvasManager : public SingletonMono<CanvasManager> {
  FIELDS(CanvasManager)
  Ref<Object> BGPopupTemplate;  // the template of the dim background: see BGPopup.h

  static inline constinit Event<BaseUIMenu*> EventOnMenuPushed;
  static inline constinit Event<BaseUIMenu*> EventOnMenuPopped;
  // A menu with `TrackMenu` closes. Its MenuActiveTime tells how long it was open.
  static inline constinit Event<const BaseUIMenu&> OnTimedMenuCloses;

  // ---- Set-up
  // `dataPath`: where the layouts lie. Opens the default menu, and returns it; null if there is none.
  static BaseUIMenu* Init(const std::string& dataPath, const std::string& defaultMenuIdentifier = "",
                          bool onlyShowTopPopup = false);
  static Task<Ref<BaseUIMenu>> InitAsync(std::string dataPath, std::string defaultMenuIdentifier);
  static void SetRenderCamera(Camera* camera);

  // ---- Opening. These functions throw if there is no such layout
  static BaseUIMenu* Push(const std::string& identifier, const MenuParams& initParams = {});
  static Task<Ref<BaseUIMenu>> PushAsync(std::string identifier, MenuParams initParams);
  // Loads the menu, so that it can open at once later. Returns it, or null if it waits already. One that is open doesn't count.
  static BaseUIMenu* TryCacheUI(const std::string& identifier);
  static Task<Ref<BaseUIMenu>> TryCacheUIAsync(std::string identifier, bool deactive);
  static Task<Ref<BaseUIMenu>> TryCacheUIAsync(std::string identifier) { return TryCacheUIAsync(std::move(identifier), true); }
  // Opens a menu that was loaded by TryCacheUI; throws if it wasn't. Returns null if the menu has destroyed itself at once.
  static BaseUIMenu* PushNoneCache(const std::string& identifier, const MenuParams& initParams = {});
  // Set while menus open only to be loaded: their pictures aren't fetched yet.
  static inline bool isPreparing = false;
  // Takes over a menu that was made elsewhere.
  static void AddUIToCache(BaseUIMenu* menu);

  // ---- Closing. The first two return false if the menu wasn't open
  static bool PopSelf(BaseUIMenu* menu, bool destroy = false);
  static bool Pop(const std::string& identifier);
  static void PopTop(eUILayer layer);
  static void PopAllLayer(eUILayer layer);
  // The top popup begins to hide. Only matters if `onlyShowTopPopup` was set: see OnlyTopPopup.h.
  static void StartHidePopup();
  static void RemoveFromCache(const std::string& identifier);
  static void DestroyAllUICanDestroy();
  // Closes all menus and popups, and forgets all closed ones, so that each is made anew from its layout. Menus on the layer
  // AlwaysOnTop stay open.
  static void ForgetMenus();

  // ---- Queries
  // The menu, open or closed. Null if it was never loaded.
  static BaseUIMenu* GetMenu(const std::string& identifier);
  // The menu if it is open, also while it is closing; else null.
  static BaseUIMenu* IsSpecificUIShown(const std::string& identifier);
  static bool IsPopupShown();
  // The top menu of the highest layer that has one. `topLayer`: layers above this one don't count.
  static BaseUIMenu* GetCurrentMenu(eUILayer topLayer = eUILayer::AlwaysOnTop);
  static BaseUIMenu* GetCurrentMenuByLayer(eUILayer layer);
  static int GetUIStackCount(eUILayer layer);
  static std::vector<BaseUIMenu*> GetAllOpenedUI();  // from the lowest to the highest

  // ---- The canvas
  static Canvas* UICanvas();
  static Object* UIRectTrans();  // the part of the screen that menus may use
  static Object* AdsRectTrans();  // the strip for the banner
  static float ScreenScale();  // the height of the canvas, divided by 1080
  static void DisableTouch();
  static void EnableTouch();

  // ---- A strip for a banner, in units of the canvas; for all menus or for one layer
  static void SetAdsBannerSize(bool top, int height);
  static void SetAdsBannerSize(bool top, int height, eUILayer layer);
  static void SetAdsBannerSizeByRatio(bool top, float ratioByWidth);
  static void SetBannerBackgroundColor(Color color);
  static void SetBannerBackgroundSprite(const Res<Sprite>& sprite);

  // ---- Above everything
  // "Loading..." covers the screen, and takes all touches and keys.
  static void ShowSystemLoadingPopup(bool show);
  static bool IsSystemLoadingScreenShowing();
  // Plain dialogs, for messages that must appear even if the game's own popups can't.
  static void OpenSystemPopupInfo(const std::string& title, const std::string& message, const std::string& ok,
                                  Action<> callback = {});
  static void OpenSystemPopupConfirm(const std::string& title, const std::string& message, const std::string& yes,
                                     const std::string& no, Action<bool> callback = {});

  void Awake() override;
  void Update() override;
  void OnApplicationFocus(bool now) override { keys.SetFocused(now); }

 private:
  void OnLayoutChanged(std::string name);
  void Reopen(BaseUIMenu* old);

  MenuKeys keys;
};
