/*
 * Plays the show clips of a group's buttons in an endless round, one at a time. Play starts the
 * round or, while the controller is inactive, only notes the wish, which OnEnable then carries
 * out. CRPlay gathers the icons once and holds the round while a button flies or waits to fly.
 */
#include "menus/main/AreaMenuMain_IconAnimation.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Random.h"
#include "framework/ui/HandleAnim.h"
#include "menus/main/AreaMenuMain_FlyItemHandler.h"

FIELDS_OF(AreaMenuMain_IconAnimation, useAlternativeAnim, showAnim, alternativeShowAnim)
FIELDS_OF(AreaMenuMain_IconAnimController, Optional(buttonParents), minTimeInterval, maxTimeInterval)

void AreaMenuMain_IconAnimation::Awake() { anim = Get<ClipPlayer>(); }

float AreaMenuMain_IconAnimation::Play(const std::string& name, bool isForced) {
  HandleAnim::PlayAnim(name, anim, isForced);
  return anim->LengthOf(name);
}
float AreaMenuMain_IconAnimation::PlayShowAnim() { return Play(useAlternativeAnim ? alternativeShowAnim : showAnim, false); }
float AreaMenuMain_IconAnimation::PlayDefaultAnim(bool isForced) {
  std::string first = anim->clips->clips.front()->name;
  Play(useAlternativeAnim ? alternativeShowAnim : first, isForced);
  return anim->LengthOf(first);
}

void AreaMenuMain_IconAnimController::Play() {
  isPlaying = true;
  crPlay.Stop();
  if (ActiveInTree()) crPlay = StartRoutine(CRPlay());
}
void AreaMenuMain_IconAnimController::OnEnable() {
  if (isPlaying) Play();
}

Routine AreaMenuMain_IconAnimController::CRPlay() {
  co_await NextFrame();  // its buttons may wake with it
  std::vector<Ref<AreaMenuMain_IconAnimation>> icons;
  std::vector<Ref<Object>> parents = buttonParents;
  if (parents.empty()) parents.push_back(object);
  for (const Ref<Object>& parent : parents)
    for (auto* icon : parent->GetAllInChildren<AreaMenuMain_IconAnimation>()) icons.push_back(icon);
  if (icons.empty()) co_return;
  while (true) {
    for (size_t i = 0; i < icons.size(); i++) {
      co_await Until([] { return !AreaMenuMain_FlyItemHandler::AnyFlying(); });  // a flight plays on the same clip player
      AreaMenuMain_IconAnimation* icon = icons[i];
      // An icon may have been destroyed since the list was gathered. Buttons added later join only
      // when Play begins a new round.
      if (!icon || !icon->ActiveInTree() || !icon->HasWifi || !icon->isHasDataDLC) continue;
      // Waits out the clip and then a random pause, so that the next button starts after this one
      // has come to rest.
      co_await Seconds(double(icon->PlayShowAnim()));
      co_await Seconds(double(Random::Engine().Range(minTimeInterval, maxTimeInterval)));
    }
    // If all icons are skipped, the inner loop may end without a wait. This one keeps the outer
    // loop from freezing the game.
    co_await NextFrame();
  }
}
