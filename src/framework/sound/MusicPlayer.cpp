/*
 * Keeps a source for each interrupted piece, so that the piece can go on where it was paused. Play
 * picks the source, pauses the others and makes it `playing`, the one that fades act on. A timed
 * hush runs as a routine that raises the music at its end, so each new Play, Hush or Raise stops
 * that routine first.
 */
#include "framework/sound/MusicPlayer.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/tweens/Tween.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(MusicPlayer)

static constexpr float RAISING_SECONDS = 1.5f;

// With music switched off a piece may still run, but at volume 0.
float MusicPlayer::Volume() const {
  constexpr float SOFTER_THAN_EFFECTS = 0.5f;
  return SoundController::IsMusicOn() ? present.Volume * SOFTER_THAN_EFFECTS : 0;
}

// ---- Pieces

void MusicPlayer::Play(const SoundInfo& piece) {
  present = piece;
  Play();
}

// The source that has this piece already, or else one that is free.
AudioSource* MusicPlayer::SourceFor(const Res<AudioClip>& clip) {
  for (const Ref<AudioSource>& source : sources)
    if (source->clip == clip) return source;
  // A paused source isn't free: it holds the place of an interrupted piece.
  for (const Ref<AudioSource>& source : sources)
    if (!source->IsPlaying() && !source->IsPaused()) return source;
  sources.push_back(Object::Create("bgSound", object)->Add<AudioSource>());
  return sources.back();
}

void MusicPlayer::Play() {
  constexpr float FADING_SECONDS = 0.3f;  // from one piece to the next
  hushing.Stop();
  const Res<AudioClip>& clip = present.GetClip();
  playing = SourceFor(clip);
  for (const Ref<AudioSource>& other : sources)
    if (other != playing && other->IsPlaying()) other->Pause(FADING_SECONDS);

  // A fade still running on this source would overwrite the volume set next.
  Tweens::Kill(playing.Get());
  playing->SetVolume(Volume());
  if (playing->IsPlaying()) return;
  playing->loop = true;
  playing->clip = clip;
  if (playing->IsPaused()) playing->Resume();
  else playing->Play();
}

void MusicPlayer::Stop() {
  for (const Ref<AudioSource>& source : sources) source->Stop();
}
void MusicPlayer::Pause() {
  for (const Ref<AudioSource>& source : sources) source->Pause();
}
void MusicPlayer::Resume() {
  if (playing) playing->Resume();
}

// ---- Silence

void MusicPlayer::Fade(float volume, float seconds) {
  if (!playing) return;
  Tweens::Kill(playing.Get());  // ends an earlier fade
  Tweens::Field<&AudioSource::Volume, &AudioSource::SetVolume>(playing, volume, seconds)
      .SetEase(volume > 0 ? eEase::OutQuad : eEase::InQuad);  // Both ways the music is loud for most of the time.
}

void MusicPlayer::Hush(float seconds, float fading) {
  hushing.Stop();
  hushing = StartRoutine(CRHush(seconds, fading));
}

// The piece runs on silently, so after Raise it is heard from a later point.
void MusicPlayer::Hush() {
  hushing.Stop();
  Fade(0, HUSH);
}

void MusicPlayer::Raise() {
  hushing.Stop();
  Fade(Volume(), RAISING_SECONDS);
}

// The wait includes the fade: 2 seconds with a fade of 0.3 leave 1.7 of silence. Volume is asked
// afterwards, so a setting changed meanwhile counts.
Routine MusicPlayer::CRHush(float seconds, float fading) {
  Fade(0, fading);
  co_await Seconds(seconds);
  Fade(Volume(), RAISING_SECONDS);
}
