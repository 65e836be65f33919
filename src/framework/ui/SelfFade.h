// SelfFade.h: on a menu with a darkness of its own, which is shown without BGPopup: it fades in as it opens, and BaseMenu lets it
// fade out before it closes.
//
//   <CollectionTutorialPopup UILayer="Popup" at="fill" with="CanvasGroup,SelfFade">
//
// Pages and other parts of a menu have it, too, so that none changes from one frame to the next:
//
//   SelfFade::Turn(helpPage, false);
#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class SelfFade : public Component {
  FIELDS(SelfFade)
  float patience = 0;  // seconds: a wait that is over by then is never seen

  // Switches a part that has it on or off.
  static void Turn(Object* part, bool on);
  // At once: its menu is just opening, and comes as a whole.
  static void Settle(Object* part);

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  // What follows happens in any case, also when others close it meanwhile.
  void Leave(Action<> onGone);
  bool IsLeaving() const { return isLeaving; }

 private:
  bool isLeaving = false;
  float waited = 0;
  double closed = -1;  // when others have closed it: who opens it again at once sees no gap
};
