// CoreGameSound.h: plays short sounds by name, in levels and in many menus.
//
//   CoreGameSound::I->PlaySound("swap");       // the file Sounds/Level/swap
//   CoreGameSoundExt::PlaySound("swap");       // the same, shorter
//   CoreGameSound::I->PlayRandom("hit");       // one of hit1, hit2, … Such files are the variants of a family
//
// The player may have switched sounds off. They start all the same, but are silent, so no caller needs to ask.
#pragma once
#include <map>

#include "framework/core/Singleton.h"

class AudioClip;
class AudioSource;

class CoreGameSound : public SingletonMono<CoreGameSound> {
  FIELDS(CoreGameSound)
  Map<std::string, float> volumes;  // by name, for sounds whose volume is not 1

  // ---- One sound. These return its source. If the sound isn't started, that is the source which plays it already, or null

  // Starts only once in a frame: if two chains ask for the same sound together, it would be too loud.
  AudioSource* PlaySound(std::string_view name, float volume = 1);
  // Starts only if the last start is `lockTime` seconds ago. That is time of the game, which stands still in a pause.
  AudioSource* PlaySoundOne(std::string_view name, float lockTime = 0.1f);
  // For things that are counted, as coins that fly in one by one: each sounds a step higher, or lower, than the one before
  // it. After a pause of a second the row begins anew.
  AudioSource* PlayRising(std::string_view name) { return PlayInRow(name, eRow::Rising); }
  AudioSource* PlayFalling(std::string_view name) { return PlayInRow(name, eRow::Falling); }

  // ---- Loops
  AudioSource* PlaySoundLoop(std::string_view name);
  // Starts only if this loop has been stopped since its last start.
  AudioSource* PlaySoundLoopOne(std::string_view name);

  // ---- Sounds that play
  void Stop(std::string_view name);
  void Fade(std::string_view name, float seconds);
  bool IsPlaying(std::string_view name) const;
  void PauseAll();
  void ResumeAll();  // except loops that RestLoops has silenced
  void StopAll();
  // The level is covered, or over: its loops are silent until WakeLoops.
  void RestLoops();
  void WakeLoops();

  // ---- Variants
  int VariantCount(std::string_view family) const;
  // `index` counts from 0. Beyond the last variant, that one plays.
  void PlayVariant(std::string_view family, int index, float pitch = 1);
  void PlayRandom(std::string_view family);  // never the same variant twice in a row

  // ---- Matches
  // `combo` is 0 for a match that the player has shot, and counts those that follow from it. `hits` counts the shots in a
  // row that have matched, with this one. Without a gun, as when a boomerang takes ball after ball, leave it out: then each
  // match counts as one more. Both let the sound climb.
  void PlayMatch(int combo, int hits = 0);
  float matchPitch = 1;  // tunes matches to the level's music

  // FromAfar: while an object of this class lives, new sounds are softer if they belong to the opponent in a match.
  //
  //   CoreGameSound::FromAfar opponent(isBot);                     for all that follows in this block
  //   CoreGameSound::FromAfar(isBot)->PlaySound("Arrow01");        for one sound, as in a routine that waits afterwards
  class FromAfar {
   public:
    explicit FromAfar(bool isOpponent) : wasAfar(isAfar) { isAfar = wasAfar || isOpponent; }
    ~FromAfar() { isAfar = wasAfar; }
    FromAfar(const FromAfar&) = delete;
    CoreGameSound* operator->() const { return &*I; }

   private:
    bool wasAfar;
  };

  void Awake() override;

 private:
  enum class eRow { Rising, Falling };
  struct PlayOptions {
    float pitch = 1, volume = 1;
    bool isLoop = false;
  };
  // What has to be known of a sound, or of a family, after its start.
  struct History {
    int64_t startFrame = -1;  // PlaySound
    float startTime = -1000;  // PlaySoundOne, in seconds of the game
    double rowTime = -1000;   // PlayRising and PlayFalling, in real seconds
    int rowStep = 0;
    int lastVariant = -1;    // PlayRandom
    bool isLooping = false;  // PlaySoundLoopOne
  };
  AudioSource* Play(std::string_view name, const PlayOptions& options);
  AudioSource* PlayOnceInFrame(std::string_view name, const PlayOptions& options);
  AudioSource* PlayInRow(std::string_view name, eRow row);
  AudioSource* FreeSource();
  AudioSource* SourceOf(std::string_view name) const;
  History& HistoryOf(std::string_view name);
  void OnSoundChanged(bool isSoundOn);

  static inline bool isAfar = false;
  bool areLoopsSilenced = false;
  int hitsInRow = 0;
  std::vector<Ref<AudioSource>> soundFxList;  // used again and again; grows when all of them play
  std::map<std::string, History, std::less<>> histories;  // by name
};

// CoreGameSoundExt::PlaySound("swap") is short for CoreGameSound::I->PlaySound("swap"), and so are the others.
namespace CoreGameSoundExt {
inline void PlaySound(std::string_view name) { CoreGameSound::I->PlaySound(name); }
inline void PlaySoundOne(std::string_view name) { CoreGameSound::I->PlaySoundOne(name); }
inline void PlayRising(std::string_view name) { CoreGameSound::I->PlayRising(name); }
inline void PlayFalling(std::string_view name) { CoreGameSound::I->PlayFalling(name); }
inline void PlaySoundLoopOne(std::string_view name) { CoreGameSound::I->PlaySoundLoopOne(name); }
inline void Stop(std::string_view name) { CoreGameSound::I->Stop(name); }
}  // namespace CoreGameSoundExt
