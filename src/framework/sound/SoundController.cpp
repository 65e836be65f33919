// SoundController.cpp: loads the clips, keeps the settings, and plays effects.
#include "framework/sound/SoundController.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Worker.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "framework/util/ScreenShape.h"

FIELDS_OF(SoundController, menu, menu2, song1, song2, ingameBgMiner, ingameBgJungle, ingameBgBoss, ingameBgBoss2, bubble_fall,
          CLICK_01, COLLECT_BOOSTER_BOMB_01, COLLECT_BOOSTER_BOMB_02, STAR_FLY_01, HOPE_01, CLOCK_01, clear_star1, clear_star2,
          clear_star3, common_button, common_fill, common_getcoin, common_getitem, item_firecracker, play_clear, play_fail,
          play_progress, play_ready, play_star1, play_star2, play_star3, popup_in, popup_out, popup_outofmoves, reward_get,
          reward_spin, reward_spin2, open_pack, open_chest, explosion_grenade, bubble_bounce, clear_gift)

// ---- Start

static std::vector<std::pair<std::string, SoundInfo*>> SlotsOf(SoundController* controller) {
  std::vector<std::pair<std::string, SoundInfo*>> slots;
  for (const FieldInfo& field : SoundController::StaticType().fields)
    slots.emplace_back(field.name, static_cast<SoundInfo*>(field.In(static_cast<void*>(controller))));
  return slots;
}

void SoundController::Awake() {
  ManualSingletonMono::Awake();
  music = object->Add<MusicPlayer>();
  for (auto& [name, slot] : SlotsOf(this)) slot->usualClip = "Sounds/" + name;
  SetIsMusicOn(Preferences::GetInt("IsMusicOn", 1) == 1);
  SetIsSoundOn(Preferences::GetInt("IsSoundOn", 1) == 1);
  SetIsVibration(Preferences::GetInt("IsVibration", 1) == 1);
  SetIsNightMode(Preferences::GetInt("IsNightMode", 0) == 1);
}

void SoundController::Start() {
  SetIsColorblind(Preferences::GetInt("IsColorblind", 0) == 1);
  StartRoutine(CRLoadClips());
}

// Reads all clips on another thread, so that no sound comes late when it is first needed.
Routine SoundController::CRLoadClips() {
  std::vector<SoundInfo*> waiting;
  std::vector<std::string> files;
  for (auto& [name, slot] : SlotsOf(this)) {
    if (slot->usualClip.empty() || slot->Clip) continue;
    waiting.push_back(slot);
    files.push_back(Resources::PathOf(slot->usualClip, ".ogg"));
  }
  std::vector<Res<AudioClip>> clips = co_await OnWorker([](const std::vector<std::string>& files) {
    std::vector<Res<AudioClip>> clips;
    for (const std::string& file : files) clips.push_back(file.empty() ? nullptr : AudioClip::FromFile(file));
    return clips;
  }, files);
  for (size_t i = 0; i < clips.size(); i++) {
    // The sound was played meanwhile, or got another clip.
    const bool hasClipNow = waiting[i]->usualClip.empty() || waiting[i]->Clip;
    if (hasClipNow) continue;
    if (clips[i]) AudioClip::Prepare(waiting[i]->usualClip, clips[i]);
    waiting[i]->GetClip();
  }
}

// ---- Settings

// Switched off, all sounds stop at once, except the click of the switch itself.
void SoundController::SetIsSoundOn(bool on) {
  isSoundOn = on;
  if (I && !on)
    for (const Ref<AudioSource>& source : I->audioSources)
      if (source->clip != I->common_button.Clip) source->Stop();
  Preferences::SetInt("IsSoundOn", on);
  OnSoundChanged(on);
}

void SoundController::SetIsMusicOn(bool on) {
  isMusicOn = on;
  if (I && on) I->PlayBackgroundMusic();
  else if (I) I->StopBackgroundMusic();
  Preferences::SetInt("IsMusicOn", on);
  OnBgmVolumeChanged();
}

void SoundController::SetIsVibration(bool on) {
  isVibration = on;
  Preferences::SetInt("IsVibration", on);
}

void SoundController::SetIsColorblind(bool on) {
  isColorblind = on;
  Preferences::SetInt("IsColorblind", on);
  OnColorblindChanged(on);
}

bool SoundController::IsNightMode() { return isNightMode && offersNight && offersNight(); }

void SoundController::SetIsNightMode(bool on) {
  isNightMode = on;
  Preferences::SetInt("IsNightMode", on);
  OnNightModeChanged(on);
}

// ---- Effects

