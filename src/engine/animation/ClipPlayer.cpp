/*
 * Keeps to one layer of the base class: a name is looked up in the set and handed to Begin with
 * the clip's own wrap mode.
 */
#include "engine/animation/ClipPlayer.h"

#include "engine/animation/Clip.h"

FIELDS_OF(ClipPlayer, clip, playAtStart)

static constexpr int ONLY_LAYER = 0;

void ClipPlayer::OnEnable() {
  if (playAtStart) Play();
}

Playing ClipPlayer::Play() {
  const bool playsFirst = clip.empty() && clips && !clips->clips.empty();
  return Play(playsFirst ? clips->clips[0]->name : clip);
}

Playing ClipPlayer::Play(std::string_view name, bool force) {
  // A clip that has ended no longer counts as running, so its name starts it again even without
  // `force`.
  if (!force && IsPlaying(name)) return PlayingOn(ONLY_LAYER);
  const Res<Clip> found = FindClip(name);
  return found ? Begin(ONLY_LAYER, found, found->wrap) : Missing("has no clip", name);
}

Playing ClipPlayer::CrossFade(std::string_view name, float seconds) {
  // Otherwise a repeated call would begin the fade anew each time, from a pose that is already
  // mixed.
  if (IsPlaying(name)) return PlayingOn(ONLY_LAYER);
  const Res<Clip> found = FindClip(name);
  return found ? Begin(ONLY_LAYER, found, found->wrap, 0, seconds) : Missing("has no clip", name);
}

void ClipPlayer::Stop() { StopLayer(ONLY_LAYER); }
bool ClipPlayer::IsPlaying() const { return RunningOn(ONLY_LAYER); }
bool ClipPlayer::IsPlaying(std::string_view name) const { return RunningOn(ONLY_LAYER) && ClipOn(ONLY_LAYER)->name == name; }
float ClipPlayer::Time() const { return TimeOn(ONLY_LAYER); }
void ClipPlayer::SetTime(float seconds) { SetTimeOn(ONLY_LAYER, seconds); }
