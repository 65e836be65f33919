// ClipRun.h: one clip while it plays on an object. MotionPlayer has one for each of its layers.
#pragma once
#include "engine/animation/Clip.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Clock.h"
#include "engine/core/Event.h"

// How far a clip has come. A loop is played in passes.
struct ClipPlace {
  int64_t pass = 0;
  double time = 0;        // in seconds, within the pass
  bool isAtStart = true;  // Nothing of the pass has been played, not even what lies at its very start.
  bool isOver = false;
};

class ClipRun {
 public:
  // Finds what the clip changes, on the object and below it. What is missing gives a line in the log.
  ClipRun(const Res<Clip>& clip, eWrapMode wrap, Object* object);

  // Plays on by so many seconds of the clip. If it ends before, this gives what is left of them; else 0.
  double Move(double seconds);
  // Writes the pose of the present place.
  void ShowPose();
  // Calls `raise(event)` for all events between two places, in their order. `seconds` is the way from `from` to the present
  // place.
  template <class F>
  void RaiseEvents(ClipPlace from, double seconds, F&& raise) const;

  const uint32_t id;  // No other run ever has the same.
  const Res<Clip> clip;
  const eWrapMode wrap;
  ClipPlace place;
  bool hasPose = false;              // It has shown one since it began, or since it was put elsewhere.
  float pace = 1;
  float fade = 0, fadedSeconds = 0;  // It begins in the former pose, and leads into the clip in `fade` seconds.
  double gameTime, realTime;         // by both clocks, when it was last moved
  Action<> onComplete;

 private:
  // A track, and what it changes.
  struct Binding {
    ClipProperty property;
    const ClipTrack* track;
    size_t key = 0;                      // the last one that was passed
    std::array<float, 4> valueBefore{};  // where a fade begins
  };
  double Length() const { return double(clip->length); }
  bool IsWayBack(int64_t pass) const { return wrap == eWrapMode::PingPong && pass % 2 == 1; }
  template <class F>
  double PlayOn(ClipPlace& at, double seconds, F&& onStretch) const;
  static void Show(Binding& binding, float time, float weight);

  std::vector<Binding> bindings;
};

// Moves `at` on, and calls `onStretch(from, to)` for each stretch of a pass on the way. Gives the seconds that are left when the
// clip ends.
template <class F>
double ClipRun::PlayOn(ClipPlace& at, double seconds, F&& onStretch) const {
  const double length = Length();
  while (true) {
    double to = std::min(at.time + seconds, length);
    if (to > length - Clock::TOLERANCE) to = length;
    onStretch(at, to);
    seconds = std::max(seconds - (to - at.time), 0.0);
    at.time = to;
    at.isAtStart = false;
    const bool isPassOver = to >= length;
    if (!isPassOver) return 0;
    if (wrap == eWrapMode::Once) {
      at.isOver = true;
      return seconds;
    }
    if (seconds <= Clock::TOLERANCE || length <= 0) return 0;
    at = {.pass = at.pass + 1};
  }
}

template <class F>
void ClipRun::RaiseEvents(ClipPlace at, double seconds, F&& raise) const {
  PlayOn(at, seconds, [&](const ClipPlace& from, double to) {
    const bool isBack = IsWayBack(from.pass);
    const std::vector<ClipEvent>& events = clip->events;
    for (size_t i = 0; i < events.size(); i++) {
      const ClipEvent& event = events[isBack ? events.size() - 1 - i : i];
      const double time = isBack ? Length() - double(event.time) : std::min(double(event.time), Length());
      const bool isAfterFrom = time > from.time + Clock::TOLERANCE;
      const bool isAtStart = from.isAtStart && time >= from.time - Clock::TOLERANCE;
      const bool isPassed = (isAfterFrom || isAtStart) && time <= to + Clock::TOLERANCE;
      if (isPassed) raise(event);
    }
  });
}
