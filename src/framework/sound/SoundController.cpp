// SoundController.cpp: loads the clips, keeps the settings, and plays effects.
#include "framework/sound/SoundController.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Engine.h"
#include "engine/data/Resources.h"
#include "engine/routines/Worker.h"
#include "framework/screen/ScreenShape.h"

// A slot has to be listed here: the fields of this list are searched for slots, both to name their
// files and to find a sound by its type.
FIELDS_OF(SoundController, menu, menu2, song1, song2, ingameBgMiner, ingameBgJungle, ingameBgBoss, ingameBgBoss2, bubble_fall,
          CLICK_01, COLLECT_BOOSTER_BOMB_01, COLLECT_BOOSTER_BOMB_02, STAR_FLY_01, HOPE_01, CLOCK_01, clear_star1, clear_star2,
          clear_star3, common_button, common_fill, common_getcoin, common_getitem, item_firecracker, play_clear, play_fail,
          play_progress, play_ready, play_star1, play_star2, play_star3, popup_in, popup_out, popup_outofmoves, reward_get,
          reward_spin, reward_spin2, open_pack, open_chest, explosion_grenade, bubble_bounce, clear_gift)

// ---- Start

// Null if the field is no slot.
static SoundInfo* SlotIn(const FieldInfo& field, SoundController* controller) {
  const bool isSlot = field.type == &TypeOf<SoundInfo>();
  return isSlot ? static_cast<SoundInfo*>(field.In(static_cast<void*>(controller))) : nullptr;
}

// The pointers lead into the controller itself, so they hold only as long as it lives.
static std::vector<SoundInfo*> SlotsOf(SoundController* controller) {
  std::vector<SoundInfo*> slots;
  for (const FieldInfo& field : SoundController::StaticType().fields)
    if (SoundInfo* slot = SlotIn(field, controller)) slots.push_back(slot);
  return slots;
}

// The order matters: the setters for music and sound act through `I`, and switching music on or
// off needs the MusicPlayer. Passing the saved values through the setters also tells the listeners
// about them.
void SoundController::Awake() {
  ManualSingletonMono::Awake();
  music = object->Add<MusicPlayer>();
  // The field CLICK_01, for example, gets "Sounds/CLICK_01".
  for (const FieldInfo& field : StaticType().fields)
    if (SoundInfo* slot = SlotIn(field, this)) slot->usualClip = "Sounds/" + field.name;
  SetIsMusicOn(isMusicOn.Saved());
  SetIsSoundOn(isSoundOn.Saved());
  SetIsVibration(isVibration.Saved());
  SetIsNightMode(isNightMode.Saved());
}

void SoundController::Start() {
  SetIsColorblind(isColorblind.Saved());
  StartRoutine(CRLoadClips());
}

// Reads all clips on another thread, so that no sound comes late when it is first needed.
Routine SoundController::CRLoadClips() {
  // Both lists, and later `clips`, run in parallel: entry i belongs to the same slot in all three.
  std::vector<SoundInfo*> waiting;
  std::vector<std::string> files;
  for (SoundInfo* slot : SlotsOf(this)) {
    if (slot->usualClip.empty() || slot->Clip) continue;
    waiting.push_back(slot);
    files.push_back(Resources::PathOf(slot->usualClip, ".ogg"));
  }
  // The worker gets only file names and never touches the slots. An empty name gives a null clip
  // instead of being skipped, which keeps the indices in step.
  std::vector<Res<AudioClip>> clips = co_await OnWorker([](const std::vector<std::string>& files) {
    std::vector<Res<AudioClip>> clips;
    for (const std::string& file : files) clips.push_back(file.empty() ? nullptr : AudioClip::FromFile(file));
    return clips;
  }, files);
  for (size_t i = 0; i < clips.size(); i++) {
    // The sound was played meanwhile, or got another clip.
    const bool hasClipNow = waiting[i]->usualClip.empty() || waiting[i]->Clip;
    if (hasClipNow) continue;
    // Prepare comes first, so that the clip that was just read is at hand when GetClip asks for
    // it.
    if (clips[i]) AudioClip::Prepare(waiting[i]->usualClip, clips[i]);
    waiting[i]->GetClip();
  }
}

// ---- Settings

// Switched off, all sounds stop at once, except the click of the switch itself.
void SoundController::SetIsSoundOn(bool on) {
  isSoundOn.Set(on);
  if (I && !on)
    for (const Ref<AudioSource>& source : I->audioSources)
      if (source->clip != I->common_button.Clip) source->Stop();
  OnSoundChanged(on);
}

void SoundController::SetIsMusicOn(bool on) {
  // Has to come before the music starts, because MusicPlayer takes its volume from this setting
  // and would otherwise begin at 0.
  isMusicOn.Set(on);
  if (I && on) I->PlayBackgroundMusic();
  else if (I) I->StopBackgroundMusic();
  OnBgmVolumeChanged();
}

void SoundController::SetIsVibration(bool on) { isVibration.Set(on); }

void SoundController::SetIsColorblind(bool on) {
  isColorblind.Set(on);
  OnColorblindChanged(on);
}

