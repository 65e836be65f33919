// BaseMenu.h: opens and closes the game's menus and popups, with their sounds, their animations and the dim background
// behind popups. A menu is named by its identifier: the path of its layout in assets/UI.
//
//   BaseMenu::Show("Popup/HintPopup", {}, {.isShowBlackUI = false});
//   BaseMenu::Hide("Popup/HintPopup", {.onComplete = Do(this, [=] { Leave(); })});
//
// Menus that need parameters have a function Show of their own, which names them (see MenuParams.h):
//
//   YesNoPopup::Show({.text = message, .onYes = Do(this, [=] { Buy(); })});
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Animator;

// For a popup that doesn't use the common animations: the states of its animator, and the clips that tell how long they
// last. Without a clip's name the clip has the name of the state.
struct AnimPopupInfo {
  std::string nameAnimShow, nameAnimHide;
  std::string nameClipShow, nameClipHide;
};

struct ShowOptions {
  std::optional<AnimPopupInfo> newAnimator;
  bool isDisableCurPopup = false;  // Closes the top popup first.

  // ---- The dim background, which only popups have
  // False for popups that have a cover of their own, or need none. They also come and go without the common animation.
  bool isShowBlackUI = true;
  bool isForcePlayAnimBlackUI = false;  // It fades in anew, even if it is there already.
  bool isUpdateSiblingBlackUI = true;   // It moves directly below the new popup.
  bool isForceDisableBg = false;        // Before that, it moves below the popup that is open now, or hides if there is none.

  bool isPlaySound = true;
};

struct HideOptions {
  std::optional<AnimPopupInfo> newAnimator;
  bool isDestroy = false;  // Usually the closed menu is kept, so that it opens at once the next time.

  // ---- The dim background. Usually it stays for a moment, in case another popup follows
  bool isForceHideBlackUI = false;      // It goes at once, even if other popups are open.
  bool isUpdateSiblingBlackUI = true;   // After the last popup it moves two places lower.

  bool isPlaySound = true;
  Action<> callback = {};  // runs when the animation has ended, but before the menu is closed
  // Runs when the menu is closed. Lead on to other menus here: then even the same menu can open again.
  Action<> onComplete = {};
};

namespace BaseMenu {
constexpr const char* nameAnimShow = "Popup_Show";
constexpr const char* nameAnimHide = "Popup_Hide";
extern bool isInit;  // The start of the game has set up the menus.

// ---- Showing
// Opens a menu. Returns null if it is open already.
BaseUIMenu* Show(const std::string& identifier, const MenuParams& initParams = {}, const ShowOptions& options = {});
// The same in the next frame. For large menus that aren't loaded yet: the present frame is drawn first.
Task<Ref<BaseUIMenu>> ShowAsync(std::string identifier, MenuParams initParams, ShowOptions options);
// Opens a menu and waits until it has closed. If it is open already, this first waits for its end. Returns false if the menu
// was swept away, for example because a level has begun. If it was closed by Hide, as popups do when the player answers,
// this returns true.
//   co_await BaseMenu::ShowAndWait("Popup/RateUsPopup");
Task<bool> ShowAndWait(std::string identifier, MenuParams initParams, ShowOptions options);
Task<bool> ShowAndWait(std::string identifier, MenuParams initParams = {});
// For questions that the player must answer: opens the popup as soon as `mayAsk` allows, and again whenever it was swept
// away.
//   co_await BaseMenu::CRAsk("Popup/NotSavedPopup", &CanWarn);
Routine CRAsk(std::string identifier, bool (*mayAsk)());

// ---- Hiding
// Closes a menu. Does nothing if it isn't open. If it is closing already, this only adds the callbacks.
void Hide(const std::string& identifier, const HideOptions& options = {});

void PopAllLayer(eUILayer layer);

// ---- Questions
bool IsShow(const std::string& identifier);
// Is there a layout for this menu?
bool Exists(const std::string& identifier);
// The menu, open or closed. Null if it was never loaded.
BaseUIMenu* GetMenu(const std::string& identifier);
BaseUIMenu* GetCurrentMenuByLayer(eUILayer layer);
inline bool IsLayerPopup(eUILayer layer) { return layer == eUILayer::Popup; }
inline bool IsLayerMenu(eUILayer layer) { return layer == eUILayer::Menu; }
// Does the menu use the common animations of popups?
bool IsAnimPopup(const std::string& identifier);
bool IsAnimPopup(const Animator* animator);

// ---- The dim background, for popups that were opened in another way
// Moves the background below the newest popup except `currentUIId`. If there is no other one, the background hides.
void UpdateBlackBackgroundWhenHide(const std::string& currentUIId);
// Notes that this popup is the newest.
void UpdateListPopupId(const std::string& identifier);
}  // namespace BaseMenu
