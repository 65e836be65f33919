#include "framework/sound/AudioManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "framework/sound/SoundController.h"

NAMES_OF(SoundIndex, None, ARROW_01, BOOM_01, BOOSTER_ELECTRIC_01, BOOSTER_ELECTRIC_02, BOOSTER_FIRE_01, BOOSTER_FIRE_02,
         BULLET_WHIZZ_01, BULLET_WHIZZ_02, CLOCK_01, CLOCK_02, HIT_BALL_01, HIT_BALL_02, HIT_BALL_03, ITEM_IMPORT_01, LASER_01,
         MAGIC_SPELL_01, PROCESS_BAR_01, RELOAD_01, SCORE_01, SCORE_02, SCORE_03, SCORE_04, SCORE_05, SLOW_01, SOUND_LINE_01,
         SOUND_LINE_02, WARNING_01, STAR_FLY_01, BALL_START_01, BOMB_BALL_01, RAINBOW_BALL_01, RAINBOW_BALL_02,
         COLLECT_BOOSTER_BOMB_01, COLLECT_BOOSTER_BOMB_02, FIREWORK_01, FIREWORK_02, CHANGE_BALL_01, OPEN_GIFTBOX_01, HOLE_OPEN)
NAMES_OF(MenuSoundIndex, None, CLICK_01, HOPE_01, LOSE_01, STAR_01, STAR_02, STAR_03, WIN_01, COLLECT_SCORE_01)
NAMES_OF(MusicIndex, None, MAIN_1, MAIN_2)
FIELDS_OF(AudioEntry, clip, volume, pitch)
FIELDS_OF(Sound, soundIndex, isLoop)
FIELDS_OF(MenuSound, soundIndex)
FIELDS_OF(Music, musicIndex)
FIELDS_OF(AudioManager, sounds, menuSounds, musics)

// ---- One entry

void AudioEntry::Play() {
  source->SetVolume(volume);
  source->SetPitch(pitch);
  source->Play();
}
void AudioEntry::PlayOneShot(float atVolume) {
  source->SetVolume(1);
  source->SetPitch(pitch);
  source->PlayOneShot(clip, atVolume);
}
void AudioEntry::Stop() { source->Stop(); }

template <class List, class Index>
static auto* FindIn(List& list, Index List::value_type::* field, Index index) {
  auto found = std::find_if(list.begin(), list.end(), [&](const auto& each) { return each.*field == index; });
  return found == list.end() ? nullptr : &*found;
}

void AudioManager::Awake() {
  auto prepare = [this](auto& list, const std::string& name, bool loop) {
    for (size_t i = 0; i < list.size(); i++) {
      list[i].source = Object::Create(name + std::to_string(i), object)->Add<AudioSource>();
      list[i].source->clip = list[i].clip;
      list[i].source->loop = loop;
    }
  };
  prepare(sounds, "sound_", false);
  prepare(menuSounds, "menuSound_", false);
  prepare(musics, "music_", true);
  for (Sound& sound : sounds) {
    sound.source->loop = sound.isLoop;
    sound.usualVolume = sound.volume;
  }
}

// ---- Sounds

static Sound* Audible(AudioManager* manager, SoundIndex index) {
  return SoundController::IsSoundOn() ? FindIn(manager->sounds, &Sound::soundIndex, index) : nullptr;
}

void AudioManager::PlaySound(SoundIndex index) {
  Sound* sound = Audible(this, index);
  if (!sound) return;
  sound->fade.Kill();
  sound->Play();
}
void AudioManager::PlaySoundOneShot(SoundIndex index) {
  if (Sound* sound = Audible(this, index)) sound->PlayOneShot(sound->volume);
}
void AudioManager::PlaySoundOneShot(SoundIndex index, float volume) {
  if (Sound* sound = Audible(this, index)) sound->PlayOneShot(volume);
}
void AudioManager::PlaySoundLooping(SoundIndex index) {
  Sound* sound = Audible(this, index);
  if (sound && !sound->source->IsPlaying()) PlaySound(index);
}
void AudioManager::StopSound(SoundIndex index) {
  if (Sound* sound = FindIn(sounds, &Sound::soundIndex, index)) sound->Stop();
}
void AudioManager::StopSoundSmooth(SoundIndex index) {
  Sound* sound = FindIn(sounds, &Sound::soundIndex, index);
  if (!sound || sound->fade.Running()) return;
  AudioSource* source = sound->source;
  sound->fade = Tweens::Field<&AudioSource::Volume, &AudioSource::SetVolume>(source, 0, 0.5f);
  sound->fade.OnComplete(Do(source, [=] { source->Stop(); }));
}
void AudioManager::ResetSoundVolume() {
  for (Sound& sound : sounds) sound.volume = sound.usualVolume;
}

void AudioManager::PlayMenuSound(MenuSoundIndex index) {
  MenuSound* sound = FindIn(menuSounds, &MenuSound::soundIndex, index);
  if (sound && SoundController::IsSoundOn()) sound->Play();
}
void AudioManager::StopMenuSound(MenuSoundIndex index) {
  if (MenuSound* sound = FindIn(menuSounds, &MenuSound::soundIndex, index)) sound->Stop();
}
float AudioManager::GetLengthMenuSound(MenuSoundIndex index) const {
  const MenuSound* sound = FindIn(menuSounds, &MenuSound::soundIndex, index);
  return sound && sound->clip ? sound->clip->Length() : 0;
}
void AudioManager::StopAllSound() {
  for (Sound& sound : sounds) sound.Stop();
  for (MenuSound& sound : menuSounds) sound.Stop();
}

// ---- Music

void AudioManager::PlayMusic(MusicIndex index) {
  if (!SoundController::IsMusicOn() || index == currentMusic) return;
  StopMusic();
  Music* music = FindIn(musics, &Music::musicIndex, index);
  if (!music) return;
  music->Play();
  currentMusic = index;
}
void AudioManager::StopMusic() {
  if (Music* music = FindIn(musics, &Music::musicIndex, currentMusic)) music->Stop();
  currentMusic = MusicIndex::None;
}
void AudioManager::PauseMusic() {
  if (Music* music = FindIn(musics, &Music::musicIndex, currentMusic)) music->source->Pause();
}
void AudioManager::UnPauseMusic() {
  if (Music* music = FindIn(musics, &Music::musicIndex, currentMusic)) music->source->Resume();
}

// ---- Over time

Routine AudioManager::CRPlaySounds(SoundIndex index1, SoundIndex index2, int range) {
  PlaySoundOneShot(index1);
  co_await Seconds(0.1);
  if (range <= 0) PlaySoundOneShot(index2);
  float volume = 1, step = 0.75f / float(std::max(range / 2, 1));
  for (int i = 0; i < range; i++) {
    if (i % 2 == 0) {
      PlaySoundOneShot(index2, volume);
      volume -= step;
    }
    co_await Seconds(0.05);
  }
}

Routine AudioManager::CRFadeOutSound(SoundIndex index) {
  Sound* sound = Audible(this, index);
  if (!sound || !sound->clip) co_return;
  Ref<AudioSource> source = sound->source;
  float volume = source->Volume(), halfLength = sound->clip->Length() / 2;
  for (float left = volume; left > 0; left -= volume * Clock::DeltaTime() / halfLength) {
    source->SetVolume(left);
    co_await NextFrame();
  }
  source->Stop();
  source->SetVolume(volume);
}
