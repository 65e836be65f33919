#include "engine/audio/AudioSource.h"

#include "engine/audio/AudioClip.h"

FIELDS_OF(AudioSource, clip, volume, pitch, loop, mute, playOnAwake)

void AudioSource::OnEnable() {
  if (playOnAwake) Play();
}

void AudioSource::OnDisable() { Stop(); }

void AudioSource::Play(float delay) {
  voice.Stop();
  voice = AudioDevice::Play(clip, mute ? 0 : volume, pitch, loop, delay);
}

void AudioSource::PlayOneShot(const Res<AudioClip>& other, float scale) {
  std::erase_if(oneShots, [](const OneShot& each) { return !each.voice.Playing() && !each.voice.Paused(); });
  oneShots.push_back({AudioDevice::Play(other, mute ? 0 : volume * scale, pitch), scale});
}

void AudioSource::Pause(float fade) {
  voice.Pause(fade);
  for (OneShot& each : oneShots) each.voice.Pause(fade);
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
  Apply();
}

void AudioSource::SetMute(bool to) {
  mute = to;
  Apply();
}

void AudioSource::SetPitch(float to) {
  pitch = to;
  voice.SetPitch(to);
  for (OneShot& each : oneShots) each.voice.SetPitch(to);
}

void AudioSource::Apply() {
  voice.SetVolume(mute ? 0 : volume);
  for (OneShot& each : oneShots) each.voice.SetVolume(mute ? 0 : volume * each.scale);
}
