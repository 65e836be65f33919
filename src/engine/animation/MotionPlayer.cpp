#include "engine/animation/MotionPlayer.h"

#include "engine/animation/Clip.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

FIELDS_OF(MotionPlayer, clips, speed, realTime)

namespace {
constexpr int MOST_FOLLOWERS = 100;  // in one frame, should states of no length lead to each other

// One track on its way to the object that it moves.
struct Binding {
  ClipProperty property;
  const ClipTrack* track;
  size_t key = 0;  // the last one passed
  std::array<float, 4> before{};  // where a fade comes from
};

// How far a clip has come. A loop is played in passes.
struct ClipPlace {
  int64_t pass = 0;
  double time = 0;     // within the pass
  bool begins = true;  // nothing of the pass has been played, not even what lies at its very start
  bool over = false;
};

// Plays on, telling every stretch (from, to] of a pass. Gives the time that is left when the clip ends.
template <class F>
double Travel(ClipPlace& at, double seconds, double length, eWrapMode wrap, F&& stretch) {
  while (true) {
    double end = std::min(at.time + seconds, length);
    if (end > length - Clock::TOLERANCE) end = length;
    stretch(at, end);
    seconds = std::max(seconds - (end - at.time), 0.0);
    at.time = end;
    at.begins = false;
    if (end < length) return 0;
    if (wrap == eWrapMode::Once) {
      at.over = true;
      return seconds;
    }
    if (seconds <= Clock::TOLERANCE || length <= 0) return 0;
    at.pass++;
    at.time = 0;
    at.begins = true;
  }
}

void Sample(Binding& binding, float time, float weight) {
  const std::vector<ClipKey>& keys = binding.track->keys;
  size_t& key = binding.key;
  while (key + 1 < keys.size() && keys[key + 1].time <= time) key++;
  while (key > 0 && keys[key].time > time) key--;

  const ClipKey& from = keys[key];
  if (binding.property.IsSprite()) {
    if (from.time <= time + float(Clock::TOLERANCE)) binding.property.SetSprite(from.sprite);
    return;
  }
  std::array<float, 4> value = from.value;
  if (key + 1 < keys.size() && time > from.time && !keys[key + 1].step) {
    const ClipKey& to = keys[key + 1];
    float part = EaseValue((time - from.time) / (to.time - from.time), to.ease);
    for (int i = 0; i < binding.property.Count(); i++) value[i] = Lerp(from.value[i], to.value[i], part);
  }
  if (weight < 1)
    for (int i = 0; i < binding.property.Count(); i++) value[i] = Lerp(binding.before[i], value[i], weight);
  binding.property.Set(value.data());
}
}  // namespace

struct MotionPlayer::Run {
  uint32_t id;
  Res<Clip> clip;
  eWrapMode wrap;
  std::vector<Binding> bindings;
  ClipPlace at;
  bool posed = false;
  float pace = 1;
  float fade = 0, faded = 0;
  double gameTime = Clock::Time(), realTime = Clock::RealTime();  // when it was last stepped
  Action<> complete;

  void Pose() {
    if (!posed && fade > 0)
      for (Binding& binding : bindings)
        if (binding.property && !binding.property.IsSprite()) binding.property.Get(binding.before.data());
    posed = true;
    bool back = wrap == eWrapMode::PingPong && at.pass % 2 == 1;
    double time = back ? double(clip->length) - at.time : at.time;
    float weight = fade > faded && !at.over ? faded / fade : 1;
    for (Binding& binding : bindings)
      if (binding.property) Sample(binding, float(time), weight);
  }
};

// ---- Frame

struct MotionStep {
  static inline std::vector<Ref<MotionPlayer>> players;  // that have something to play
  static inline std::vector<Ref<MotionPlayer>> fresh;    // that have been started since the last step

