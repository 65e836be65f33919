/*
 * Plays the source's own clip through one voice, and other clips through a list of one-shots. Play
 * replaces the own voice and leaves the one-shots alone, while pausing, stopping, volume and pitch
 * reach both. Muting sets the heard volume to 0 and stops nothing.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioClip.h"

FIELDS_OF(AudioSource, clip, volume, pitch, loop, mute, playOnAwake)

void AudioSource::OnEnable() {
  if (playOnAwake) Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Play(float delay) {
  voice.Stop();
  voice = AudioDevice::Play(clip, {.volume = HeardVolume(), .pitch = pitch, .delay = delay, .loop = loop});
}

void AudioSource::PlayOneShot(const Res<AudioClip>& other, float scale) {
  // Drops what has ended, so that the list doesn't grow forever. Paused ones stay, or Resume
  // couldn't reach them.
  std::erase_if(oneShots, [](const OneShot& each) { return !each.voice.Playing() && !each.voice.Paused(); });
  const Voice started = AudioDevice::Play(other, {.volume = HeardVolume() * scale, .pitch = pitch});
  oneShots.push_back({started, scale});
}

void AudioSource::Pause(float fadeSeconds) {
  voice.Pause(fadeSeconds);
  for (OneShot& each : oneShots) each.voice.Pause(fadeSeconds);
}

void AudioSource::Resume() {
  voice.Resume();
  for (OneShot& each : oneShots) each.voice.Resume();
}

void AudioSource::Stop() {
  voice.Stop();
  for (OneShot& each : oneShots) each.voice.Stop();
  oneShots.clear();
}

void AudioSource::SetVolume(float to) {
  volume = to;
  UpdateVolumes();
}

void AudioSource::SetMute(bool to) {
  mute = to;
  UpdateVolumes();
}

void AudioSource::UpdateVolumes() {
  voice.SetVolume(HeardVolume());
  // The scale is kept for this: with scale 0.5, a change of volume from 1 to 0.6 takes the sound
  // from 0.5 to 0.3.
  for (OneShot& each : oneShots) each.voice.SetVolume(HeardVolume() * each.scale);
}

void AudioSource::SetPitch(float to) {
  pitch = to;
  voice.SetPitch(to);
  for (OneShot& each : oneShots) each.voice.SetPitch(to);
}
