/*
 * Plays sounds, menu sounds and music by index, with one AudioSource for each entry. Awake makes
 * these sources, and nearly everything else uses them unchecked, so it has to run first. Starting
 * anything asks SoundController for the player's setting, while stopping works whatever the
 * setting is. Sounds may overlap, but of the music only one piece is current, and currentMusic
 * remembers which.
 */
#include "framework/sound/AudioManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "framework/sound/SoundController.h"

ENUM_NAMES(SoundIndex)
ENUM_NAMES(MenuSoundIndex)
ENUM_NAMES(MusicIndex)
FIELDS_OF(AudioEntry, clip, volume, pitch)
FIELDS_OF(Sound, soundIndex, isLoop)
FIELDS_OF(MenuSound, soundIndex)
FIELDS_OF(Music, musicIndex)
FIELDS_OF(AudioManager, sounds, menuSounds, musics)

// ---- One entry

void AudioEntry::Play() {
  // Volume and pitch are set at each start, since a fade may have left the source at volume 0.
  source->SetVolume(volume);
  source->SetPitch(pitch);
  source->Play();
}
// Doesn't use the entry's own volume: the caller passes that or another one.
void AudioEntry::PlayOneShot(float atVolume) {
  source->SetVolume(1);
  source->SetPitch(pitch);
  source->PlayOneShot(clip, atVolume);
}
void AudioEntry::Stop() { source->Stop(); }

// Returns a pointer into the list, so changes reach the entry itself. If an index occurs twice the
// first entry wins; if it is missing the result is null.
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
  // Overrides the `false` from above for sounds that loop, and notes the volume that
  // ResetSoundVolume brings back.
  for (Sound& sound : sounds) {
    sound.source->loop = sound.isLoop;
    sound.usualVolume = sound.volume;
  }
}

// ---- Sounds

static Sound* Audible(AudioManager* manager, SoundIndex index) {
  // Null if sound is switched off as well as if there is no such entry, so callers need just one
  // check.
  return SoundController::IsSoundOn() ? FindIn(manager->sounds, &Sound::soundIndex, index) : nullptr;
}

void AudioManager::PlaySound(SoundIndex index) {
  Sound* sound = Audible(this, index);
  if (!sound) return;
  // A fade that StopSoundSmooth began would otherwise go on lowering the volume and stop the new
  // sound at its end.
  sound->fade.Kill();
  sound->Play();
}
void AudioManager::PlaySoundOneShot(SoundIndex index) {
  if (Sound* sound = Audible(this, index)) sound->PlayOneShot(sound->volume);
}
void AudioManager::PlaySoundOneShot(SoundIndex index, float volume) {
  if (Sound* sound = Audible(this, index)) sound->PlayOneShot(volume);
}
// Leaves a sound that is playing alone, so repeated calls don't restart it. Whether it loops is
// decided by the entry's isLoop.
void AudioManager::PlaySoundLooping(SoundIndex index) {
  Sound* sound = Audible(this, index);
  if (sound && !sound->source->IsPlaying()) PlaySound(index);
}
void AudioManager::StopSound(SoundIndex index) {
  if (Sound* sound = FindIn(sounds, &Sound::soundIndex, index)) sound->Stop();
}
void AudioManager::StopSoundSmooth(SoundIndex index) {
  Sound* sound = FindIn(sounds, &Sound::soundIndex, index);
  // A second call during the fade changes nothing; the first fade runs to its end.
  if (!sound || sound->fade.Running()) return;
  AudioSource* source = sound->source;
  sound->fade = Tweens::Field<&AudioSource::Volume, &AudioSource::SetVolume>(source, 0, 0.5f);
  sound->fade.OnComplete(Do(source, [=] { source->Stop(); }));
}
// Takes effect when a sound is next played, as the sources aren't touched.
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
// Music goes on.
void AudioManager::StopAllSound() {
  for (Sound& sound : sounds) sound.Stop();
  for (MenuSound& sound : menuSounds) sound.Stop();
}

// ---- Music

void AudioManager::PlayMusic(MusicIndex index) {
  // The current piece isn't started anew. A call while music is off is dropped, not remembered for
  // later.
  if (!SoundController::IsMusicOn() || index == currentMusic) return;
  StopMusic();
  Music* music = FindIn(musics, &Music::musicIndex, index);
  if (!music) return;
  music->Play();
  currentMusic = index;
}
void AudioManager::StopMusic() {
  if (Music* music = FindIn(musics, &Music::musicIndex, currentMusic)) music->Stop();
  // Without this, PlayMusic would refuse to start the same piece again.
  currentMusic = MusicIndex::None;
}
// currentMusic stays, so that UnPauseMusic finds the piece.
void AudioManager::PauseMusic() {
  if (Music* music = FindIn(musics, &Music::musicIndex, currentMusic)) music->source->Pause();
}
void AudioManager::UnPauseMusic() {
  if (Music* music = FindIn(musics, &Music::musicIndex, currentMusic)) music->source->Resume();
}

// ---- Over time

Routine AudioManager::CRPlaySounds(SoundIndex index1, SoundIndex index2, int range) {
  PlaySoundOneShot(index1);
  constexpr double SECONDS_BETWEEN_SOUNDS = 0.1, SECONDS_OF_STEP = 0.05;
  constexpr float WHOLE_LOSS = 0.75f;  // of the volume, until the last repetition
  co_await Seconds(SECONDS_BETWEEN_SOUNDS);
  if (range <= 0) PlaySoundOneShot(index2);
  float volume = 1;
  // With range 6 the loss is 0.75 / 3 = 0.25, so steps 0, 2 and 4 play at 1, 0.75 and 0.5, a tenth
  // of a second apart. The 1 in max avoids a division by zero when range is 1.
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
  // Fades evenly over half the clip's length: a clip of 4 seconds at volume 0.8 loses 0.4 per
  // second and is silent after 2.
  for (float left = volume; left > 0; left -= volume * Clock::DeltaTime() / halfLength) {
    source->SetVolume(left);
    co_await NextFrame();
  }
  source->Stop();
  // Only after the stop, so that the old volume isn't heard again.
  source->SetVolume(volume);
}
