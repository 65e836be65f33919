// SoundController.h: plays the game's effects and music, and keeps the player's settings.
//
//   SoundController::I->PlaySound(eSoundInfoType::common_getcoin);
//   SoundExt::PlaySound(SoundController::I->CLICK_01);
//   SoundController::SetIsMusicOn(false);
//
// A slot plays the clip "Sounds/<its name>", unless the scene gives it another.
#pragma once
#include "engine/core/Event.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "framework/sound/SoundInfo.h"

class AudioSource;

class SoundController : public ManualSingletonMono<SoundController> {
  FIELDS(SoundController)
  SoundInfo menu, menu2, song1, song2, ingameBgMiner, ingameBgJungle, ingameBgBoss, ingameBgBoss2;  // music
  SoundInfo bubble_fall, CLICK_01, COLLECT_BOOSTER_BOMB_01, COLLECT_BOOSTER_BOMB_02, STAR_FLY_01, HOPE_01, CLOCK_01;
  SoundInfo clear_star1, clear_star2, clear_star3, common_button, common_fill, common_getcoin, common_getitem;
  SoundInfo item_firecracker, play_clear, play_fail, play_progress, play_ready, play_star1, play_star2, play_star3;
  SoundInfo popup_in, popup_out, popup_outofmoves, reward_get, reward_spin, reward_spin2, open_pack, open_chest;
  SoundInfo explosion_grenade, bubble_bounce, clear_gift;

  // ---- Settings, kept as preferences under their names
  static bool IsSoundOn() { return isSoundOn; }
  static bool IsMusicOn() { return isMusicOn; }
  static bool IsVibration() { return isVibration; }
  static bool IsColorblind() { return isColorblind; }
  static bool IsNightMode();  // only when the game offers it: `offersNight`
  static inline bool (*offersNight)() = nullptr;
  static void SetIsSoundOn(bool on);
  static void SetIsMusicOn(bool on);
  static void SetIsVibration(bool on);
  static void SetIsColorblind(bool on);
  static void SetIsNightMode(bool on);
  static inline constinit Event<bool> OnSoundChanged, OnColorblindChanged;
  static inline constinit Event<bool> OnNightModeChanged;
  static inline constinit Event<> OnBgmVolumeChanged;  // music was switched on or off

  // ---- Effects. Those of a type without a slot are silent.
  void PlaySound(eSoundInfoType soundType, float volume = 1, float delay = 0);
  // Not again within so many seconds of its last start.
  void PlaySoundOne(eSoundInfoType soundType, float volume, float lockTime);
  void StopSoundOne(eSoundInfoType soundType);
  void PlaySoundEffect(SoundInfo& sound, float delay = 0);
  void StopSoundEffect(const SoundInfo& sound);
  // What a tap sounds like, unless what it leads to begins with a sound of its own. Of several in one frame only one is heard:
  // a special one, a menu that opens, one that closes, then the button.
  void PlayTapSound(eSoundInfoType soundType);
  static inline int64_t lastEffect = -1;  // the frame in which the newest one began
  // Silences new effects without touching the player's setting.
  bool muteEffects = false;

  // ---- Music: one piece at a time, without end; a piece that returns goes on where it was left. Switched off it stops.
  void PlayMusic(eSoundInfoType soundType);
  void PlayMusicLoop(int levelIndex);                           // that of the menus
  void CheckChangeBGM(int oldLevelIndex, int newLevelIndex);    // starts it anew at every 500th level
  void PlayBackgroundMusic(const SoundInfo& sound);
  void PlayBackgroundMusic();                                   // the last one again; a paused one goes on
  void StopBackgroundMusic();
  Ref<AudioSource> currentBackgroundSource() const { return musicPlaying; }
  void PauseBackgroundMusic();
  void ResumeBackgroundMusic();
  static constexpr float HUSH = 0.3f;                           // seconds
  void HushMusic(float seconds, float fading = HUSH);           // makes room for a fanfare
  void HushMusic();                                             // until RaiseMusic, or until another piece begins
  void RaiseMusic();

  // ---- Vibration, when the player wants it
  static void RunVibration(eHaptic haptic);
  static void RunVibration(int vibrationCase);  // as `playCase` plays this case
  static inline void (*playCase)(int vibrationCase) = nullptr;

  // None when the type has no slot.
  SoundInfo* GetSoundInfo(eSoundInfoType soundType);

  void Awake() override;
  void Start() override;
  void LateUpdate() override;

 private:
  // The first one that is silent, or a new one.
  AudioSource* FreeSource(std::vector<Ref<AudioSource>>& sources, const char* name);
  Routine CRLoadClips();
  Routine CRHush(float seconds, float fading);
  void FadeMusic(float volume, float seconds);
  float MusicVolume() const { return isMusicOn ? curBackgroundMusic.Volume * 0.5f : 0; }

  static inline bool isVibration = true, isSoundOn = true, isMusicOn = true;
  static inline bool isColorblind = false, isNightMode = false;

  std::vector<Ref<AudioSource>> backgroundSource, audioSources;
  Ref<AudioSource> musicPlaying;
  SoundInfo curBackgroundMusic;
  eSoundInfoType tapSound = eSoundInfoType::None;
  int64_t tapFrame = 0;
  RoutineHandle crHush;
};

namespace SoundExt {
void PlaySound(SoundInfo& sound, float delay = 0);
void PlaySoundOne(SoundInfo& sound, float lockTime);
void StopSoundOne(const SoundInfo& sound);
void PlayMusicLoop(const SoundInfo& sound);
}  // namespace SoundExt