  static void StepAll() {
    fresh.clear();
    for (size_t i = 0, count = players.size(); i < count; i++)
      if (MotionPlayer* player = players[i]) player->Step();
    std::erase_if(players, [](const Ref<MotionPlayer>& player) {
      if (player && std::any_of(player->layers.begin(), player->layers.end(), [](auto& run) { return run && !run->at.over; }))
        return false;
      if (player) player->listed = false;
      return true;
    });
  }
  // What is started later in a frame shows its first pose in the same one.
  static void StepNew() {
    for (const Ref<MotionPlayer>& player : std::exchange(fresh, {}))
      if (player) player->Step();
  }
  static void Add(MotionPlayer* player) {
    if (!player->listed) players.push_back(player);
    player->listed = true;
    fresh.push_back(player);
  }
};
static Engine::Step stepAll(ePhase::Clips, &MotionStep::StepAll);
static Engine::Step stepNew(ePhase::Routines, &MotionStep::StepNew);
static Engine::Step stepLatest(ePhase::LateUpdate, &MotionStep::StepNew, 5);

void MotionPlayer::Step() {
  if (object->Ending()) return;  // it would wake parts that are about to go
  for (size_t i = 0; i < layers.size(); i++) {
    std::shared_ptr<Run> run = layers[i];
    if (!run || run->at.over) continue;
    double game = Clock::Time(), real = Clock::RealTime();
    double passed = realTime ? real - run->realTime : game - run->gameTime;
    run->gameTime = game;
    run->realTime = real;
    if (!run->posed || passed > 0) AdvanceLayer(i, passed * std::max(double(speed), 0.0));
  }
}

void MotionPlayer::AdvanceLayer(size_t layer, double seconds) {
  for (int i = 0; i < MOST_FOLLOWERS; i++) {
    if (layer >= layers.size() || !layers[layer] || layers[layer]->at.over) return;
    std::shared_ptr<Run> run = layers[layer];
    double length = double(run->clip->length), pace = std::max(double(run->pace), 0.0);
    auto current = [&] { return layer < layers.size() && layers[layer] == run; };

    ClipPlace before = run->at;
    double left = Travel(run->at, seconds * pace, length, run->wrap, [](const ClipPlace&, double) {});
    run->faded += float(seconds);
    run->Pose();
    Travel(before, seconds * pace, length, run->wrap, [&](const ClipPlace& from, double to) {
      const std::vector<ClipEvent>& events = run->clip->events;
      bool back = run->wrap == eWrapMode::PingPong && from.pass % 2 == 1;
      for (size_t k = 0; k < events.size(); k++) {
        const ClipEvent& event = events[back ? events.size() - 1 - k : k];
        double time = back ? length - double(event.time) : std::min(double(event.time), length);
        bool passed = (time > from.time + Clock::TOLERANCE || (from.begins && time >= from.time - Clock::TOLERANCE)) &&
                      time <= to + Clock::TOLERANCE;
        if (!passed || !current()) continue;
        bool heard = false;
        for (Component* component : std::vector<Component*>(object->Components()))
          heard = component->CallNamed(event.method, event.argument) || heard;
        if (!heard)
          Log::Warning("nobody on \"" + object->Path() + "\" hears " + event.method + " of clip \"" + run->clip->name + "\"");
      }
    });
    if (!run->at.over || !current()) return;

    run->complete();
    if (current()) onEnd(run->clip->name);
    if (current()) OnClipEnd(int(layer));
    if (current() || pace == 0) return;
    // Its follower goes on with what is left of the frame.
    seconds = left / pace;
  }
}

// ---- For players

void MotionPlayer::OnDisable() { layers.clear(); }

Res<Clip> MotionPlayer::FindClip(std::string_view name, bool ignoreCase) const {
  return clips ? clips->Find(name, ignoreCase) : nullptr;
}

float MotionPlayer::LengthOf(std::string_view clip) const {
  Res<Clip> found = FindClip(clip);
  return found ? found->length : 0;
}

