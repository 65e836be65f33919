/*
 * Plays clips through a source that Prepare makes, so Prepare must run before the other calls.
 * Sound adds a fade-out, which a new Play cancels.
 */
#include "framework/spare/AudioEntries.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"

ENUM_NAMES(SoundIndex)
ENUM_NAMES(MenuSoundIndex)
ENUM_NAMES(MusicIndex)
FIELDS_OF(AudioEntry, clip, volume, pitch)
FIELDS_OF(Sound, soundIndex, isLoop)
FIELDS_OF(MenuSound, soundIndex)
FIELDS_OF(Music, musicIndex)

void AudioEntry::Prepare(Object* parent, const std::string& name, bool isLoop) {
  source = Object::Create(name, parent)->Add<AudioSource>();
  // Play uses the clip handed over here; PlayOneShot passes the entry's present one.
  source->clip = clip;
  source->loop = isLoop;
}
void AudioEntry::Play() {
  source->SetVolume(volume);
  source->SetPitch(pitch);
  source->Play();
}
void AudioEntry::PlayOneShot(float atVolume) {
  source->SetVolume(1);
  source->SetPitch(pitch);
  source->PlayOneShot(clip, atVolume);
}
void AudioEntry::Stop() { source->Stop(); }

void Sound::Play() {
  // A fade still running would go on lowering the volume and then stop the source.
  fade.Kill();
  AudioEntry::Play();
}

void Sound::StopSmooth() {
  constexpr float SECONDS = 0.5f;
  // A repeated request lets the running fade finish.
  if (fade.Running()) return;
  fade = Tweens::Field<&AudioSource::Volume, &AudioSource::SetVolume>(source, 0, SECONDS);
  fade.OnComplete(Do(source, [source = source] { source->Stop(); }));
}
