/*
 * Plays a level's clips by name through a pool of audio sources that grows when none is idle.
 * Starts pass through Play, which sets a source up afresh; the methods before it use a per-name
 * entry to decide whether the sound may start, and at which pitch. A refused request returns a
 * source that holds the clip, or null. Pausing, fading and stopping instead search the pool, by
 * clip or by whether a source loops.
 */
#include "gameplay/balls/CoreGameSound.h"

#include "engine/animation/Tween.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Random.h"
#include "engine/data/Resources.h"
#include "framework/sound/Haptics.h"
#include "framework/sound/SoundController.h"

FIELDS_OF(CoreGameSound, names, volumes)
FIELDS_OF(GameVibration)
FIELDS_OF(FullGameVibration)

static const std::string FOLDER = "Sounds/Level/";

// Switched off by the player, they run silently: also what began before, or is on hold.
void CoreGameSound::Awake() { SoundController::OnSoundChanged.Add(this, &CoreGameSound::Mute); }
void CoreGameSound::Mute(bool isSoundOn) {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source) source->SetMute(!isSoundOn);
}

Res<AudioClip> CoreGameSound::ClipOf(std::string_view name) const { return Resources::Load<AudioClip>(FOLDER + std::string(name)); }

// A paused source is not free: its sound is on hold, and reusing it would leave nothing to resume.
AudioSource* CoreGameSound::FreeSource() {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && !source->IsPlaying() && !source->IsPaused()) return source;
  AudioSource* made = Object::Create("soundSource", object)->Add<AudioSource>();
  soundFxList.push_back(made);
  return made;
}

// The source found may have finished already. Callers get null if the clip can't be loaded or its
// source has since been given another one.
AudioSource* CoreGameSound::SourceOf(std::string_view name) const {
  Res<AudioClip> clip = ClipOf(name);
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && clip && source->clip == clip) return source;
  return nullptr;
}

// Adds an entry at the first use of a name. The reference holds only until another new name is
// added, since the vector may then move its entries.
CoreGameSound::Entry& CoreGameSound::EntryOf(std::string_view name) {
  for (Entry& entry : entries)
    if (entry.name == name) return entry;
  entries.push_back({std::string(name)});
  return entries.back();
}

AudioSource* CoreGameSound::Play(std::string_view name, bool loop, float pitch, float volume) {
  AudioSource* source = FreeSource();
  // A fade can outlast its clip; left running, it would turn the new sound down and then stop it.
  Tweens::Kill(source);  // it may have been fading
  source->clip = ClipOf(name);
  source->loop = loop;
  source->SetPitch(pitch);
  constexpr float AFAR = 0.4f;  // 8 dB softer
  // Mute reaches only sources that exist when the setting changes, so each start has to ask for
  // itself.
  source->SetMute(!SoundController::IsSoundOn());
  source->SetVolume(volumes.Get(std::string(name), 1) * volume * (afar ? AFAR : 1));
  source->Play();
  if (!loop) SoundController::lastEffect = Engine::FrameCount();
  return source;
}

AudioSource* CoreGameSound::PlaySound(std::string_view name, float volume) { return PlayOnce(name, 1, volume); }

AudioSource* CoreGameSound::PlayOnce(std::string_view name, float pitch, float volume) {
  // The frame is noted even when the sound is refused; the second caller's pitch and volume are
  // then dropped.
  if (std::exchange(EntryOf(name).frame, Engine::FrameCount()) == Engine::FrameCount()) return SourceOf(name);
  return Play(name, false, pitch, volume);
}

AudioSource* CoreGameSound::PlaySoundOne(std::string_view name, float lockTime) {
  Entry& entry = EntryOf(name);
  float now = float(Clock::Time());
  // Refused calls don't extend the lock: with 0.1 s, calls at 0, 0.06 and 0.12 start the first and
  // the third.
  if (now - entry.startTime < lockTime) return SourceOf(name);
  entry.startTime = now;
  return PlaySound(name);
}

AudioSource* CoreGameSound::PlayStep(std::string_view name, bool falls) {
  // In half tones. E and A stay within C D E G A, and a coin below what hurts.
  static constexpr int STEPS[] = {-9, -7, -2, 0, 3}, LAST = int(std::size(STEPS)) - 1;
  constexpr double MOMENT = 1, SHORTEST = 0.05;
  Entry& entry = EntryOf(name);
  double now = Clock::RealTime(), pause = now - entry.steppedAt;
  // Too close to the last step to be heard apart, so it neither sounds nor counts as a step.
  if (pause < SHORTEST) return SourceOf(name);
  entry.step = pause < MOMENT ? entry.step + 1 : 0;
  entry.steppedAt = now;
  // Long rows swing between the last steps.
  int step = entry.step <= LAST ? entry.step : LAST - (entry.step - LAST) % 3;
  // Rising, steps 0 to 7 use indices 0 1 2 3 4 3 2 4. The first is 9 half tones down, a pitch of
  // about 0.59; falling mirrors the index and starts 3 half tones up.
  return Play(name, false, std::exp2(float(STEPS[falls ? LAST - step : step]) / 12));
}

