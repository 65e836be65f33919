// MusicPlayer.h: plays one piece of music at a time, in a loop. When an earlier piece returns, it goes on where it was interrupted.
#pragma once
#include "engine/scene/Component.h"
#include "framework/sound/SoundInfo.h"

class AudioSource;

class MusicPlayer : public Component {
  FIELDS(MusicPlayer)
  static constexpr float HUSH = 0.3f;  // seconds in which the music fades

  void Play(const SoundInfo& piece);
  // Plays the last piece again, or goes on with it if it was paused.
  void Play();
  void Stop();
  void Pause();
  void Resume();

  // Silences the music for so many seconds, for example while a fanfare plays.
  void Hush(float seconds, float fading = HUSH);
  // Silences the music until Raise is called, or another piece begins.
  void Hush();
  void Raise();

  Ref<AudioSource> Playing() const { return playing; }

 private:
  AudioSource* SourceFor(const Res<AudioClip>& clip);
  Routine CRHush(float seconds, float fading);
  void Fade(float volume, float seconds);
  float Volume() const;

  SoundInfo present;
  std::vector<Ref<AudioSource>> sources;  // one for each piece that was played, if others were playing then
  Ref<AudioSource> playing;  // one of them
  RoutineHandle hushing;
};
