// HandleAnim.h: plays a clip or a state of an animator by its name, and calls back at its end. If there is no such clip or
// state, it calls back at once.
#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/routines/Routine.h"

class Animator;
class ClipPlayer;

namespace HandleAnim {
constexpr float plusLengthAnim = 0.1f;  // Callbacks come so many seconds after the end of a clip.

// Plays a clip. `onComplete` is called in game time. It isn't called if the player begins another clip before. At the end of
// a clip that doesn't loop, the player is switched off. `isForcePlay`: begins anew if the clip is playing already.
// `crossFade`: the clip before fades into this one.
void PlayAnim(const std::string& nameAnim, ClipPlayer* anim, bool isForcePlay = false, Action<> onComplete = {},
              bool crossFade = false);
// The same without a callback. Returns the seconds that the clip takes, in real time; 0 if there is no such clip.
float PlayTimed(const std::string& nameAnim, ClipPlayer* anim, bool isForcePlay = false);

// Plays a state of an animator. `nameClip` is the clip whose length counts; if it is empty, the state's own clip.
// `onComplete` is called in real time. `normalizedTime`: the part of the state that is left out at its beginning.
void PlayAnim(const std::string& nameAnim, Animator* anim, bool isForcePlay = false, const std::string& nameClip = "",
              int layer = 0, float normalizedTime = 0, Action<> onComplete = {});
float PlayTimed(const std::string& nameAnim, Animator* anim, bool isForcePlay = false, const std::string& nameClip = "",
                int layer = 0, float normalizedTime = 0);

// Stops the clip. If a callback is waiting for its end, that still comes.
void StopAnim(ClipPlayer* anim);

// Play the state "Popup_Fade_Out", then call the function, if there is one, and close the menu. "NoPop": the menu stays open.
Routine CRRunAnimOut(Ref<Animator> animator, std::string UIIdentifier);
Routine CRRunAnimOutWithAction(Ref<Animator> animator, std::string UIIdentifier, Action<> DoFunction);
Routine CRRunAnimOutWithActionNoPop(Ref<Animator> animator, Action<> DoFunction);
Routine CRRunAnimOutWithActionNoSound(Ref<Animator> animator, std::string UIIdentifier, Action<> DoFunction);
}  // namespace HandleAnim
