// CoreGameSound.cpp: starts short sounds, each on a free audio source, and knows when one of them should not start again.
#include "level/effects/CoreGameSound.h"

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Resources.h"
#include "engine/tweens/Tween.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(CoreGameSound, volumes)

namespace {
const std::string SOUND_FOLDER = "Sounds/Level/";

Res<AudioClip> SoundClip(std::string_view name) { return Resources::Load<AudioClip>(SOUND_FOLDER + std::string(name)); }

// False for a sound that has no file.
bool HasClip(const AudioSource* source, const Res<AudioClip>& clip) { return source && clip && source->clip == clip; }

float PitchOf(int halfTones) { return std::exp2(float(halfTones) / 12); }

void FadeOut(AudioSource* source, float seconds) {
  Tweens::Field<&AudioSource::Volume, &AudioSource::SetVolume>(source, 0, seconds).SetRealTime().OnComplete(Do(source, [source] {
    source->Stop();
  }));
}
}  // namespace

void CoreGameSound::Awake() { SoundController::OnSoundChanged.Add(this, &CoreGameSound::OnSoundChanged); }

void CoreGameSound::OnSoundChanged(bool isSoundOn) {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source) source->SetMute(!isSoundOn);
}

// ---- Sources

AudioSource* CoreGameSound::FreeSource() {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && !source->IsPlaying() && !source->IsPaused()) return source;
  AudioSource* added = Object::Create("soundSource", object)->Add<AudioSource>();
  soundFxList.push_back(added);
  return added;
}

AudioSource* CoreGameSound::SourceOf(std::string_view name) const {
  Res<AudioClip> clip = SoundClip(name);
  for (const Ref<AudioSource>& source : soundFxList)
    if (HasClip(source, clip)) return source;
  return nullptr;
}

CoreGameSound::History& CoreGameSound::HistoryOf(std::string_view name) {
  const auto known = histories.find(name);
  return known != histories.end() ? known->second : histories[std::string(name)];
}

// ---- A sound starts

AudioSource* CoreGameSound::Play(std::string_view name, const PlayOptions& options) {
  constexpr float OPPONENTS_VOLUME = 0.4f;  // 8 dB softer
  AudioSource* source = FreeSource();
  Tweens::Kill(source);  // Its last sound may have faded out.
  source->clip = SoundClip(name);
  source->loop = options.isLoop;
  source->SetPitch(options.pitch);
  source->SetMute(!SoundController::IsSoundOn());
  source->SetVolume(volumes.Get(std::string(name), 1) * options.volume * (isAfar ? OPPONENTS_VOLUME : 1));
  source->Play();
  if (!options.isLoop) SoundController::NoteEffect();
  return source;
}

AudioSource* CoreGameSound::PlayOnceInFrame(std::string_view name, const PlayOptions& options) {
  History& sound = HistoryOf(name);
  const bool hasStarted = sound.startFrame == Engine::FrameCount();
  if (hasStarted) return SourceOf(name);
  sound.startFrame = Engine::FrameCount();
  return Play(name, options);
}

AudioSource* CoreGameSound::PlaySound(std::string_view name, float volume) { return PlayOnceInFrame(name, {.volume = volume}); }

AudioSource* CoreGameSound::PlaySoundOne(std::string_view name, float lockTime) {
  History& sound = HistoryOf(name);
  float now = float(Clock::Time());
  if (now - sound.startTime < lockTime) return SourceOf(name);
  sound.startTime = now;
  return PlaySound(name);
}

AudioSource* CoreGameSound::PlayInRow(std::string_view name, eRow row) {
  // The steps in half tones. Sounds that are counted hold only the notes E and A, and these steps lead them to C, D, E, G
  // and A, which fit together. No step is so high that a coin would hurt the ear.
  static constexpr int HALF_TONES[] = {-9, -7, -2, 0, 3};
  constexpr int LAST = int(std::size(HALF_TONES)) - 1;
  constexpr double SHORTEST_PAUSE = 0.05, LONGEST_PAUSE = 1;  // seconds between two sounds of a row
  History& sound = HistoryOf(name);
  double now = Clock::RealTime();
  double pause = now - sound.rowTime;
  if (pause < SHORTEST_PAUSE) return SourceOf(name);
  sound.rowStep = pause < LONGEST_PAUSE ? sound.rowStep + 1 : 0;
  sound.rowTime = now;

  // A row that goes on after the last step goes around the last three.
  int step = sound.rowStep;
  if (step > LAST) step = LAST - (step - LAST) % 3;
  if (row == eRow::Falling) step = LAST - step;
  return Play(name, {.pitch = PitchOf(HALF_TONES[step])});
}

AudioSource* CoreGameSound::PlaySoundLoop(std::string_view name) { return Play(name, {.isLoop = true}); }