// The slot of the same name.
SoundInfo* SoundController::GetSoundInfo(eSoundInfoType soundType) {
  const FieldInfo* slot = StaticType().FindField(NameOf(soundType));
  return slot ? static_cast<SoundInfo*>(slot->In(static_cast<void*>(this))) : nullptr;
}

// `volume` is a part of the volume that the slot has in the scene.
static SoundInfo* Prepare(SoundInfo* sound, float volume) {
  if (!sound) return nullptr;
  sound->CheckOriginVolume();
  sound->Volume = sound->originVolume * volume;
  return sound;
}

void SoundController::PlaySound(eSoundInfoType soundType, float volume, float delay) {
  if (SoundInfo* sound = Prepare(GetSoundInfo(soundType), volume)) PlaySoundEffect(*sound, delay);
}

void SoundController::PlaySoundOne(eSoundInfoType soundType, float volume, float lockTime) {
  if (SoundInfo* sound = Prepare(GetSoundInfo(soundType), volume)) SoundExt::PlaySoundOne(*sound, lockTime);
}

void SoundController::StopSoundOne(eSoundInfoType soundType) {
  if (SoundInfo* sound = GetSoundInfo(soundType)) StopSoundEffect(*sound);
}

void SoundController::PlayTapSound(eSoundInfoType soundType) {
  if (!muteEffects) tapSound.Ask(soundType);
}

void SoundController::LateUpdate() {
  const eSoundInfoType sound = tapSound.Take(lastEffect);
  if (sound != eSoundInfoType::None) PlaySound(sound);
}

// A source that plays nothing. Makes a new one if all are busy.
AudioSource* SoundController::FreeSource() {
  for (const Ref<AudioSource>& source : audioSources)
    if (!source->IsPlaying()) return source;
  audioSources.push_back(Object::Create("sound", object)->Add<AudioSource>());
  return audioSources.back();
}

void SoundController::PlaySoundEffect(SoundInfo& sound, float delay) {
  if (!isSoundOn || muteEffects) return;
  AudioSource* source = FreeSource();
  source->clip = sound.GetClip();
  source->SetVolume(sound.Volume);
  source->Play(std::max(delay, 0.0f));
  if (delay <= 0) lastEffect = Engine::FrameCount();
}

void SoundController::StopSoundEffect(const SoundInfo& sound) {
  for (const Ref<AudioSource>& source : audioSources)
    if (source->clip == sound.Clip) source->Stop();
}

// ---- Music

void SoundController::PlayMusic(eSoundInfoType soundType) {
  if (const SoundInfo* sound = GetSoundInfo(soundType)) PlayBackgroundMusic(*sound);
}

void SoundController::PlayMusicLoop(int levelIndex) { PlayBackgroundMusic(menu); }

void SoundController::CheckChangeBGM(int oldLevelIndex, int newLevelIndex) {
  constexpr int LEVELS_BETWEEN_CHANGES = 500;
  if (newLevelIndex % LEVELS_BETWEEN_CHANGES == 0) PlayMusicLoop(oldLevelIndex);
}

void SoundController::PlayBackgroundMusic(const SoundInfo& sound) { music->Play(sound); }
void SoundController::PlayBackgroundMusic() { music->Play(); }
void SoundController::StopBackgroundMusic() { music->Stop(); }
void SoundController::PauseBackgroundMusic() { music->Pause(); }
void SoundController::ResumeBackgroundMusic() { music->Resume(); }
void SoundController::HushMusic(float seconds, float fading) { music->Hush(seconds, fading); }
void SoundController::HushMusic() { music->Hush(); }
void SoundController::RaiseMusic() { music->Raise(); }

// ---- Vibration

void SoundController::RunVibration(eHaptic haptic) {
  if (isVibration && !SharedHelper::isIpad()) Haptics::Play(haptic);
}
void SoundController::RunVibration(int vibrationCase) {
  if (isVibration && playCase) playCase(vibrationCase);
}

// ---- Slots

void SoundExt::PlaySound(SoundInfo& sound, float delay) { SoundController::I->PlaySoundEffect(sound, delay); }

void SoundExt::PlaySoundOne(SoundInfo& sound, float lockTime) {
  if (Clock::Time() - sound.lastStart < double(lockTime)) return;
  sound.lastStart = Clock::Time();
  PlaySound(sound);
}

void SoundExt::StopSoundOne(const SoundInfo& sound) { SoundController::I->StopSoundEffect(sound); }
void SoundExt::PlayMusicLoop(const SoundInfo& sound) { SoundController::I->PlayBackgroundMusic(sound); }
