// PlayingSound.h: one playing sound. It runs by the clock, whether or not it has a place in the mixer and can be heard.
// AudioDevice.cpp keeps all of them.
#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioDevice.h"

class PlayingSound {
 public:
  PlayingSound(uint32_t id, const Res<AudioClip>& clip, const AudioDevice::Options& options);

  uint32_t Id() const { return id; }
  const AudioClip& Clip() const { return *clip; }
  // Neither music nor anything else that lasts.
  bool IsEffect() const { return !options.loop && clip->IsShort(); }
  bool IsPaused() const { return isPaused; }
  // Brings the time up to date. The questions about it need that.
  void FollowClock();
  // How far it has come, in seconds of the clip; below 0 while it waits for its delay.
  double Time() const { return time; }
  bool HasEnded() const { return !options.loop && time >= double(clip->Length()); }
  // Until it would end by itself; 0 if it wouldn't, or has ended.
  double SecondsLeft() const { return options.loop || HasEnded() ? 0 : double(clip->Length()) - time; }

  // To be called once a frame, while the game isn't paused. `all` are the sounds beside which it is heard, with itself.
  void Step(const std::vector<PlayingSound>& all);
  void Pause(float fadeSecondsOfPause);
  void Resume();
  void SetVolume(float volume);
  void SetPitch(float pitch);
  // Gives it a place in the mixer as soon as its delay is over and its clip is unpacked.
  void MakeHeard(const std::vector<PlayingSound>& all);
  // Takes it from the mixer. It runs on unheard.
  void Silence();
  bool IsHeard() const { return source != 0; }

 private:
  float Gain() const;
  float ShareBeside(const std::vector<PlayingSound>& all) const;
  void Fade();
  bool IsHeardToItsEnd() const;
  void PlayInMixer(uint32_t buffer);

  uint32_t id;
  Res<AudioClip> clip;
  AudioDevice::Options options;
  double time;
  double timeSet;  // when `time` was right, by Clock::RealTime
  bool isPaused = false;
  uint32_t source = 0;  // its place in the mixer; 0: it isn't heard
  float share = 1;  // how loud it may be beside others that began before it
  float fadeLevel = 1;  // goes to 0 when it is paused, and back to 1
  float fadeSeconds = Voice::FADE_SECONDS;
};