AudioSource* CoreGameSound::PlaySoundLoopOne(std::string_view name) {
  History& sound = HistoryOf(name);
  if (sound.isLooping) return SourceOf(name);
  sound.isLooping = true;
  return PlaySoundLoop(name);
}

// ---- Sounds that play end, pause and go on

void CoreGameSound::Stop(std::string_view name) {
  Res<AudioClip> clip = SoundClip(name);
  for (const Ref<AudioSource>& source : soundFxList)
    if (HasClip(source, clip)) source->Stop();
  HistoryOf(name).isLooping = false;
}

void CoreGameSound::Fade(std::string_view name, float seconds) {
  Res<AudioClip> clip = SoundClip(name);
  for (const Ref<AudioSource>& source : soundFxList)
    if (HasClip(source, clip)) FadeOut(source, seconds);
  HistoryOf(name).isLooping = false;
}

bool CoreGameSound::IsPlaying(std::string_view name) const {
  Res<AudioClip> clip = SoundClip(name);
  return std::ranges::any_of(soundFxList, [&](const auto& source) { return HasClip(source, clip) && source->IsPlaying(); });
}

void CoreGameSound::PauseAll() {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->IsPlaying()) source->Pause();
}

void CoreGameSound::ResumeAll() {
  for (const Ref<AudioSource>& source : soundFxList) {
    if (!source) continue;
    const bool isResting = areLoopsSilenced && source->loop;
    if (!isResting) source->Resume();
  }
}

void CoreGameSound::RestLoops() {
  areLoopsSilenced = true;
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->loop) source->Pause();
}

void CoreGameSound::WakeLoops() {
  areLoopsSilenced = false;
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->loop) source->Resume();
}

void CoreGameSound::StopAll() {
  constexpr float FADE_SECONDS = 0.25f;
  areLoopsSilenced = false;
  for (const Ref<AudioSource>& source : soundFxList) {
    if (!source) continue;
    if (source->IsPlaying() && !source->loop) FadeOut(source, FADE_SECONDS);
    else source->Stop();
  }
  for (auto& [name, sound] : histories) sound.isLooping = false;
}

// ---- Variants

int CoreGameSound::VariantCount(std::string_view family) const {
  int count = 0;
  while (Resources::Exists(SOUND_FOLDER + std::string(family) + std::to_string(count + 1), ".ogg")) count++;
  return count;
}

void CoreGameSound::PlayVariant(std::string_view family, int index, float pitch) {
  int count = VariantCount(family);
  if (count == 0) return;
  int number = Clamp(index, 0, count - 1) + 1;  // Files count from 1.
  PlayOnceInFrame(std::string(family) + std::to_string(number), {.pitch = pitch});
}

void CoreGameSound::PlayRandom(std::string_view family) {
  int count = VariantCount(family);
  if (count == 0) return;
  int& last = HistoryOf(family).lastVariant;
  int next = 0;
  if (count > 1) {
    // Draws from all variants but the last one: those behind it are counted one lower. The engine's random numbers are for
    // such things; the session's decide what a level is like, and must not depend on its sounds.
    const bool hasLast = last >= 0;
    next = Random::Engine().Range(0, hasLast ? count - 1 : count);
    if (hasLast && next >= last) next++;
  }
  last = next;
  PlayVariant(family, next);
}

// ---- Matches

// Each hit in a row is sung higher: A, D, E, A. These are half tones from the D of "match1". A longer row takes turns
// between the last two.
static int HalfTonesOfHit(int hitsInRow) {
  static constexpr int HALF_TONES[] = {-5, 0, 2, 7};
  constexpr int LAST = int(std::size(HALF_TONES)) - 1;
  int step = hitsInRow - 1;
  if (step > LAST) step = LAST - (step - LAST) % 2;
  return HALF_TONES[step];
}

// What follows from a match has a higher variant, and usually needs no half tones. But after the highest hits that would
// sound lower than the match itself. Then each takes the note of the next variant: "match2" that of "match3", and so on.
static int HalfTonesOfCombo(int combo, int hitsInRow) {
  static constexpr int TO_NEXT_VARIANT[] = {0, 5, 5, 2, 5};
  constexpr int HIGHEST_HIT = 4;
  const bool isRaised = hitsInRow >= HIGHEST_HIT && combo < int(std::size(TO_NEXT_VARIANT));
  return isRaised ? TO_NEXT_VARIANT[combo] : 0;
}

void CoreGameSound::PlayMatch(int combo, int hits) {
  const bool isHit = combo == 0;
  if (isHit) hitsInRow = hits > 0 ? hits : hitsInRow + 1;
  int halfTones = isHit ? HalfTonesOfHit(hitsInRow) : HalfTonesOfCombo(combo, hitsInRow);
  PlayVariant("match", combo, matchPitch * PitchOf(halfTones));
}
