#include "engine/animation/MotionPlayer.h"

#include "engine/animation/ClipRun.h"
#include "engine/animation/MotionFrames.h"
#include "engine/core/Log.h"

FIELDS_OF(MotionPlayer, clips, speed, realTime)

// ---- Each frame

void MotionPlayer::MoveInFrame() {
  if (object->Ending()) return;  // A clip would wake parts that are about to go.
  for (size_t i = 0; i < layers.size(); i++) {
    if (!RunningOn(int(i))) continue;
    const double passed = layers[i]->TakePassedTime(realTime);
    if (layers[i]->IsUnseen() || passed > 0) MoveLayer(i, passed * std::max(double(speed), 0.0));
  }
}

// If the clip ends and another one follows at once, that one goes on with what is left of the time.
void MotionPlayer::MoveLayer(size_t layer, double seconds) {
  constexpr int MOST_CLIPS = 100;  // in one frame, since clips without a length may lead to each other for ever
  for (int i = 0; i < MOST_CLIPS && RunningOn(int(layer)); i++) {
    const std::shared_ptr<ClipRun> run = layers[layer];
    const ClipRun::Passed passed = run->Play(seconds);
    for (const ClipEvent* event : passed.events)
      if (!run->HasLeft()) RaiseClipEvent(*run, *event);
    if (!run->IsOver() || run->HasLeft()) return;
    TellEnd(int(layer), *run);
    if (!run->HasLeft()) return;
    seconds = passed.secondsLeft;
  }
}

// Each of these calls may start another clip on this layer. Then the others don't come.
void MotionPlayer::TellEnd(int layer, const ClipRun& run) {
  if (!run.HasLeft()) run.onComplete();
  if (!run.HasLeft()) onEnd(run.clip->name);
  if (!run.HasLeft()) OnClipEnd(layer);
}

void MotionPlayer::RaiseClipEvent(const ClipRun& run, const ClipEvent& event) {
  bool isHeard = false;
  const std::vector<Component*> components = object->Components();  // a copy, since the call may add some
  for (Component* component : components)
    if (component->CallNamed(event.method, event.argument)) isHeard = true;
  if (!isHeard) Log::Warning("nobody on \"" + object->Path() + "\" hears " + event.method + " of clip \"" + run.clip->name + "\"");
}

void MotionPlayer::Advance(float seconds) {
  for (size_t i = 0; i < layers.size(); i++) MoveLayer(i, double(seconds));
}

// ---- Starting and stopping

Playing MotionPlayer::Begin(int layer, const Res<Clip>& clip, eWrapMode wrap, double from, float fade) {
  // A parent that is just being switched on may already tell its parts what to play: so this doesn't ask for Running.
  if (!Enabled() || !ActiveInTree()) return Missing("is switched off and can't play", clip->name);
  auto run = std::make_shared<ClipRun>(clip, wrap, object, fade);
  run->SetTime(from);
  if (layers.size() <= size_t(layer)) layers.resize(size_t(layer) + 1);
  MotionFrames::Add(this);
  Replace(layer, run);
  return {this, run->id, clip->length};
}

void MotionPlayer::StopLayer(int layer) {
  if (size_t(layer) < layers.size()) Replace(layer, nullptr);
}

void MotionPlayer::Replace(int layer, std::shared_ptr<ClipRun> run) {
  const std::shared_ptr<ClipRun> former = std::exchange(layers[size_t(layer)], std::move(run));
  if (!former) return;
  former->Leave();
  if (!former->IsOver()) onEnd(former->clip->name);
}

void MotionPlayer::OnDisable() {
  for (const std::shared_ptr<ClipRun>& run : layers)
    if (run) run->Leave();
  layers.clear();
}

Playing MotionPlayer::Missing(std::string_view what, std::string_view name) const {
  Log::Warning("\"" + object->Path() + "\" " + std::string(what) + " \"" + std::string(name) + "\"");
  return {};
}

// ---- Clips

Res<Clip> MotionPlayer::FindClip(std::string_view name, bool ignoreCase) const {
  return clips ? clips->Find(name, ignoreCase) : nullptr;
}

float MotionPlayer::LengthOf(std::string_view clip) const {
  const Res<Clip> found = FindClip(clip);
  return found ? found->length : 0;
}

float MotionPlayer::LengthOf(int clip) const {
  const bool exists = clips && clip >= 0 && clip < int(clips->clips.size());
  return exists ? clips->clips[size_t(clip)]->length : 0;
}

// ---- Layers

ClipRun* MotionPlayer::RunOn(int layer) const {
  return layer >= 0 && size_t(layer) < layers.size() ? layers[size_t(layer)].get() : nullptr;
}

const Clip* MotionPlayer::ClipOn(int layer) const {
  const ClipRun* run = RunOn(layer);
  return run ? run->clip.Get() : nullptr;
}

Playing MotionPlayer::PlayingOn(int layer) const {
  const ClipRun* run = RunOn(layer);
  return run ? Playing(this, run->id, run->clip->length) : Playing();
}

bool MotionPlayer::RunningOn(int layer) const {
  const ClipRun* run = RunOn(layer);
  return run && !run->IsOver();
}

bool MotionPlayer::IsAnythingRunning() const {
  return std::ranges::any_of(layers, [](const std::shared_ptr<ClipRun>& run) { return run && !run->IsOver(); });
}

float MotionPlayer::TimeOn(int layer) const {
  const ClipRun* run = RunOn(layer);
  return run ? float(run->Time()) : 0;
}

void MotionPlayer::SetTimeOn(int layer, float seconds) {
  ClipRun* run = RunOn(layer);
  if (!run) return;
  run->SetTime(double(seconds));
  MotionFrames::Add(this);
}

void MotionPlayer::SetPaceOn(int layer, float pace) {
  if (ClipRun* run = RunOn(layer)) run->pace = pace;
}

// ---- Playing

std::shared_ptr<ClipRun> MotionPlayer::FindRunning(uint32_t id) const {
  for (const std::shared_ptr<ClipRun>& run : layers)
    if (run && run->id == id && !run->IsOver()) return run;
  return nullptr;
}

bool Playing::Running() const { return player && player->FindRunning(run); }

const Playing& Playing::OnComplete(Action<> call) const {
  const std::shared_ptr<ClipRun> running = player ? player->FindRunning(run) : nullptr;
  if (running) running->onComplete = std::move(call);
  else call();
  return *this;
}
