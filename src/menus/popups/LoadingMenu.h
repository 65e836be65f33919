// LoadingMenu.h: covers the game's first seconds. Meanwhile it opens unseen the menus that come first, so that they are
// there at once later on. It closes by itself.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class CanvasGroup;
class Image;

class LoadingMenu : public BaseUIMenu {
  FIELDS(LoadingMenu)
  static constexpr const char* identifier = "Loading";
  enum class eLoadingType : int { Invalid = -1, FirstLoad, MainMenu, NUM };

  static bool IsShowing() { return isShowing; }

  Ref<Object> ImgProgressBar;              // grows in width
  static constexpr float maxSizeX = 577;
  Ref<Image> dark;                         // comes before it goes: what follows begins behind a curtain
  std::vector<std::string> menusToPrepare;  // those that must open within a frame when they are first needed

  struct Loading {
    eLoadingType type = eLoadingType::MainMenu;
    Action<> onStarted = {}, onCompleted = {};  // the bar appears, and is full
  };
  static void Show(const Loading& loading);
  void Init(const MenuParams& initParams) override;
  void Update() override;
  void OnDisable() override;

 private:
  Task<> Load();
  void CoverOthers();
  void UncoverOthers();
  Task<> PreloadMainMenu();
  Task<> Preload(std::string identifier, bool closes = true);

  static inline bool isShowing = false;
  std::vector<Ref<CanvasGroup>> covered;  // the layers of menus below
  Action<> onStartLoading, onLoadingCompleted;
  eLoadingType currentLoadingType = eLoadingType::Invalid;
  float currentLoadingRatio = 0;
  float limitLoadingRatio = 1;   // the bar waits here
  float loadingSpeed = 0.005f;   // in a frame
};

// Curtain: beside the player of a screen's curtain, which opens when it can be seen.
class Curtain : public Component {
  FIELDS(Curtain)
  Ref<Object> hole;
  // Closes that of the open screen, then leads on to the next one. What is ordered last counts.
  //   Curtain::Close([] { Challenge().GoHome(); });
  static void Close(Action<> then);
  bool IsWide() const;  // enough for what comes in behind it
  void Start() override { OnRectChange(); }
  void Update() override;
  void OnRectChange() override;
  void OnDisable() override { next = {}; }

 private:
  Routine CRClose();
  Action<> next;
};
