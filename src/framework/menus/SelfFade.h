// SelfFade.h: fades a menu in as it opens, and out before it closes. It is for menus that have a dark cover of their own,
// and so are shown without BGPopup.
//
//   <CollectionTutorialPopup UILayer="Popup" at="fill" with="CanvasGroup,SelfFade">
//
// Parts of a menu can have it, too, so that they don't appear from one frame to the next:
//
//   SelfFade::Turn(helpPage, false);
#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class SelfFade : public Component {
  FIELDS(SelfFade)
  float patience = 0;  // Seconds until the fade begins. So a sign for waiting isn't seen if the wait is short.

  // Fades a part in or out. The part must have this component.
  static void Turn(Object* part, bool on);
  // Shows a part at once, without its fade, because its menu is just opening as a whole.
  static void Settle(Object* part);

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  // Fades out, then calls `onGone`. That is called in any case, even if something else closes the menu meanwhile.
  void Leave(Action<> onGone);
  bool IsLeaving() const { return isLeaving; }

 private:
  bool isLeaving = false;
  float waitedSeconds = 0;
  double closedAt = -1;  // by Clock::RealTime
};
