// PopupAnimation.cpp: remembers which popups came with a movement.
#include "framework/menus/PopupAnimation.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/core/Text.h"
#include "framework/menus/SelfFade.h"
#include "framework/ui/HandleAnim.h"

static Map<std::string, Ref<Animator>> dicAnimPopup;  // by identifier: open popups that came with a movement

bool PopupAnimation::IsCommon(const Animator* animator) {
  return animator && animator->clips && Text::Contains(animator->clips->name, "Controller");
}
bool PopupAnimation::HasCommon(const std::string& identifier) { return IsCommon(dicAnimPopup.Get(identifier)); }

void PopupAnimation::PlayShow(BaseUIMenu* popup, const std::optional<AnimPopupInfo>& own) {
  Ref<Animator> animator = popup->Get<Animator>();
  // The popup was swept away without its movement. Then it comes again as it would have gone.
  const bool wasSweptAway = HasCommon(popup->UIIdentifier);
  // After a sweep the entry that was left behind decides, whatever animator the popup has now.
  const bool hasCommon = wasSweptAway || IsCommon(animator);
  if (!animator || (!hasCommon && !own)) return;
  // PlayHide plays a state of the animator only if it finds an entry here.
  dicAnimPopup.Set(popup->UIIdentifier, animator);
  if (!own || wasSweptAway) return HandleAnim::PlayAnim(BaseMenu::nameAnimShow, animator);
  const bool isForced = false;
  HandleAnim::PlayAnim(own->nameAnimShow, animator, isForced, own->nameClipShow);
}

// Tries the common state first, then the popup's own, then the fade of SelfFade. If there is none
// of them, `onEnd` runs before this returns.
void PopupAnimation::PlayHide(BaseUIMenu* popup, const std::optional<AnimPopupInfo>& own, const Action<>& onEnd) {
  std::string state, clip;
  Ref<Animator> animator = dicAnimPopup.Contains(popup->UIIdentifier) ? popup->Get<Animator>() : nullptr;
  // The common state is only for the popup layer. A menu on another layer needs a state of its
  // own, or it goes on to the fade.
  if (popup->UILayer == eUILayer::Popup && IsCommon(animator)) {
    state = BaseMenu::nameAnimHide;
  } else if (own && animator) {
    state = own->nameAnimHide;
    clip = own->nameClipHide;
  }
  if (!state.empty()) {
    // Must be removed on the way out: an entry that stays makes the next PlayShow believe that the
    // popup was swept away.
    dicAnimPopup.Remove(popup->UIIdentifier);
    return HandleAnim::PlayAnim(state, animator, false, clip, 0, 0, onEnd);
  }
  if (auto* fade = popup->Get<SelfFade>()) fade->Leave(onEnd);
  else onEnd();
}
