// LoadingMenu.h: the loading screen. It covers the game while it starts, or while all menus are made anew. Behind it the game opens
// and closes the menus that the player will need first, so that they are there at once later. It closes by itself.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class CanvasGroup;
class Image;

class LoadingMenu : public BaseUIMenu {
  FIELDS(LoadingMenu)
  static constexpr const char* identifier = "Loading";
  // What comes after the loading screen. It prepares the same menus for both.
  enum class eLoadingType : int { Invalid = -1, FirstLoad, MainMenu, NUM };

  static bool IsShowing() { return isShowing; }

  Ref<Object> ImgProgressBar;  // grows in width
  static constexpr float maxSizeX = 577;
  Ref<Image> dark;  // Darkens the loading screen before it closes, because the next screen begins behind a curtain.
  // The identifiers of the menus that must open within a frame when they are first needed
  std::vector<std::string> menusToPrepare;

  struct Loading {
    eLoadingType type = eLoadingType::MainMenu;
    Action<> onStarted = {}, onCompleted = {};  // run when the bar appears, and when it is full
  };
  static void Show(const Loading& loading);
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void OnDisable() override;

 private:
  Task<> Load();
  Task<> GrowBar();
  Task<> Darken();
  // Nobody sees the other menus meanwhile, so they aren't drawn.
  void CoverOthers();
  void UncoverOthers();
  Task<> PrepareMenus();
  Task<> PreloadMainMenu();
  // Opens a menu to load it. Null if that has failed.
  Task<Ref<BaseUIMenu>> Open(std::string identifier);
  Task<> FetchFirstPictures();

  // Its end says that the loading screen has gone, however that comes.
  struct Showing {
    Showing() { isShowing = true; }
    ~Showing() { isShowing = false; }
  };
  static inline bool isShowing = false;
  std::vector<Ref<CanvasGroup>> covered;  // the layers of menus below this one
  Action<> onStartLoading, onLoadingCompleted;
  eLoadingType currentLoadingType = eLoadingType::Invalid;
  float currentLoadingRatio = 0;  // how far the bar is filled, from 0 to 1
  float limitLoadingRatio = 1;  // The bar waits here until the next part has been loaded.
  float loadingSpeed = 0;  // how much the bar grows in a second
};
