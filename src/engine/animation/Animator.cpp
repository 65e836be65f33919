#include "engine/animation/Animator.h"

#include "engine/animation/Clip.h"
#include "engine/data/Encoding.h"

FIELDS_OF(Animator)

void Animator::OnEnable() {
  current.clear();
  if (clips && !clips->states.empty()) Enter(clips->states[0], 0, 0, 0);
}

Playing Animator::Enter(const ClipState& state, int layer, float from, float fade) {
  if (current.size() <= size_t(layer)) current.resize(size_t(layer) + 1);
  current[size_t(layer)] = state.name;
  if (!state.clip) {
    StopLayer(layer);
    return {};
  }
  Playing playing = Begin(layer, state.clip, state.clip->wrap, double(from * state.clip->length), fade * state.clip->length);
  SetPaceOn(layer, state.speed * (state.speedName.empty() ? 1 : parameters.Get(state.speedName, 1)));
  return playing;
}

Playing Animator::Play(std::string_view state, bool force, int layer, float from) {
  if (!force && CurrentState(layer) == state) return PlayingOn(layer);
  const ClipState* found = clips ? clips->FindState(state) : nullptr;
  return found ? Enter(*found, layer, from, 0) : Missing("has no state", state);
}

Playing Animator::CrossFade(std::string_view state, float fade, int layer, float from) {
  const ClipState* found = clips ? clips->FindState(state) : nullptr;
  return found ? Enter(*found, layer, from, fade) : Missing("has no state", state);
}

void Animator::OnClipEnd(int layer) {
  const ClipState* state = clips->FindState(CurrentState(layer));
  if (!state || state->next.empty()) return;
  if (const ClipState* next = clips->FindState(state->next)) Enter(*next, layer, 0, 0);
  else Missing("has no state", state->next);
}

void Animator::SetTrigger(std::string_view trigger) {
  if (clips)
    for (const ClipState& state : clips->states)
      if (state.trigger == trigger) {
        Enter(state, 0, 0, 0);
        return;
      }
  Missing("has no state for trigger", trigger);
}

void Animator::SetFloat(std::string_view parameter, float value) {
  parameters.Set(std::string(parameter), value);
  for (size_t layer = 0; layer < current.size(); layer++) {
    const ClipState* state = clips ? clips->FindState(current[layer]) : nullptr;
    if (state && state->speedName == parameter) SetPaceOn(int(layer), state->speed * value);
  }
}

bool Animator::HasState(std::string_view state) const { return clips && clips->FindState(state); }

std::string Animator::CurrentState(int layer) const {
  return layer >= 0 && size_t(layer) < current.size() ? current[size_t(layer)] : "";
}

float Animator::CurrentLength(int layer) const {
  const Clip* clip = ClipOn(layer);
  return clip ? clip->length : 0;
}

float Animator::NormalizedTime(int layer) const {
  float length = CurrentLength(layer);
  return length > 0 ? TimeOn(layer) / length : 0;
}

int Animator::StateHash(std::string_view state) { return int(Encoding::Hash32(state)); }

std::string Animator::StateOf(int hash) const {
  if (clips)
    for (const ClipState& state : clips->states)
      if (StateHash(state.name) == hash) return state.name;
  return "";
}
