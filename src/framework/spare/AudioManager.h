// AudioManager.h: an older way to play sounds and music, which nothing in the game uses now: SoundController has taken its
// place. The player's switches of SoundController count here, too.
#pragma once
#include "framework/core/Singleton.h"
#include "framework/spare/AudioEntries.h"

class AudioManager : public SingletonMono<AudioManager> {
  FIELDS(AudioManager)
  std::vector<Sound> sounds;
  std::vector<MenuSound> menuSounds;
  std::vector<Music> musics;

  void PlaySound(SoundIndex index);
  void PlaySoundOneShot(SoundIndex index);
  void PlaySoundOneShot(SoundIndex index, float volume);
  void PlaySoundLooping(SoundIndex index);  // does nothing if the sound is playing already
  void StopSound(SoundIndex index);
  void StopSoundSmooth(SoundIndex index);  // fades within half a second
  void ResetSoundVolume();

  void PlayMenuSound(MenuSoundIndex index);
  void StopMenuSound(MenuSoundIndex index);
  float GetLengthMenuSound(MenuSoundIndex index) const;
  void StopAllSound();

  // Plays one piece at a time. Does nothing if this piece is playing already.
  void PlayMusic(MusicIndex index);
  void StopMusic();
  void PauseMusic();
  void UnPauseMusic();
  MusicIndex currentMusic = MusicIndex::None;

  // Plays one sound, then a second one. `range`: 0 plays the second one once; otherwise it is repeated for so many
  // twentieths of a second, more and more softly.
  Routine CRPlaySounds(SoundIndex index1, SoundIndex index2, int range = 0);
  // Fades the sound within half of its length, then stops it.
  Routine CRFadeOutSound(SoundIndex index);

  void Awake() override;
};
