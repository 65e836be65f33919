// BaseUIMenu.h: base of every menu, popup and overlay. Each is a layout in assets/UI, and its identifier is the path of that
// layout. CanvasManager keeps the stack of open menus. BaseMenu opens and closes them with sounds and animations.
#pragma once
#include "framework/menus/MenuParams.h"
#include "framework/ui/BaseUIComp.h"

// Later layers lie above earlier ones. The layer Menu has one menu at a time: the main menu, a level and so on.
ENUM(eUILayer, Background, Menu, Popup, AlwaysOnTop)

// What waits for the end of a menu that is closing: see BaseMenu::Hide.
struct MenuClosing {
  std::vector<Action<>> callbacks, onComplete;
  bool isDestroy = false;
};

class BaseUIMenu : public BaseUIComp {
  FIELDS(BaseUIMenu)
  eUILayer UILayer = eUILayer::Menu;
  bool IsUnique = true;     // Layouts may say this, but nothing asks for it.
  bool CanDestroy = false;  // While the menu is closed, CanvasManager::DestroyAllUICanDestroy may free its memory.
  bool TrackMenu = false;   // For the layer Menu: analytics hear how long the menu was open.

  // Example parameters, with which tools open the menu to draw it: sample="5;Hammer".
  std::vector<std::string> sample;

  std::string UIIdentifier;  // for example "Popup/ShopPopup"
  float MenuActiveTime = 0;  // for how many seconds the menu has been open on the layer Menu
  int timesOpened = 0;       // After a wait, compare it with its former value to learn whether the menu was opened again.
  // Set while the menu is closing. Until it is opened again it takes neither touches nor keys.
  std::shared_ptr<MenuClosing> closing;
  MenuParams openedWith;  // the parameters of the last Init

  // Called at every opening. The same object is used again and again, so Init must set everything that may have changed.
  virtual void Init(const MenuParams& initParams) {}
  // The popup above this one has closed, and this one is shown again.
  virtual void ShowWithoutInit();
  // Closes the menu at once. A menu that has to do something at its end does it first, then calls this.
  virtual void Pop();

  // ---- Keys, while the menu is on top
  virtual void HandleSafeChoice() {}  // Escape, or the phone's back button
  virtual void HandleNextChoice() {}  // Return
  virtual void HandleOtherKeys() {}

  // The menu has just been opened. Calls Init, or InitAgain if the parameters say that the menu comes back (see MenuAgain.h).
  void Begin(const MenuParams& initParams);
  void StartClosing();
  bool IsClosing() const { return bool(closing); }

  void UpdateActiveTime(float delta) { MenuActiveTime += delta; }
  void ResetActiveTime() { MenuActiveTime = 0; }
};
