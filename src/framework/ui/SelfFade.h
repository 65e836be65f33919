// SelfFade.h: on a popup with a darkness of its own, which is shown without BGPopup: it fades in as it opens, and BaseMenu lets it
// fade out before it closes.
//
//   <CollectionTutorialPopup UILayer="Popup" at="fill" with="CanvasGroup,SelfFade">
#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

class SelfFade : public Component {
  FIELDS(SelfFade)
  void OnEnable() override;
  void Leave(Action<> onGone);
};
