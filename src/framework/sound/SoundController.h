// SoundController.h: plays the game's sound effects and music, and keeps the player's settings for them.
//
//   SoundController::I->PlaySound(eSoundInfoType::common_getcoin);
//   SoundExt::PlaySound(SoundController::I->CLICK_01);
//   SoundController::SetIsMusicOn(false);
//
// Each sound is a slot: a field of this class. It plays the file assets/Sounds/<name of the field>, unless the scene gives
// it another clip.
#pragma once
#include "engine/core/Event.h"
#include "framework/core/SavedSwitch.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "framework/sound/MusicPlayer.h"
#include "framework/sound/TapSound.h"

class AudioSource;

class SoundController : public ManualSingletonMono<SoundController> {
  FIELDS(SoundController)
  SoundInfo menu, menu2, song1, song2, ingameBgMiner, ingameBgJungle, ingameBgBoss, ingameBgBoss2;  // music
  SoundInfo bubble_fall, CLICK_01, COLLECT_BOOSTER_BOMB_01, COLLECT_BOOSTER_BOMB_02, STAR_FLY_01, HOPE_01, CLOCK_01;
  SoundInfo clear_star1, clear_star2, clear_star3, common_button, common_fill, common_getcoin, common_getitem;
  SoundInfo item_firecracker, play_clear, play_fail, play_progress, play_ready, play_star1, play_star2, play_star3;
  SoundInfo popup_in, popup_out, popup_outofmoves, reward_get, reward_spin, reward_spin2, open_pack, open_chest;
  SoundInfo explosion_grenade, bubble_bounce, clear_gift;

  // ---- The player's settings. Each is kept as a preference of its own
  static bool IsSoundOn() { return isSoundOn.IsOn(); }
  static bool IsMusicOn() { return isMusicOn.IsOn(); }
  static bool IsVibration() { return isVibration.IsOn(); }
  static bool IsColorblind() { return isColorblind.IsOn(); }
  static bool IsNightMode();                      // false in editions without a night mode, whatever the player has set
  static inline bool (*offersNight)() = nullptr;  // Has this edition a night mode? Handed in by the game.
  static void SetIsSoundOn(bool on);
  static void SetIsMusicOn(bool on);
  static void SetIsVibration(bool on);
  static void SetIsColorblind(bool on);
  static void SetIsNightMode(bool on);
  static inline constinit Event<bool> OnSoundChanged, OnColorblindChanged;
  static inline constinit Event<bool> OnNightModeChanged;
  static inline constinit Event<> OnBgmVolumeChanged;  // Music was switched on or off.

  // ---- Effects. Types without a slot are silent. `volume` is a part of the slot's own, `delay` and `lockTime` are seconds
  void PlaySound(eSoundInfoType soundType, float volume = 1, float delay = 0);
  // Does nothing if the sound was started by this function less than `lockTime` ago.
  void PlaySoundOne(eSoundInfoType soundType, float volume, float lockTime);
  void StopSoundOne(eSoundInfoType soundType);
  void PlaySoundEffect(SoundInfo& sound, float delay = 0, float volume = 1);
  void StopSoundEffect(const SoundInfo& sound);
  // The sound of a tap. It is only heard if the tap doesn't start any other effect. If a tap asks for several sounds, one of
  // them is heard: best a special one, else that of a menu that opens, then of one that closes, and last that of the button.
  void PlayTapSound(eSoundInfoType soundType);
  // An effect begins in this frame, so a tap isn't heard besides.
  static void NoteEffect();
  // While this is set no new effect is heard. The player's setting doesn't change.
  bool muteEffects = false;

  // ---- Music: see MusicPlayer.h
  void PlayMusic(eSoundInfoType soundType);
  void PlayMusicLoop(int levelIndex);                         // plays the music of the menus, whatever the level is
  void CheckChangeBGM(int oldLevelIndex, int newLevelIndex);  // does the same at every 500th level
  void PlayBackgroundMusic(const SoundInfo& sound);
  void PlayBackgroundMusic();  // plays the last piece again, or goes on with it if it was paused
  void StopBackgroundMusic();
  Ref<AudioSource> currentBackgroundSource() const { return music->Playing(); }
  void PauseBackgroundMusic();
  void ResumeBackgroundMusic();
  Ref<MusicPlayer> music;  // can also fall silent for a while

  // ---- Vibration. Does nothing if the player has switched it off
  static void RunVibration(eHaptic haptic);
  // Calls `playCase`, which knows how each numbered case feels.
  static void RunVibration(int vibrationCase);
  static inline void (*playCase)(int vibrationCase) = nullptr;

  // Null if the type has no slot.
  SoundInfo* GetSoundInfo(eSoundInfoType soundType);

  void Awake() override;
  void Start() override;
  void LateUpdate() override;

 private:
  AudioSource* FreeSource();
  Routine CRLoadClips();

  using eUsual = SavedSwitch::eUsual;
  static inline SavedSwitch isSoundOn{"IsSoundOn", eUsual::On}, isMusicOn{"IsMusicOn", eUsual::On};
  static inline SavedSwitch isVibration{"IsVibration", eUsual::On};
  static inline SavedSwitch isColorblind{"IsColorblind", eUsual::Off}, isNightMode{"IsNightMode", eUsual::Off};

  static inline int64_t lastEffect = -1;       // the number of the frame in which the newest effect began
  std::vector<Ref<AudioSource>> audioSources;  // for effects
  TapSound tapSound;
};

// The same for a slot. SoundExt::PlaySound(sound) is short for SoundController::I->PlaySoundEffect(sound), and so are the others.
namespace SoundExt {
void PlaySound(SoundInfo& sound, float delay = 0);
void PlaySoundOne(SoundInfo& sound, float lockTime);
void StopSoundOne(const SoundInfo& sound);
void PlayMusicLoop(const SoundInfo& sound);
}  // namespace SoundExt
