// HomeButtons.h: the home's buttons of events and offers. All of them are made once. From then on this class decides which are
// shown, and shares them out between the columns at both sides.
//
// assets/UI/HomeButtons/README.md tells how to add a button.
#pragma once
#include "config/LiveOpsEnums.h"
#include "config/eButtonMainType.h"
#include "engine/core/Ref.h"

class AreaMenuMain_IconPanel;
class ButtonMainBase;
class Object;

class HomeButtons {
 public:
  struct Places {
    Ref<AreaMenuMain_IconPanel> left, right;
    Ref<Object> middle;        // for buttons that stand in neither column: eHomePlace::Middle
    int maxVisibleIconAmount = 0;  // A column holds no more buttons than this. The screen decides how many of them are in sight.
  };
  // Makes all buttons: each file in assets/UI/HomeButtons is one.
  void MakeAll(const Places& where);
  // Adds a button from its layout. Throws if the layout is no home button.
  void Add(const Object* layout);

  std::vector<ButtonMainBase*> All() const;
  // The first button of this type; null if there is none.
  ButtonMainBase* Find(eButtonMainType type) const;
  // Are buttons hidden only because there is no network?
  bool IsAnyOutOfReach() const;

  // Buttons look again whether they are shown, and what they show.
  void UpdateAll();
  void Update(eButtonMainType type);
  void Update(eDynamicEventType event);
  // Called in each frame: arranges the columns if buttons have come or gone, or if the screen has changed its size.
  void UpdateAllButtonsVisible();

  // Will the player soon reach the level that opens this event? Then its button announces it.
  static bool CheckShowLockIcon(eDynamicEventType type);

 private:
  void Update(ButtonMainBase* button);
  void Arrange();
  void Fill(const AreaMenuMain_IconPanel& column, std::vector<ButtonMainBase*> shown);

  Places places;
  std::vector<Ref<ButtonMainBase>> buttons;
  bool isUpdateButtonPanels = false;  // Buttons have come or gone since the columns were arranged.
};