AudioSource* CoreGameSound::PlaySoundLoopOne(std::string_view name) {
  Entry& entry = EntryOf(name);
  // The mark decides, not the source: it stays set through a fade until Stop or StopAll clears it.
  if (entry.looping) return SourceOf(name);
  entry.looping = true;
  return PlaySoundLoop(name);
}

void CoreGameSound::Stop(std::string_view name) {
  Res<AudioClip> clip = ClipOf(name);
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && clip && source->clip == clip) source->Stop();
  EntryOf(name).looping = false;
}

static void FadeOut(AudioSource* source, float time) {
  Tweens::Field<&AudioSource::Volume, &AudioSource::SetVolume>(source, 0, time).SetRealTime().OnComplete(Do(source, [source] {
    source->Stop();
  }));
}

void CoreGameSound::Fade(std::string_view name, float time) {
  Res<AudioClip> clip = ClipOf(name);
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && clip && source->clip == clip) FadeOut(source, time);
}

bool CoreGameSound::IsPlaying(std::string_view name) const {
  Res<AudioClip> clip = ClipOf(name);
  return std::ranges::any_of(soundFxList,
                             [&](const auto& source) { return source && source->clip == clip && source->IsPlaying(); });
}

void CoreGameSound::PauseAll() {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->IsPlaying()) source->Pause();
}
void CoreGameSound::ResumeAll() {
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && !(isResting && source->loop)) source->Resume();
}

void CoreGameSound::RestLoops() {
  isResting = true;
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->loop) source->Pause();
}
void CoreGameSound::WakeLoops() {
  isResting = false;
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->loop) source->Resume();
}

void CoreGameSound::StopAll() {
  // Otherwise ResumeAll would go on skipping loops after this.
  isResting = false;
  for (const Ref<AudioSource>& source : soundFxList)
    if (source && source->IsPlaying() && !source->loop) FadeOut(source, 0.25f);
    else if (source) source->Stop();
  for (Entry& entry : entries) entry.looping = false;
}

// Counting ends at the first gap: with files 1, 2 and 4 the count is 2.
int CoreGameSound::VariantCount(std::string_view family) const {
  int count = 0;
  while (Resources::Exists(FOLDER + std::string(family) + std::to_string(count + 1), ".ogg")) count++;
  return count;
}

void CoreGameSound::PlayVariant(std::string_view family, int index, float pitch) {
  int count = VariantCount(family);
  if (count > 0) PlayOnce(std::string(family) + std::to_string(Clamp(index, 0, count - 1) + 1), pitch);
}

void CoreGameSound::PlayRandom(std::string_view family) {
  // Sounds must not change the draws of a seeded level.
  int count = VariantCount(family);
  if (count == 0) return;
  int& last = EntryOf(family).variant;
  // Draws from one fewer when there is a last variant, then steps over it: with three variants and
  // last 1, a draw of 0 stays 0 and 1 becomes 2.
  int next = count == 1 ? 0 : Random::Engine().Range(0, last < 0 ? count : count - 1);
  if (count > 1 && last >= 0 && next >= last) next++;
  // Must be stored before PlayVariant, which may add an entry for the numbered name and so leave
  // this reference dangling.
  last = next;
  PlayVariant(family, next);
}

void CoreGameSound::PlayMatch(int combo, int hits) {
  // In half tones from its D: A, D, E and A. Long rows swing between the last two.
  static constexpr int STEPS[] = {-5, 0, 2, 7}, LAST = int(std::size(STEPS)) - 1;
  // What follows a match by itself never sounds lower than that: from the highest hit on it has the note of the next one.
  static constexpr int HIGHER[] = {0, 5, 5, 2, 5};
  if (combo == 0) hitsInRow = hits > 0 ? hits : hitsInRow + 1;
  int step = hitsInRow - 1, halfTones = 0;
  // Hits 1 to 6 give -5, 0, 2, 7, 2 and 7 half tones. A combo leaves the row's count alone and is
  // raised only from the fourth hit on.
  if (combo == 0) halfTones = STEPS[step > LAST ? LAST - (step - LAST) % 2 : step];
  else if (step >= LAST && combo < int(std::size(HIGHER))) halfTones = HIGHER[combo];
  PlayVariant("match", combo, matchPitch * std::exp2(float(halfTones) / 12));
}

void FullGameVibration::ShootVibration() { Haptics::Play(eHaptic::SoftImpact); }
void FullGameVibration::MatchVibration() { SoundController::I->RunVibration(TouchFeel::vibrationDestroyBubble); }
