// BaseUIMenu.h: base of every menu, popup and overlay. CanvasManager opens and closes them by identifier; BaseMenu does so
// with sounds and animations.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "framework/ui/MenuParams.h"

// Later layers lie above earlier ones.
ENUM(eUILayer, Background, Menu, Popup, AlwaysOnTop)

// What waits for a menu to close: kept from the moment that it begins to hide.
struct MenuClosing {
  std::vector<Action<>> callbacks, onComplete;
  bool isDestroy = false;
};

class BaseUIMenu : public BaseUIComp {
  FIELDS(BaseUIMenu)
  eUILayer UILayer = eUILayer::Menu;
  bool IsUnique = true;     // a note of the layout; the stack does not ask for it
  bool CanDestroy = false;  // CanvasManager::DestroyAllUICanDestroy takes it while it is closed
  bool TrackMenu = false;   // on the layer Menu: analytics hear how long it was open

  // What it might be opened with, for pictures of the layout: sample="5;Hammer".
  std::vector<std::string> sample;

  std::string UIIdentifier;  // "Popup/ShopPopup"
  float MenuActiveTime = 0;  // real seconds on top of the layer Menu since it was opened
  int timesOpened = 0;       // tells one opening from the next
  // Set while it is on its way out: it takes neither touches nor keys until it is opened again.
  std::shared_ptr<MenuClosing> closing;
  MenuParams openedWith;     // by the last Init

  // At every opening, also of an instance that has been open before.
  virtual void Init(const MenuParams& initParams) {}
  // Shown again, as the popup above it closes.
  virtual void ShowWithoutInit();
  // Closes it. Menus with closing work of their own do it first, then call this.
  virtual void Pop();
  // Keys, while it is on top: Escape or the phone's back button, Return, any other.
  virtual void HandleSafeChoice() {}
  virtual void HandleNextChoice() {}
  virtual void HandleOtherKeys() {}

  void StartClosing();
  bool IsClosing() const { return bool(closing); }

  void UpdateActiveTime(float delta) { MenuActiveTime += delta; }
  void ResetActiveTime() { MenuActiveTime = 0; }
};
