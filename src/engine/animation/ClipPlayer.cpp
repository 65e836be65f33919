#include "engine/animation/ClipPlayer.h"

#include "engine/animation/Clip.h"

FIELDS_OF(ClipPlayer, clip, playAtStart)

void ClipPlayer::OnEnable() {
  if (playAtStart) Play();
}

Playing ClipPlayer::Play() {
  if (clip.empty() && clips && !clips->clips.empty()) return Play(clips->clips[0]->name);
  return Play(clip);
}

Playing ClipPlayer::Play(std::string_view name, bool force) {
  if (!force && IsPlaying(name)) return PlayingOn(0);
  Res<Clip> found = FindClip(name);
  return found ? Begin(0, found, found->wrap) : Missing("has no clip", name);
}

Playing ClipPlayer::CrossFade(std::string_view name, float seconds) {
  if (IsPlaying(name)) return PlayingOn(0);
  Res<Clip> found = FindClip(name);
  return found ? Begin(0, found, found->wrap, 0, seconds) : Missing("has no clip", name);
}

void ClipPlayer::Stop() { StopLayer(0); }
bool ClipPlayer::IsPlaying() const { return RunningOn(0); }
bool ClipPlayer::IsPlaying(std::string_view name) const { return RunningOn(0) && ClipOn(0)->name == name; }
float ClipPlayer::Time() const { return TimeOn(0); }
void ClipPlayer::SetTime(float seconds) { SetTimeOn(0, seconds); }
