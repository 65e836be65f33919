// PopupAnimation.h: the movement with which a popup comes and goes. Most popups share one: the states "Popup_Show" and
// "Popup_Hide" of their animator. Others name states of their own (AnimPopupInfo).
//
// A popup that came without a movement, for example because it was opened without the dim background, also goes without one.
#pragma once
#include "framework/menus/BaseMenu.h"

namespace PopupAnimation {
// Is this an animator with the common movement?
bool IsCommon(const Animator* animator);
// Will the popup with this identifier go with the common movement?
bool HasCommon(const std::string& identifier);

// Does nothing if the popup has no movement.
void PlayShow(BaseUIMenu* popup, const std::optional<AnimPopupInfo>& own);
// Calls `onEnd` when the popup has gone; at once if it has no movement.
void PlayHide(BaseUIMenu* popup, const std::optional<AnimPopupInfo>& own, const Action<>& onEnd);
}  // namespace PopupAnimation
