/*
 * Notes the name of the present state for each layer, and hands that state's clip to MotionPlayer.
 * Play, CrossFade, SetTrigger, OnEnable and OnClipEnd all lead to Enter, which sets a layer's
 * name, clip and pace together. States are looked up by name in `clips` on each call, so without a
 * set none is found.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/Clip.h"
#include "engine/data/Encoding.h"

FIELDS_OF(Animator)

void Animator::OnEnable() {
  // The names on all layers are dropped, but only layer 0 gets a state again.
  stateNames.clear();
  if (clips && !clips->states.empty()) Enter(clips->states[0], 0);
}

// ---- Entering states

Playing Animator::Enter(const ClipState& state, int layer, float from, float fade) {
  if (stateNames.size() <= size_t(layer)) stateNames.resize(size_t(layer) + 1);
  stateNames[size_t(layer)] = state.name;
  // The name is already noted, so a state without a clip still counts as the current one.
  if (!state.clip) {
    StopLayer(layer);
    return {};
  }
  // `from` and `fade` are parts of the clip: at a length of 0.5 s, a fade of 0.2 takes 0.1 s.
  const float length = state.clip->length;
  const Playing playing = Begin(layer, state.clip, state.clip->wrap, double(from * length), fade * length);
  SetPaceOn(layer, PaceOf(state));
  return playing;
}

// A speed of 2 with a parameter of 1.5 gives 3. A parameter that was never set counts as 1.
float Animator::PaceOf(const ClipState& state) const {
  return state.speed * (state.speedName.empty() ? 1 : parameters.Get(state.speedName, 1));
}

Playing Animator::Play(std::string_view state, bool force, int layer, float from) {
  if (!force && CurrentState(layer) == state) return PlayingOn(layer);
  return CrossFade(state, 0, layer, from);
}

Playing Animator::CrossFade(std::string_view state, float fade, int layer, float from) {
  const ClipState* found = FindState(state);
  return found ? Enter(*found, layer, from, fade) : Missing("has no state", state);
}

// This calls Enter and not Play, so a state that names itself as `next` begins anew.
void Animator::OnClipEnd(int layer) {
  const ClipState* state = FindState(CurrentState(layer));
  if (!state || state->next.empty()) return;
  const ClipState* next = FindState(state->next);
  if (next) Enter(*next, layer);
  else Missing("has no state", state->next);
}

void Animator::SetTrigger(std::string_view trigger) {
  if (clips)
    for (const ClipState& state : clips->states)
      if (state.trigger == trigger) {
        Enter(state, 0);
        return;
      }
  Missing("has no state for trigger", trigger);
}

// The value is kept for states that are entered later. Layers whose present state uses it change
// their pace at once.
void Animator::SetFloat(std::string_view parameter, float value) {
  parameters.Set(std::string(parameter), value);
  for (size_t layer = 0; layer < stateNames.size(); layer++) {
    const ClipState* state = FindState(stateNames[layer]);
    if (state && state->speedName == parameter) SetPaceOn(int(layer), PaceOf(*state));
  }
}

// ---- Questions

const ClipState* Animator::FindState(std::string_view state) const { return clips ? clips->FindState(state) : nullptr; }

bool Animator::HasState(std::string_view state) const { return FindState(state); }

std::string Animator::CurrentState(int layer) const {
  return layer >= 0 && size_t(layer) < stateNames.size() ? stateNames[size_t(layer)] : "";
}

float Animator::CurrentLength(int layer) const {
  const Clip* clip = ClipOn(layer);
  return clip ? clip->length : 0;
}

float Animator::NormalizedTime(int layer) const {
  const float length = CurrentLength(layer);
  return length > 0 ? TimeOn(layer) / length : 0;
}

int Animator::StateHash(std::string_view state) { return int(Encoding::Hash32(state)); }

std::string Animator::StateOf(int hash) const {
  if (!clips) return "";
  for (const ClipState& state : clips->states)
    if (StateHash(state.name) == hash) return state.name;
  return "";
}
