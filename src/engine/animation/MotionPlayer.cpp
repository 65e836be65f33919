#include "engine/animation/MotionPlayer.h"

#include "engine/animation/ClipRun.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

FIELDS_OF(MotionPlayer, clips, speed, realTime)

// ---- Each frame

struct MotionFrames {
  static inline std::vector<Ref<MotionPlayer>> players;      // All that have something to play.
  static inline std::vector<Ref<MotionPlayer>> justStarted;  // since the last step

  static void Add(MotionPlayer* player) {
    if (!player->isMovedInFrames) players.push_back(player);
    player->isMovedInFrames = true;
    justStarted.push_back(player);
  }

  static void MoveAll() {
    justStarted.clear();
    const size_t count = players.size();  // What is started meanwhile waits for MoveJustStarted.
    for (size_t i = 0; i < count; i++)
      if (MotionPlayer* player = players[i]) player->MoveInFrame();
    std::erase_if(players, [](const Ref<MotionPlayer>& player) {
      if (!player) return true;
      player->isMovedInFrames = player->IsAnythingRunning();
      return !player->isMovedInFrames;
    });
  }

  // A clip that is started later in a frame shows its first pose in the same one.
  static void MoveJustStarted() {
    const std::vector<Ref<MotionPlayer>> started = std::move(justStarted);
    justStarted.clear();
    for (const Ref<MotionPlayer>& player : started)
      if (player) player->MoveInFrame();
  }
};
static constexpr int AFTER_ALL_LATE_UPDATES = 5;
static Engine::Step moveAllClips(ePhase::Clips, &MotionFrames::MoveAll);
static Engine::Step moveClipsOfRoutines(ePhase::Routines, &MotionFrames::MoveJustStarted);
static Engine::Step moveClipsOfLateUpdates(ePhase::LateUpdate, &MotionFrames::MoveJustStarted, AFTER_ALL_LATE_UPDATES);

void MotionPlayer::MoveInFrame() {
  if (object->Ending()) return;  // A clip would wake parts that are about to go.
  for (size_t i = 0; i < layers.size(); i++) {
    const std::shared_ptr<ClipRun> run = layers[i];
    if (!run || run->place.isOver) continue;
    const double gameTimeNow = Clock::Time(), realTimeNow = Clock::RealTime();
    const double passed = realTime ? realTimeNow - run->realTime : gameTimeNow - run->gameTime;
    run->gameTime = gameTimeNow;
    run->realTime = realTimeNow;
    if (!run->hasPose || passed > 0) MoveLayer(i, passed * std::max(double(speed), 0.0));
  }
}

void MotionPlayer::MoveLayer(size_t layer, double seconds) {
  constexpr int MOST_FOLLOWERS = 100;  // in one frame, since clips without a length may lead to each other for ever
  for (int follower = 0; follower < MOST_FOLLOWERS; follower++) {
    if (!RunningOn(int(layer))) return;
    const std::shared_ptr<ClipRun> run = layers[layer];
    auto isStillOnLayer = [&] { return layer < layers.size() && layers[layer] == run; };
    const double pace = std::max(double(run->pace), 0.0);

    // The pose comes first: what events call sees it.
    const ClipPlace before = run->place;
    const double left = run->Move(seconds * pace);
    run->fadedSeconds += float(seconds);
    run->ShowPose();
    run->RaiseEvents(before, seconds * pace, [&](const ClipEvent& event) {
      if (isStillOnLayer()) RaiseClipEvent(*run, event);
    });
    if (!run->place.isOver || !isStillOnLayer()) return;

    // Each of these may start another clip on this layer, which then goes on with what is left of the frame.
    run->onComplete();
    if (isStillOnLayer()) onEnd(run->clip->name);
    if (isStillOnLayer()) OnClipEnd(int(layer));
    const bool hasFollower = !isStillOnLayer();
    if (!hasFollower || pace == 0) return;
    seconds = left / pace;
  }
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
  auto run = std::make_shared<ClipRun>(clip, wrap, object);
  run->place.time = Clamp(from, 0.0, double(clip->length));
  run->fade = fade;

  if (layers.size() <= size_t(layer)) layers.resize(size_t(layer) + 1);
  const std::shared_ptr<ClipRun> former = layers[size_t(layer)];
  layers[size_t(layer)] = run;
  MotionFrames::Add(this);
  if (former && !former->place.isOver) onEnd(former->clip->name);
  return {this, run->id, clip->length};
}

void MotionPlayer::StopLayer(int layer) {
  if (size_t(layer) >= layers.size()) return;
  const std::shared_ptr<ClipRun> former = layers[size_t(layer)];
  layers[size_t(layer)] = nullptr;
  if (former && !former->place.isOver) onEnd(former->clip->name);
}

void MotionPlayer::OnDisable() { layers.clear(); }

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
  return run && !run->place.isOver;
}

bool MotionPlayer::IsAnythingRunning() const {
  return std::ranges::any_of(layers, [](const std::shared_ptr<ClipRun>& run) { return run && !run->place.isOver; });
}

float MotionPlayer::TimeOn(int layer) const {
  const ClipRun* run = RunOn(layer);
  return run ? float(double(run->place.pass) * double(run->clip->length) + run->place.time) : 0;
}

void MotionPlayer::SetTimeOn(int layer, float seconds) {
  ClipRun* run = RunOn(layer);
  if (!run) return;
  run->place = {.time = Clamp(double(seconds), 0.0, double(run->clip->length))};
  run->hasPose = false;
  MotionFrames::Add(this);
}

void MotionPlayer::SetPaceOn(int layer, float pace) {
  if (ClipRun* run = RunOn(layer)) run->pace = pace;
}

// ---- Playing

std::shared_ptr<ClipRun> MotionPlayer::FindRunning(uint32_t id) const {
  for (const std::shared_ptr<ClipRun>& run : layers)
    if (run && run->id == id && !run->place.isOver) return run;
  return nullptr;
}

bool Playing::Running() const { return player && player->FindRunning(run); }

const Playing& Playing::OnComplete(Action<> call) const {
  const std::shared_ptr<ClipRun> running = player ? player->FindRunning(run) : nullptr;
  if (running) running->onComplete = std::move(call);
  else call();
  return *this;
}
