/*
 * Plays the buttons' clips in an endless round, one button at a time. The controller gathers the
 * icons below its parents once per start, then waits for each clip's length and a random pause
 * before the next icon. Flights go first: no turn begins while a registered button waits or flies.
 */
#include "menus/home/AreaMenuMain_IconAnimation.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Random.h"
#include "framework/ui/HandleAnim.h"
#include "menus/home/AreaMenuMain_FlyItemHandler.h"

FIELDS_OF(AreaMenuMain_IconAnimation, useAlternativeAnim, showAnim, alternativeShowAnim)
FIELDS_OF(AreaMenuMain_IconAnimController, Optional(buttonParents), minTimeInterval, maxTimeInterval)

void AreaMenuMain_IconAnimation::Awake() { anim = Get<ClipPlayer>(); }

float AreaMenuMain_IconAnimation::Play(const std::string& name, bool isForced) {
  HandleAnim::PlayAnim(name, anim, isForced);
  return anim->LengthOf(name);
}
float AreaMenuMain_IconAnimation::PlayShowAnim() {
  const bool isForced = false;
  return Play(useAlternativeAnim ? alternativeShowAnim : showAnim, isForced);
}
float AreaMenuMain_IconAnimation::PlayDefaultAnim(bool isForced) {
  // The default is the first clip in the player's list, so that list must not be empty.
  const std::string defaultAnim = anim->clips->clips.front()->name;
  Play(useAlternativeAnim ? alternativeShowAnim : defaultAnim, isForced);
  return anim->LengthOf(defaultAnim);
}

void AreaMenuMain_IconAnimController::Play() {
  isPlaying = true;
  // Stops the former round first, so two never run at once. If the object is out of the tree,
  // isPlaying lets OnEnable start it later.
  crPlay.Stop();
  if (ActiveInTree()) crPlay = StartRoutine(CRPlay());
}
void AreaMenuMain_IconAnimController::OnEnable() {
  if (isPlaying) Play();
}

Routine AreaMenuMain_IconAnimController::CRPlay() {
  co_await NextFrame();  // The buttons may wake in the same frame as this object, but later.
  std::vector<Ref<AreaMenuMain_IconAnimation>> icons;
  std::vector<Ref<Object>> parents = buttonParents;
  if (parents.empty()) parents.push_back(object);
  for (const Ref<Object>& parent : parents)
    for (auto* icon : parent->GetAllInChildren<AreaMenuMain_IconAnimation>()) icons.push_back(icon);
  if (icons.empty()) co_return;
  while (true) {
    for (size_t i = 0; i < icons.size(); i++) {
      co_await Until([] { return !AreaMenuMain_FlyItemHandler::AnyFlying(); });  // Flights use the same clip players.
      AreaMenuMain_IconAnimation* icon = icons[i];
      // Checked at each turn, since a button may have gone or been hidden since the icons were
      // gathered.
      if (!icon || !icon->ActiveInTree() || !icon->HasWifi || !icon->isHasDataDLC) continue;
      co_await Seconds(double(icon->PlayShowAnim()));
      co_await Seconds(double(Random::Engine().Range(minTimeInterval, maxTimeInterval)));
    }
    // If all icons are skipped, nothing above waits. Without this the loop would never leave the
    // frame.
    co_await NextFrame();
  }
}
