#include "engine/animation/ClipRun.h"

#include "engine/core/Log.h"

static uint32_t lastRunId = 0;

ClipRun::ClipRun(const Res<Clip>& clip, eWrapMode wrap, Object* object)
    : id(++lastRunId), clip(clip), wrap(wrap), gameTime(Clock::Time()), realTime(Clock::RealTime()) {
  bindings.reserve(clip->tracks.size());
  for (const ClipTrack& track : clip->tracks) {
    Object* target = track.path.empty() ? object : object->Find(track.path);
    const ClipProperty property = target ? ClipProperty(target, track.property) : ClipProperty();
    if (property) {
      bindings.push_back({property, &track});
    } else {
      Log::Warning("clip \"" + clip->name + "\" finds no " + track.property + " of \"" + track.path + "\" on \"" + object->Path() +
                   "\"");
    }
  }
}

double ClipRun::Move(double seconds) {
  return PlayOn(place, seconds, [](const ClipPlace&, double) {});
}

void ClipRun::ShowPose() {
  const bool fadesFromFormerPose = !hasPose && fade > 0;
  if (fadesFromFormerPose)
    for (Binding& binding : bindings)
      if (binding.property && !binding.property.IsSprite()) binding.property.Get(binding.valueBefore.data());
  hasPose = true;

  const double time = IsWayBack(place.pass) ? Length() - place.time : place.time;
  const bool isFading = fade > fadedSeconds && !place.isOver;
  const float weight = isFading ? fadedSeconds / fade : 1;
  for (Binding& binding : bindings)
    if (binding.property) Show(binding, float(time), weight);  // Parts of the object may have gone.
}

// `weight` is how much of the clip is seen, and how little of the pose before it.
void ClipRun::Show(Binding& binding, float time, float weight) {
  const std::vector<ClipKey>& keys = binding.track->keys;
  size_t& key = binding.key;
  while (key + 1 < keys.size() && keys[key + 1].time <= time) key++;
  while (key > 0 && keys[key].time > time) key--;
  const ClipKey& from = keys[key];

  if (binding.property.IsSprite()) {
    const bool isPassed = from.time <= time + float(Clock::TOLERANCE);
    if (isPassed) binding.property.SetSprite(from.sprite);
    return;
  }
  std::array<float, 4> value = from.value;
  const int count = binding.property.Count();
  const ClipKey* to = key + 1 < keys.size() ? &keys[key + 1] : nullptr;
  const bool isBetweenKeys = to && time > from.time && !to->step;
  if (isBetweenKeys) {
    const float part = EaseValue((time - from.time) / (to->time - from.time), to->ease);
    for (int i = 0; i < count; i++) value[size_t(i)] = Lerp(from.value[size_t(i)], to->value[size_t(i)], part);
  }
  if (weight < 1)
    for (int i = 0; i < count; i++) value[size_t(i)] = Lerp(binding.valueBefore[size_t(i)], value[size_t(i)], weight);
  binding.property.Set(value.data());
}
