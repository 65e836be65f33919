// ClipRun.h: one clip while it plays on an object. MotionPlayer has one for each of its layers.
#pragma once
#include "engine/animation/Clip.h"
#include "engine/animation/ClipProperty.h"
#include "engine/core/Event.h"

class ClipRun {
 public:
  // Finds what the clip changes, on the object and below it. What is missing gives a line in the log. With a `fade` it begins
  // in the present pose, and leads into the clip in so many seconds.
  ClipRun(const Res<Clip>& clip, eWrapMode wrap, Object* object, float fade);

  const uint32_t id;  // No other run ever has the same.
  const Res<Clip> clip;
  float pace = 1;
  Action<> onComplete;  // when the clip has played to its end

  // Plays on by so many seconds, and shows the new pose. What is to be told about it is left to the caller.
  struct Passed {
    std::vector<const ClipEvent*> events;  // in the order in which they came
    double secondsLeft = 0;  // if the clip has ended before
  };
  Passed Play(double seconds);
  // How much time has passed since the last call of this, by the real clock or by that of the game.
  double TakePassedTime(bool isRealTime);

  bool IsOver() const { return place.isOver; }
  // It has shown no pose since it began, or since it was put elsewhere.
  bool IsUnseen() const { return !isSeen; }
  // In seconds, with all passes of a loop.
  double Time() const { return double(place.pass) * Length() + place.time; }
  // A time of the first pass.
  void SetTime(double seconds);

  // Its player has replaced or stopped it: then nothing more is told about it.
  void Leave() { hasLeft = true; }
  bool HasLeft() const { return hasLeft; }

 private:
  // How far the clip has come. A loop is played in passes.
  struct Place {
    int64_t pass = 0;
    double time = 0;  // in seconds, within the pass
    bool isAtStart = true;  // Nothing of the pass has been played, not even what lies at its very start.
    bool isOver = false;
  };
  // A track, and what it changes.
  struct Binding {
    ClipProperty property;
    const ClipTrack* track;
    size_t key = 0;  // the last one that was passed
    std::array<float, 4> valueBefore{};  // where a fade begins
  };
  double Length() const { return double(clip->length); }
  bool IsWayBack() const { return wrap == eWrapMode::PingPong && place.pass % 2 == 1; }
  void AddEvents(double to, std::vector<const ClipEvent*>& passed) const;
  void ShowPose();
  static void Show(Binding& binding, float time, float weight);

  const eWrapMode wrap;
  const float fade;
  float fadedSeconds = 0;
  std::vector<Binding> bindings;
  Place place;
  bool isSeen = false;
  bool hasLeft = false;
  double gameTime, realTime;  // by both clocks, when TakePassedTime was last called
};
