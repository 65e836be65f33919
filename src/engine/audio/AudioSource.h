// AudioSource.h: a place that plays sounds: one clip of its own, and any number beside it. Muting lets them run on.
#pragma once
#include "engine/audio/AudioDevice.h"
#include "engine/scene/Component.h"

class AudioSource : public Component {
  FIELDS(AudioSource)
  Res<AudioClip> clip;
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  bool mute = false;
  bool playOnAwake = false;

  void Play(float delay = 0);
  void PlayOneShot(const Res<AudioClip>& other, float scale = 1);
  void Pause(float fade = Voice::FADE);
  void Resume();
  void Stop();  // also what PlayOneShot started
  bool IsPlaying() const { return voice.Playing(); }
  bool IsPaused() const { return voice.Paused(); }
  float Time() const { return voice.Time(); }
  float Volume() const { return volume; }
  void SetVolume(float to);
  void SetPitch(float to);
  void SetMute(bool to);

  void OnEnable() override;
  void OnDisable() override;

 private:
  struct OneShot {
    Voice voice;
    float scale;
  };
  void Apply();
  Voice voice;
  std::vector<OneShot> oneShots;
};
