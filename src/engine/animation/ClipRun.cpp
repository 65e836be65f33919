/*
 * Moves one clip along its time and writes its pose into the object. The constructor binds the
 * tracks it can resolve to properties; Play then goes through one or more passes, collects the
 * events it crosses and ends with ShowPose, which writes each binding. They share `place`, whose
 * time runs forward in every pass: the way back of a ping-pong is mirrored only when events and
 * poses are looked up. Events and the end are handed to the caller, not raised here.
 */
#include "engine/animation/ClipRun.h"

#include "engine/core/Clock.h"
#include "engine/core/Log.h"

// Raised before use, so the first id is 1, and the 0 of an empty Playing doesn't match it.
static uint32_t lastRunId = 0;

ClipRun::ClipRun(const Res<Clip>& clip, eWrapMode wrap, Object* object, float fade)
    : id(++lastRunId), clip(clip), wrap(wrap), fade(fade), gameTime(Clock::Time()), realTime(Clock::RealTime()) {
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

double ClipRun::TakePassedTime(bool isRealTime) {
  // Both clocks are taken at each call, so a change from one to the other brings no jump in time.
  const double gameTimeBefore = std::exchange(gameTime, Clock::Time());
  const double realTimeBefore = std::exchange(realTime, Clock::RealTime());
  return isRealTime ? realTime - realTimeBefore : gameTime - gameTimeBefore;
}

void ClipRun::SetTime(double seconds) {
  // This also resets the pass and both marks: a clip that had ended runs again, and an event at
  // this very time still comes.
  place = {.time = Clamp(seconds, 0.0, Length())};
  isSeen = false;
}

// ---- Playing

ClipRun::Passed ClipRun::Play(double seconds) {
  Passed passed;
  const double length = Length(), usedPace = std::max(double(pace), 0.0);
  double left = seconds * usedPace;  // in seconds of the clip
  while (true) {
    double to = std::min(place.time + left, length);
    // Snaps to the end, so that rounding can't leave the pass just short of being over.
    if (to > length - Clock::TOLERANCE) to = length;
    AddEvents(to, passed.events);
    left = std::max(left - (to - place.time), 0.0);
    place.time = to;
    place.isAtStart = false;
    const bool isPassOver = to >= length;
    if (isPassOver && wrap == eWrapMode::Once) {
      place.isOver = true;
      // Back into the caller's seconds: at pace 2, 3 seconds are 6 of the clip. A length of 4
      // leaves 2 of them, which is 1 second.
      passed.secondsLeft = usedPace > 0 ? left / usedPace : 0;
    }
    // A loop without length would turn here for ever. A step that stops right at the end keeps
    // this pass, so the last pose is shown.
    const bool hasNextPass = isPassOver && !place.isOver && left > Clock::TOLERANCE && length > 0;
    if (!hasNextPass) break;
    place = {.pass = place.pass + 1};
  }
  fadedSeconds += float(seconds);
  ShowPose();
  return passed;
}

// Adds the events between the present place and a later time of the same pass.
void ClipRun::AddEvents(double to, std::vector<const ClipEvent*>& passed) const {
  const std::vector<ClipEvent>& events = clip->events;
  for (size_t i = 0; i < events.size(); i++) {
    const ClipEvent& event = events[IsWayBack() ? events.size() - 1 - i : i];
    // On the way back times are mirrored: in a clip of 4 seconds, an event at 1 comes at 3.
    const double time = IsWayBack() ? Length() - double(event.time) : std::min(double(event.time), Length());
    // An event at the present place was told by the step before, unless nothing of the pass has
    // been played yet.
    const bool isAfterPlace = time > place.time + Clock::TOLERANCE;
    const bool isAtStart = place.isAtStart && time >= place.time - Clock::TOLERANCE;
    const bool isPassed = (isAfterPlace || isAtStart) && time <= to + Clock::TOLERANCE;
    if (isPassed) passed.push_back(&event);
  }
}

// ---- Poses

void ClipRun::ShowPose() {
  const bool fadesFromFormerPose = !isSeen && fade > 0;
  // Must come before the first write, which would already change the pose that the fade starts
  // from.
  if (fadesFromFormerPose)
    for (Binding& binding : bindings)
      if (binding.property && !binding.property.IsSprite()) binding.property.Get(binding.valueBefore.data());
  isSeen = true;

  const double time = IsWayBack() ? Length() - place.time : place.time;
  // A clip that ends within its fade shows its last pose in full.
  const bool isFading = fade > fadedSeconds && !place.isOver;
  const float weight = isFading ? fadedSeconds / fade : 1;
  for (Binding& binding : bindings)
    if (binding.property) Show(binding, float(time), weight);  // Parts of the object may have gone.
}

// `weight` is how much of the clip is seen, and how little of the pose before it.
void ClipRun::Show(Binding& binding, float time, float weight) {
  const std::vector<ClipKey>& keys = binding.track->keys;
  // The search goes on from the key of the last pose, and turns back if the time did.
  size_t& key = binding.key;
  while (key + 1 < keys.size() && keys[key + 1].time <= time) key++;
  while (key > 0 && keys[key].time > time) key--;
  const ClipKey& from = keys[key];

  if (binding.property.IsSprite()) {
    // Before the first key the sprite stays as it was, while numbers take the value of that key.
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