float MotionPlayer::LengthOf(int clip) const {
  return clips && clip >= 0 && clip < int(clips->clips.size()) ? clips->clips[size_t(clip)]->length : 0;
}

void MotionPlayer::Advance(float seconds) {
  for (size_t i = 0; i < layers.size(); i++) AdvanceLayer(i, double(seconds));
}

Playing MotionPlayer::Begin(int layer, const Res<Clip>& clip, eWrapMode wrap, double from, float fade) {
  // While a tree is switched on, parents already tell their parts what to play.
  if (!Enabled() || !ActiveInTree()) return Missing("is switched off and can't play", clip->name);
  static uint32_t lastId = 0;
  auto run = std::make_shared<Run>();
  run->id = ++lastId;
  run->clip = clip;
  run->wrap = wrap;
  run->at.time = Clamp(from, 0.0, double(clip->length));
  run->fade = fade;
  run->bindings.reserve(clip->tracks.size());
  for (const ClipTrack& track : clip->tracks) {
    Object* target = track.path.empty() ? object : object->Find(track.path);
    ClipProperty property = target ? ClipProperty(target, track.property) : ClipProperty();
    if (property) run->bindings.push_back({property, &track});
    else
      Log::Warning("clip \"" + clip->name + "\" finds no " + track.property + " of \"" + track.path + "\" on \"" + object->Path() +
                   "\"");
  }
  if (layers.size() <= size_t(layer)) layers.resize(size_t(layer) + 1);
  std::shared_ptr<Run> old = std::exchange(layers[size_t(layer)], run);
  MotionStep::Add(this);
  if (old && !old->at.over) onEnd(old->clip->name);
  return {this, run->id, clip->length};
}

void MotionPlayer::StopLayer(int layer) {
  if (size_t(layer) >= layers.size()) return;
  std::shared_ptr<Run> old = std::exchange(layers[size_t(layer)], nullptr);
  if (old && !old->at.over) onEnd(old->clip->name);
}

MotionPlayer::Run* MotionPlayer::On(int layer) const {
  return layer >= 0 && size_t(layer) < layers.size() ? layers[size_t(layer)].get() : nullptr;
}

const Clip* MotionPlayer::ClipOn(int layer) const {
  Run* run = On(layer);
  return run ? run->clip.Get() : nullptr;
}

bool MotionPlayer::RunningOn(int layer) const {
  Run* run = On(layer);
  return run && !run->at.over;
}

float MotionPlayer::TimeOn(int layer) const {
  Run* run = On(layer);
  return run ? float(double(run->at.pass) * double(run->clip->length) + run->at.time) : 0;
}

void MotionPlayer::SetTimeOn(int layer, float seconds) {
  Run* run = On(layer);
  if (!run) return;
  run->at = {0, Clamp(double(seconds), 0.0, double(run->clip->length))};
  run->posed = false;
  MotionStep::Add(this);
}

void MotionPlayer::SetPaceOn(int layer, float pace) {
  if (Run* run = On(layer)) run->pace = pace;
}

Playing MotionPlayer::PlayingOn(int layer) const {
  Run* run = On(layer);
  return run ? Playing(this, run->id, run->clip->length) : Playing();
}

Playing MotionPlayer::Missing(std::string_view what, std::string_view name) const {
  Log::Warning("\"" + object->Path() + "\" " + std::string(what) + " \"" + std::string(name) + "\"");
  return {};
}

// ---- Playing

std::shared_ptr<MotionPlayer::Run> MotionPlayer::FindRun(uint32_t id) const {
  for (const std::shared_ptr<Run>& run : layers)
    if (run && run->id == id && !run->at.over) return run;
  return nullptr;
}

bool Playing::Running() const { return player && player->FindRun(run); }

const Playing& Playing::OnComplete(Action<> call) const {
  std::shared_ptr<MotionPlayer::Run> found = player ? player->FindRun(run) : nullptr;
  if (found) found->complete = std::move(call);
  else call();
  return *this;
}
