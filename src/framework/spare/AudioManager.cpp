/*
 * Looks up entries by index in three lists and passes the calls on to them. Awake must come first,
 * since it gives each entry its source. Starting a sound or a piece depends on the player's
 * switches; stopping doesn't, so what is playing can still be ended after a switch is turned off.
 * currentMusic links the music calls: stop, pause and resume act on the piece it names.
 */
#include "framework/spare/AudioManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(AudioManager, sounds, menuSounds, musics)

// The first entry with this index, or null.
template <class List, class Index>
static auto* FindIn(List& list, Index index) {
  // The result points into the list, so it is valid only until the list grows or is replaced.
  const auto found = std::ranges::find_if(list, [index](const auto& each) { return each.Index() == index; });
  return found == list.end() ? nullptr : &*found;
}

void AudioManager::Awake() {
  for (size_t i = 0; i < sounds.size(); i++) {
    sounds[i].Prepare(object, "sound_" + std::to_string(i), sounds[i].isLoop);
    // ResetSoundVolume returns to this value, so it is taken before other calls change the volume.
    sounds[i].usualVolume = sounds[i].volume;
  }
  for (size_t i = 0; i < menuSounds.size(); i++) menuSounds[i].Prepare(object, "menuSound_" + std::to_string(i), false);
  for (size_t i = 0; i < musics.size(); i++) musics[i].Prepare(object, "music_" + std::to_string(i), true);
}

// ---- Sounds

static Sound* Audible(AudioManager* manager, SoundIndex index) {
  // Null means either that sound is off or that there is no such entry; callers treat both as
  // silence.
  return SoundController::IsSoundOn() ? FindIn(manager->sounds, index) : nullptr;
}

void AudioManager::PlaySound(SoundIndex index) {
  if (Sound* sound = Audible(this, index)) sound->Play();
}
void AudioManager::PlaySoundOneShot(SoundIndex index) {
  if (Sound* sound = Audible(this, index)) sound->PlayOneShot(sound->volume);
}
void AudioManager::PlaySoundOneShot(SoundIndex index, float volume) {
  if (Sound* sound = Audible(this, index)) sound->PlayOneShot(volume);
}
void AudioManager::PlaySoundLooping(SoundIndex index) {
  Sound* sound = Audible(this, index);
  // Play would begin again from the start, hence the check. Whether the sound loops was settled by
  // isLoop in Awake.
  if (sound && !sound->source->IsPlaying()) sound->Play();
}
void AudioManager::StopSound(SoundIndex index) {
  if (Sound* sound = FindIn(sounds, index)) sound->Stop();
}
void AudioManager::StopSoundSmooth(SoundIndex index) {
  if (Sound* sound = FindIn(sounds, index)) sound->StopSmooth();
}
void AudioManager::ResetSoundVolume() {
  // Changes the entries only; a source takes over the volume at the next Play.
  for (Sound& sound : sounds) sound.volume = sound.usualVolume;
}

void AudioManager::PlayMenuSound(MenuSoundIndex index) {
  MenuSound* sound = FindIn(menuSounds, index);
  if (sound && SoundController::IsSoundOn()) sound->Play();
}
void AudioManager::StopMenuSound(MenuSoundIndex index) {
  if (MenuSound* sound = FindIn(menuSounds, index)) sound->Stop();
}
float AudioManager::GetLengthMenuSound(MenuSoundIndex index) const {
  const MenuSound* sound = FindIn(menuSounds, index);
  return sound && sound->clip ? sound->clip->Length() : 0;
}
void AudioManager::StopAllSound() {
  for (Sound& sound : sounds) sound.Stop();
  for (MenuSound& sound : menuSounds) sound.Stop();
}

// ---- Music

void AudioManager::PlayMusic(MusicIndex index) {
  if (!SoundController::IsMusicOn() || index == currentMusic) return;
  // The old piece ends even if the new index has no entry; then currentMusic stays None.
  StopMusic();
  Music* music = FindIn(musics, index);
  if (!music) return;
  music->Play();
  currentMusic = index;
}
void AudioManager::StopMusic() {
  if (Music* music = FindIn(musics, currentMusic)) music->Stop();
  currentMusic = MusicIndex::None;
}
void AudioManager::PauseMusic() {
  if (Music* music = FindIn(musics, currentMusic)) music->source->Pause();
}
void AudioManager::UnPauseMusic() {
  if (Music* music = FindIn(musics, currentMusic)) music->source->Resume();
}

// ---- Over time

Routine AudioManager::CRPlaySounds(SoundIndex index1, SoundIndex index2, int range) {
  PlaySoundOneShot(index1);
  constexpr double SECONDS_BETWEEN_SOUNDS = 0.1, SECONDS_OF_STEP = 0.05;
  constexpr float WHOLE_LOSS = 0.75f;  // of the volume, until the last repetition
  co_await Seconds(SECONDS_BETWEEN_SOUNDS);
  // With 0 the loop below doesn't run. This one call uses the entry's own volume, while the loop
  // passes volumes that start at 1.
  if (range <= 0) PlaySoundOneShot(index2);
  float volume = 1;
  // For a range of 5 the loss is 0.75 / 2 = 0.375, so steps 0, 2 and 4 play at 1, 0.625 and 0.25.
  // The lower limit of 1 avoids a division by zero for ranges below 2.
  const float loss = WHOLE_LOSS / float(std::max(range / 2, 1));
  for (int i = 0; i < range; i++) {
    const bool playsInThisStep = i % 2 == 0;
    if (playsInThisStep) {
      PlaySoundOneShot(index2, volume);
      volume -= loss;
    }
    co_await Seconds(SECONDS_OF_STEP);
  }
}

Routine AudioManager::CRFadeOutSound(SoundIndex index) {
  Sound* sound = Audible(this, index);
  if (!sound || !sound->clip) co_return;
  Ref<AudioSource> source = sound->source;
  float volume = source->Volume(), halfLength = sound->clip->Length() / 2;
  // The loss follows the frame time, not the number of frames: at volume 0.8 and a clip of 2
  // seconds, a frame of 0.1 seconds takes away 0.08.
  for (float left = volume; left > 0; left -= volume * Clock::DeltaTime() / halfLength) {
    source->SetVolume(left);
    co_await NextFrame();
  }
  // Stops before the volume is restored; otherwise the sound would be loud again for a moment.
  source->Stop();
  source->SetVolume(volume);
}
