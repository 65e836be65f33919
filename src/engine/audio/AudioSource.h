// AudioSource.h: plays one clip of its own, and any number of others beside it.
#pragma once
#include "engine/audio/AudioDevice.h"
#include "engine/scene/Component.h"

class AudioSource : public Component {
  FIELDS(AudioSource)
  Res<AudioClip> clip;
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  bool mute = false;  // Sounds run on unheard.
  bool playOnAwake = false;

  // Plays the clip, after a delay in seconds. If it plays already, it begins anew.
  void Play(float delay = 0);
  // Plays another clip beside all that plays. `scale` is multiplied with the source's volume.
  void PlayOneShot(const Res<AudioClip>& other, float scale = 1);

  // These three also reach what PlayOneShot has started.
  void Pause(float fadeSeconds = Voice::FADE_SECONDS);
  void Resume();
  void Stop();

  // These three are about the source's own clip only.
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
  float HeardVolume() const { return mute ? 0 : volume; }
  void UpdateVolumes();

  Voice voice;  // of the source's own clip
  std::vector<OneShot> oneShots;
};
