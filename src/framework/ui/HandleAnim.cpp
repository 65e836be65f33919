/*
 * Plays clips and animator states by name and turns their length into a delayed callback. For a
 * ClipPlayer, Start plays the clip and returns the wait, and Await sets up the call that switches
 * the player off and reports the end. A length of 0 means that nothing will be waited for, so
 * PlayAnim calls back before it returns. The closing routines share CRFadeOut, and most then pop
 * the menu by its identifier.
 */
#include "framework/ui/HandleAnim.h"

#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"

// ---- Clips. The end of a clip is a delayed call whose target is the player. So the next clip can cancel it, by ending all
// tweens of that player.

static bool IsBlank(const std::string& name) { return Text::Trim(name).empty(); }

// Returns the seconds until the clip's end; 0 if there is no such clip.
static float Start(const std::string& nameAnim, ClipPlayer* anim, bool isForcePlay, bool crossFade) {
  // Returns before the Kill below: a blank name leaves a waiting end of the clip before in place.
  if (!anim || IsBlank(nameAnim)) return 0;
  // Must come before the new end is set up, else the old one would switch the player off in the
  // middle of this clip. It also happens when the new clip turns out to be missing.
  Tweens::Kill(anim);
  anim->SetEnabled(true);
  if (!anim->FindClip(nameAnim)) {
    anim->SetEnabled(false);
    return 0;
  }
  if (crossFade) anim->CrossFade(nameAnim);
  else anim->Play(nameAnim, isForcePlay);
  constexpr float SHORTEST_SECONDS = 0.1f;
  // The minimum keeps 0 free to mean "no clip": even a clip of length 0 gives 0.1 + 0.1 = 0.2
  // seconds.
  return std::max(anim->LengthOf(nameAnim), SHORTEST_SECONDS) + HandleAnim::plusLengthAnim;
}

// Needs a player and a clip that exist, as FindClip's result is used unchecked; callers make sure
// by a duration above 0.
static void Await(const std::string& nameAnim, ClipPlayer* anim, float duration, bool realTime, const Action<>& onComplete) {
  bool loops = anim->FindClip(nameAnim)->Loops();
  // Captures by value, because the call comes long after the parameters are gone. A looping clip
  // is reported after one pass and plays on, so its player stays enabled.
  auto end = [=] {
    if (!loops) anim->SetEnabled(false);
    onComplete();
  };
  Tweens::DelayedCall(duration, Do(anim, end), realTime).SetTarget(anim);
}

void HandleAnim::PlayAnim(const std::string& nameAnim, ClipPlayer* anim, bool isForcePlay, Action<> onComplete, bool crossFade) {
  float duration = Start(nameAnim, anim, isForcePlay, crossFade);
  if (duration > 0) Await(nameAnim, anim, duration, false, onComplete);
  else onComplete();
}

float HandleAnim::PlayTimed(const std::string& nameAnim, ClipPlayer* anim, bool isForcePlay) {
  const float duration = Start(nameAnim, anim, isForcePlay, false);
  // Waits only to switch the player off; there is no callback to give.
  if (duration > 0) Await(nameAnim, anim, duration, true, {});
  return duration;
}

void HandleAnim::StopAnim(ClipPlayer* anim) {
  anim->Stop();
  anim->SetEnabled(false);
}

// ---- States

float HandleAnim::PlayTimed(const std::string& nameAnim, Animator* anim, bool isForcePlay, const std::string& nameClip, int layer,
                            float normalizedTime) {
  if (!anim || IsBlank(nameAnim)) return 0;
  // layer and normalizedTime count only when isForcePlay is set.
  if (isForcePlay) anim->Play(nameAnim, true, layer, normalizedTime);
  else anim->Play(nameAnim);
  return anim->LengthOf(nameClip.empty() ? nameAnim : nameClip);
}

void HandleAnim::PlayAnim(const std::string& nameAnim, Animator* anim, bool isForcePlay, const std::string& nameClip, int layer,
                          float normalizedTime, Action<> onComplete) {
  const float duration = PlayTimed(nameAnim, anim, isForcePlay, nameClip, layer, normalizedTime);
  if (duration > 0) Tweens::DelayedCall(duration, onComplete);
  else onComplete();
}

// ---- Closing with a fade

static Routine CRFadeOut(Ref<Animator> animator, bool sound) {
  if (sound && SoundController::I) SoundExt::PlaySound(SoundController::I->CLICK_01);
  animator->Play("Popup_Fade_Out");
  // The length is looked up by index while the state is played by name, so a controller used here
  // needs its fade-out clip at index 1, or the menu closes at the wrong time.
  constexpr int FADE_OUT = 1;  // the index of this clip in the common controllers
  co_await Seconds(animator->LengthOf(FADE_OUT));
}

// The parameters of these routines are values, not references: a routine goes on after its caller
// has returned, when a reference could point to nothing.
Routine HandleAnim::CRRunAnimOut(Ref<Animator> animator, std::string UIIdentifier) {
  co_await CRFadeOut(animator, true);
  CanvasManager::Pop(UIIdentifier);
}

Routine HandleAnim::CRRunAnimOutWithAction(Ref<Animator> animator, std::string UIIdentifier, Action<> DoFunction) {
  co_await CRFadeOut(animator, true);
  // Runs before Pop, so the function still finds the menu open, though faded out.
  DoFunction();
  CanvasManager::Pop(UIIdentifier);
}

Routine HandleAnim::CRRunAnimOutWithActionNoPop(Ref<Animator> animator, Action<> DoFunction) {
  co_await CRFadeOut(animator, true);
  DoFunction();
}

Routine HandleAnim::CRRunAnimOutWithActionNoSound(Ref<Animator> animator, std::string UIIdentifier, Action<> DoFunction) {
  co_await CRFadeOut(animator, false);
  DoFunction();
  CanvasManager::Pop(UIIdentifier);
}