// Needs the player's wish and the edition's consent. Until the game has handed in offersNight the
// answer is false.
bool SoundController::IsNightMode() { return isNightMode.IsOn() && offersNight && offersNight(); }

void SoundController::SetIsNightMode(bool on) {
  isNightMode.Set(on);
  OnNightModeChanged(on);
}

// ---- Effects

// The slot of the same name.
SoundInfo* SoundController::GetSoundInfo(eSoundInfoType soundType) {
  // The name of the enum value is looked up among the fields, so the two must be spelled alike. A
  // type such as None finds no field and gives null.
  const FieldInfo* field = StaticType().FindField(NameOf(soundType));
  return field ? SlotIn(*field, this) : nullptr;
}

void SoundController::PlaySound(eSoundInfoType soundType, float volume, float delay) {
  if (SoundInfo* sound = GetSoundInfo(soundType)) PlaySoundEffect(*sound, delay, volume);
}

void SoundController::PlaySoundOne(eSoundInfoType soundType, float volume, float lockTime) {
  constexpr float AT_ONCE = 0;
  SoundInfo* sound = GetSoundInfo(soundType);
  // TakeTurn is asked only if there is a slot; when it refuses, nothing is played.
  if (sound && sound->TakeTurn(lockTime)) PlaySoundEffect(*sound, AT_ONCE, volume);
}

void SoundController::StopSoundOne(eSoundInfoType soundType) {
  if (SoundInfo* sound = GetSoundInfo(soundType)) StopSoundEffect(*sound);
}

// Only notes the wish; LateUpdate decides. While effects are muted the wish is dropped, so it
// isn't heard later.
void SoundController::PlayTapSound(eSoundInfoType soundType) {
  if (!muteEffects) tapSound.Ask(soundType);
}

void SoundController::LateUpdate() {
  // By now the frame's updates have run, so lastEffect shows whether the tap has started another
  // effect.
  const eSoundInfoType sound = tapSound.Take(lastEffect);
  if (sound != eSoundInfoType::None) PlaySound(sound);
}

// A source that plays nothing. Makes a new one if all are busy.
AudioSource* SoundController::FreeSource() {
  // Sources are reused and never removed, so their number grows to the most that were needed at
  // once.
  for (const Ref<AudioSource>& source : audioSources)
    if (!source->IsPlaying()) return source;
  audioSources.push_back(Object::Create("sound", object)->Add<AudioSource>());
  return audioSources.back();
}

// Static, so sounds that don't pass through PlaySoundEffect can also keep a tap silent.
void SoundController::NoteEffect() { lastEffect = Engine::FrameCount(); }

void SoundController::PlaySoundEffect(SoundInfo& sound, float delay, float volume) {
  if (!IsSoundOn() || muteEffects) return;
  AudioSource* source = FreeSource();
  source->clip = sound.GetClip();
  // The two volumes multiply: a slot at 0.8 played with 0.5 is heard at 0.4.
  source->SetVolume(sound.Volume * volume);
  source->Play(std::max(delay, 0.0f));
  // A delayed effect doesn't begin in this frame, so it leaves the tap to be heard.
  if (delay <= 0) NoteEffect();
}

// Goes by the clip, so it stops every running copy of the sound, and also another slot's sound if
// it shares the clip.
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
  // Level 1000 matches, 1001 doesn't, and 0 does too, since 0 % 500 is 0.
  if (newLevelIndex % LEVELS_BETWEEN_CHANGES == 0) PlayMusicLoop(oldLevelIndex);
}

// These five need the MusicPlayer that Awake adds, so they can't be called earlier.
void SoundController::PlayBackgroundMusic(const SoundInfo& sound) { music->Play(sound); }
void SoundController::PlayBackgroundMusic() { music->Play(); }
void SoundController::StopBackgroundMusic() { music->Stop(); }
void SoundController::PauseBackgroundMusic() { music->Pause(); }
void SoundController::ResumeBackgroundMusic() { music->Resume(); }

// ---- Vibration

void SoundController::RunVibration(eHaptic haptic) {
  // On an iPad nothing is played, whatever the setting.
  if (IsVibration() && !SharedHelper::isIpad()) Haptics::Play(haptic);
}
void SoundController::RunVibration(int vibrationCase) {
  // Without a playCase from the game the call has no effect. The iPad isn't checked here.
  if (IsVibration() && playCase) playCase(vibrationCase);
}

// ---- Slots

void SoundExt::PlaySound(SoundInfo& sound, float delay) { SoundController::I->PlaySoundEffect(sound, delay); }

void SoundExt::PlaySoundOne(SoundInfo& sound, float lockTime) {
  // The turn belongs to the slot, so SoundController::PlaySoundOne and this function share one
  // lock for the same sound.
  if (sound.TakeTurn(lockTime)) PlaySound(sound);
}

// Like the others here it uses `I` unchecked, so a controller must exist.
void SoundExt::StopSoundOne(const SoundInfo& sound) { SoundController::I->StopSoundEffect(sound); }
void SoundExt::PlayMusicLoop(const SoundInfo& sound) { SoundController::I->PlayBackgroundMusic(sound); }
