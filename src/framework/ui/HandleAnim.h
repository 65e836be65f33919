// HandleAnim.h: plays a named animation and calls back at its end. What can't be played ends at once.
#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Routine.h"

class Animator;
class ClipPlayer;

namespace HandleAnim {
constexpr float plusLengthAnim = 0.1f;

// A clip; `onComplete` comes in game time, a little after its end, and not at all when another one is played before. A
// clip that does not loop leaves the player switched off.
void PlayAnim(const std::string& nameAnim, ClipPlayer* anim, bool isForcePlay = false, Action<> onComplete = {},
              bool crossFade = false);
// The same in real time, telling how long it takes.
void PlayAnim(const std::string& nameAnim, ClipPlayer* anim, float& duration, bool isForcePlay = false);

// A state; `onComplete` comes after the length of the clip (the state's own when not named), in real time.
void PlayAnim(const std::string& nameAnim, Animator* anim, bool isForcePlay = false, const std::string& nameClip = "",
              int layer = 0, float normalizedTime = 0, Action<> onComplete = {});
void PlayAnim(const std::string& nameAnim, Animator* anim, float& duration, bool isForcePlay = false,
              const std::string& nameClip = "", int layer = 0, float normalizedTime = 0);

// Leaves an awaited end pending.
void StopAnim(ClipPlayer* anim);

// Plays "Popup_Fade_Out", then closes the menu, or only calls the function.
Routine CRRunAnimOut(Ref<Animator> animator, std::string UIIdentifier);
Routine CRRunAnimOutWithAction(Ref<Animator> animator, std::string UIIdentifier, Action<> DoFunction);
Routine CRRunAnimOutWithActionNoPop(Ref<Animator> animator, Action<> DoFunction);
Routine CRRunAnimOutWithActionNoSound(Ref<Animator> animator, std::string UIIdentifier, Action<> DoFunction);
}  // namespace HandleAnim
