// BaseMenu.h: how the game shows and hides its menus: with their sounds, their animations and the dim background.
//
//   BaseMenu::Show("Popup/HintPopup", {}, {.isShowBlackUI = false});   // those that are opened with something have a Show
//   YesNoPopup::Show({.text = message, .onYes = Do(this, [=] { Buy(); })});   // of their own: see MenuParams.h
//   BaseMenu::Hide("Popup/HintPopup", {.onComplete = Do(this, [=] { Leave(); })});
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Animator;

// Animations of a popup that does not use the common ones. No clip: the one of the state's name.
struct AnimPopupInfo {
  std::string nameAnimShow, nameAnimHide;
  std::string nameClipShow, nameClipHide;
};

struct ShowOptions {
  std::optional<AnimPopupInfo> newAnimator;
  bool isShowBlackUI = true;           // without it there is no animation either
  bool isForcePlayAnimBlackUI = false; // the background fades in anew
  bool isDisableCurPopup = false;      // closes the top popup first
  bool isForceDisableBg = false;       // puts the background back in order first
  bool isUpdateSiblingBlackUI = true;  // the background goes directly below the popup
  bool isPlaySound = true;
};

struct HideOptions {
  std::optional<AnimPopupInfo> newAnimator;
  bool isDestroy = false;
  bool isForceHideBlackUI = false;
  bool isUpdateSiblingBlackUI = true;
  bool isPlaySound = true;
  Action<> callback = {};    // when the animation has ended, before the menu closes
  Action<> onComplete = {};  // when it has closed: lead on from here, since the same menu may open again
};

namespace BaseMenu {
constexpr const char* nameAnimShow = "Popup_Show";
constexpr const char* nameAnimHide = "Popup_Hide";
extern bool isInit;  // start-up has set up the menus

// None when it is open already.
BaseUIMenu* Show(const std::string& identifier, const MenuParams& initParams = {}, const ShowOptions& options = {});
// For menus that are not loaded yet: the game goes on meanwhile.
Task<Ref<BaseUIMenu>> ShowAsync(std::string identifier, MenuParams initParams, ShowOptions options);
Task<Ref<BaseUIMenu>> ShowAsync(std::string identifier, MenuParams initParams);
Task<Ref<BaseUIMenu>> ShowAsync(std::string identifier);
// Opens it and waits until it has closed. While one of this name is open, it waits its turn. False when it was swept away, as by a level
// that begins, before the player or anybody else has closed it by Hide.
//   co_await BaseMenu::ShowAndWait("Popup/RateUsPopup");
Task<bool> ShowAndWait(std::string identifier, MenuParams initParams, ShowOptions options);
Task<bool> ShowAndWait(std::string identifier, MenuParams initParams);
Task<bool> ShowAndWait(std::string identifier);
// For what only an answer may end: it opens as soon as it may, and again whenever it was swept away.
//   co_await BaseMenu::CRAsk("Popup/NotSavedPopup", &CanWarn);
Routine CRAsk(std::string identifier, bool (*mayAsk)());

// Closes it once, however often it is called; all callbacks run. Does nothing when it is not open.
void Hide(const std::string& identifier, const HideOptions& options = {});

bool IsShow(const std::string& identifier);
bool Exists(const std::string& identifier);  // is there a layout for it?
// The open one, else a closed one; none when it was never loaded.
BaseUIMenu* GetMenu(const std::string& identifier);
BaseUIMenu* GetCurrentMenuByLayer(eUILayer layer);
void PopAllLayer(eUILayer layer);
bool IsLayerPopup(eUILayer layer);
bool IsLayerMenu(eUILayer layer);
// Does it use the common popup animations?
bool IsAnimPopup(const std::string& identifier);
bool IsAnimPopup(const Animator* animator);

// Puts the background below the newest popup but this one, or hides it.
void UpdateBlackBackgroundWhenHide(const std::string& currentUIId);
void UpdateListPopupId(const std::string& identifier);
}  // namespace BaseMenu
