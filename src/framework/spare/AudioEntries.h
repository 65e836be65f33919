// AudioEntries.h: what AudioManager can play. Each entry has an index and a source of its own.
#pragma once
#include "engine/tweens/Tween.h"

class AudioClip;
class AudioSource;

ENUM(SoundIndex, None = -1, ARROW_01, BOOM_01, BOOSTER_ELECTRIC_01, BOOSTER_ELECTRIC_02, BOOSTER_FIRE_01, BOOSTER_FIRE_02,
     BULLET_WHIZZ_01, BULLET_WHIZZ_02, CLOCK_01, CLOCK_02, HIT_BALL_01, HIT_BALL_02, HIT_BALL_03, ITEM_IMPORT_01, LASER_01,
     MAGIC_SPELL_01, PROCESS_BAR_01, RELOAD_01, SCORE_01, SCORE_02, SCORE_03, SCORE_04, SCORE_05, SLOW_01, SOUND_LINE_01,
     SOUND_LINE_02, WARNING_01, STAR_FLY_01, BALL_START_01, BOMB_BALL_01, RAINBOW_BALL_01, RAINBOW_BALL_02, COLLECT_BOOSTER_BOMB_01,
     COLLECT_BOOSTER_BOMB_02, FIREWORK_01, FIREWORK_02, CHANGE_BALL_01, OPEN_GIFTBOX_01, HOLE_OPEN)
ENUM(MenuSoundIndex, None = -1, CLICK_01, HOPE_01, LOSE_01, STAR_01, STAR_02, STAR_03, WIN_01, COLLECT_SCORE_01)
ENUM(MusicIndex, None = -1, MAIN_1, MAIN_2)

// AudioEntry: what sounds, sounds of menus, and pieces of music have in common.
struct AudioEntry {
  FIELDS(AudioEntry)
  Res<AudioClip> clip;
  float volume = 1, pitch = 1;
  Ref<AudioSource> source;

  void Prepare(Object* parent, const std::string& name, bool isLoop);  // makes the source
  void Play();                                                         // from its start, at its volume and pitch
  void PlayOneShot(float atVolume);                                    // over what the source plays already
  void Stop();
};
struct Sound : AudioEntry {
  FIELDS(Sound)
  SoundIndex soundIndex = SoundIndex::None;
  SoundIndex Index() const { return soundIndex; }
  bool isLoop = false;
  float usualVolume = 1;

  void Play();
  void StopSmooth();  // fades within half a second

 private:
  Tween fade;
};
struct MenuSound : AudioEntry {
  FIELDS(MenuSound)
  MenuSoundIndex soundIndex = MenuSoundIndex::None;
  MenuSoundIndex Index() const { return soundIndex; }
};
struct Music : AudioEntry {
  FIELDS(Music)
  MusicIndex musicIndex = MusicIndex::None;
  MusicIndex Index() const { return musicIndex; }
};
