// CoreGameSound.h: the sounds of a level, by name. Names are files below Sounds/Level; "match" and "hit" are families.
#pragma once
#include "framework/core/Singleton.h"

class AudioClip;
class AudioSource;

class CoreGameSound : public SingletonMono<CoreGameSound> {
  FIELDS(CoreGameSound)
  std::vector<std::string> names;   // of all entries
  Map<std::string, float> volumes;  // where it is not 1

  // What two chains ask for in one frame starts once: together they would only be too loud.
  AudioSource* PlaySound(std::string_view name, float volume = 1);
  AudioSource* PlaySoundLoop(std::string_view name) { return Play(name, true); }
  // Not again within the lock time, in seconds of the game.
  AudioSource* PlaySoundOne(std::string_view name, float lockTime = 0.1f);
  // One of several that are counted: each that follows within a moment sounds a step higher, or lower.
  AudioSource* PlayRising(std::string_view name) { return PlayStep(name, false); }
  AudioSource* PlayFalling(std::string_view name) { return PlayStep(name, true); }
  // Not again until Stop.
  AudioSource* PlaySoundLoopOne(std::string_view name);
  void Stop(std::string_view name);
  void Fade(std::string_view name, float time);
  bool IsPlaying(std::string_view name) const;
  void PauseAll();
  void ResumeAll();
  void StopAll();
  // The level stands or has ended: what loops in it is silent until WakeLoops, whoever resumes all else.
  void RestLoops();
  void WakeLoops();

  // Variants are numbered from 1: match1, match2, …
  void PlayVariant(std::string_view family, int index, float pitch = 1);  // from 0; the last one beyond it
  void PlayRandom(std::string_view family);                               // never the same twice in a row
  // Combos climb, and so do the gun's hits in a row, this one included. Without a gun, as when a boomerang takes ball after
  // ball, they climb on from the last one.
  void PlayMatch(int combo, int hits = 0);
  float matchPitch = 1;  // so that they fit the level's music
  int VariantCount(std::string_view family) const;

  // While one lives, what begins sounds from farther away: that is the opponent. For one sound, as in a routine that waits:
  // CoreGameSound::FromAfar(isBot)->PlaySound("Arrow01")
  class FromAfar {
   public:
    explicit FromAfar(bool isAfar) : before(std::exchange(afar, afar || isAfar)) {}
    ~FromAfar() { afar = before; }
    FromAfar(const FromAfar&) = delete;
    CoreGameSound* operator->() const { return &*I; }

   private:
    bool before;
  };

  void Awake() override;

 private:
  AudioSource* Play(std::string_view name, bool loop, float pitch = 1, float volume = 1);
  void Mute(bool isSoundOn);
  AudioSource* PlayOnce(std::string_view name, float pitch, float volume = 1);
  AudioSource* PlayStep(std::string_view name, bool falls);
  AudioSource* FreeSource();
  AudioSource* SourceOf(std::string_view name) const;
  Res<AudioClip> ClipOf(std::string_view name) const;
  struct Entry {
    std::string name;
    float startTime = -1000;
    double steppedAt = -1000;  // in real time, like the flights
    int step = 0;
    int64_t frame = -1;   // of its last start
    int variant = -1;     // of a family: the last random one
    bool looping = false;
  };
  Entry& EntryOf(std::string_view name);

  static inline bool afar = false;
  bool isResting = false;  // see RestLoops
  int hitsInRow = 0;
  std::vector<Ref<AudioSource>> soundFxList;
  std::vector<Entry> entries;
};

// CoreGameSoundExt::PlaySound("swap") and so on, also where there is no level.
namespace CoreGameSoundExt {
inline void PlaySound(std::string_view name) { CoreGameSound::I->PlaySound(name); }
inline void PlaySoundOne(std::string_view name) { CoreGameSound::I->PlaySoundOne(name); }
inline void PlayRising(std::string_view name) { CoreGameSound::I->PlayRising(name); }
inline void PlayFalling(std::string_view name) { CoreGameSound::I->PlayFalling(name); }
inline void PlaySoundLoopOne(std::string_view name) { CoreGameSound::I->PlaySoundLoopOne(name); }
inline void Stop(std::string_view name) { CoreGameSound::I->Stop(name); }
}  // namespace CoreGameSoundExt

// GameVibration: the pulse of matches. The plain one is silent.
class GameVibration : public SingletonMono<GameVibration> {
  FIELDS(GameVibration)
  virtual void ShootVibration() {}
  virtual void MatchVibration() {}
};
class FullGameVibration : public GameVibration {
  FIELDS(FullGameVibration)
  void ShootVibration() override;
  void MatchVibration() override;
};
