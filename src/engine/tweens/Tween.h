// Tween.h: changes a value over time.
//
//   Tweens::Move(object, to, 0.3f).SetEase(eEase::OutBack).SetDelay(0.1f).OnComplete(Do(this, [=] { … }));
//   Tweens::Fade(canvasGroup, 0, 0.2f).SetRealTime();
//   Tweens::Value(this, 0, coins, 0.5f, [=](int shown) { label->SetText(ToText(shown)); });
//   Tweens::Sequence().Append(Tweens::Scale(object, 1.2f, 0.1f)).Append(Tweens::Scale(object, 1, 0.1f));
//   Tween move = …;  co_await move;  move.Kill();
//
// The start value is read when the delay ends. A tween goes on while its target is switched off, and ends with it without a
// call. If several tweens change the same value, the one that was made last counts. In each frame tweens run before routines:
// a routine that waits as long as a tween lasts finds it ended.
#pragma once
#include <string_view>

#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/routines/Routine.h"
#include "engine/scene/Object.h"
#include "engine/tweens/TweenValues.h"

struct TweenRecord;

// What follows when a run has ended: the same again, the way back, or the same further on.
ENUM(eLoopType, Restart, Yoyo, Incremental)

// How a path goes through its points.
ENUM(ePathType, Linear, CatmullRom)

// The settings of a tween as data holds them. What it changes, and by how much, stands in the code.
struct TweenSettings {
  FIELDS(TweenSettings)
  float duration = 0.3f;  // in seconds; with `speedBased` in units a second
  float delay = 0;
  eEase ease = eEase::OutQuad;
  Curve curve;  // counts in place of the ease, if it has keys
  float overshoot = DEFAULT_OVERSHOOT;
  int loops = 1;  // -1: endless
  eLoopType loopType = eLoopType::Restart;
  bool speedBased = false;
  bool relative = false;
  bool realTime = false;
};

// What one can tell tweens and sequences. Do it right after making them: it counts from their next frame on. If they have
// ended, nothing happens.
template <class Self>
class TweenOptions {
 public:
  Self SetEase(eEase ease, float overshoot = DEFAULT_OVERSHOOT) const;
  Self SetEase(const Curve& curve) const;
  Self SetDelay(float seconds) const;
  // How often it runs; -1: endless. With eLoopType::Yoyo the way there and the way back are two runs.
  Self SetLoops(int count, eLoopType type = eLoopType::Restart) const;
  // Its duration is no time, but a speed in units a second.
  Self SetSpeedBased(bool on = true) const;
  // Its end value counts from the start value.
  Self SetRelative(bool on = true) const;
  // It goes on while the game's time stands still.
  Self SetRealTime(bool on = true) const;
  // It moves in steps of 1/50 s, each of which is written, however long the frame is.
  Self SetFixedStep(bool on = true) const;
  Self SetSettings(const TweenSettings& settings) const;
  // Tweens::Kill and the like find it by this target, in place of what it changes. It also ends with the target. None: it has
  // no target.
  Self SetTarget(const Tracked* target) const;
  Self SetId(std::string_view id) const;

  Self OnStart(Action<> call) const;     // after the delay
  Self OnUpdate(Action<> call) const;    // after each change
  Self OnStep(Action<> call) const;      // at the end of each run
  Self OnComplete(Action<> call) const;  // at the end of the last run
  Self OnKill(Action<> call) const;      // when it ends for any reason but the end of its target

  bool Running() const { return Find() != nullptr; }
  explicit operator bool() const { return Running(); }
  // Stops where it is. Of its calls only OnKill comes.
  void Kill() const;
  // Jumps to the end, with all calls that still belong to it. An endless tween ends with its present run.
  void Complete() const;
  // Of one run in seconds, without the delay.
  float Duration() const;
  // How much of the present run has passed, from 0 to 1, before easing.
  float Progress() const;

  // co_await waits until it has ended for any reason.
  auto operator co_await() const {
    return Until([tween = *this] { return !tween.Running(); });
  }

  // For the files Tween….cpp: the record behind this (none if it has ended), and what stands for a record.
  TweenRecord* Find() const;
  static Self Of(const TweenRecord& record);

 protected:
  template <class F>
  Self Change(F&& change) const;
  Handle handle;
};

class Tween : public TweenOptions<Tween> {};

// Several tweens and calls, each at its time. All of these functions also work while the sequence runs.
class Sequence : public TweenOptions<Sequence> {
 public:
  operator Tween() const;
  // After everything that is in it so far.
  Sequence Append(Tween tween) const;
  Sequence AppendInterval(float seconds) const;
  Sequence AppendCall(Action<> call) const;
  // Together with what was appended last.
  Sequence Join(Tween tween) const;
  // At a time from its start.
  Sequence Insert(float time, Tween tween) const;
  Sequence InsertCall(float time, Action<> call) const;
};

namespace Tweens {
// ---- The placement of an object. Kill(object) ends these.
Tween Move(Object* object, Vec3 to, float seconds);
Tween MoveX(Object* object, float to, float seconds);
Tween MoveY(Object* object, float to, float seconds);
Tween MoveLocal(Object* object, Vec3 to, float seconds);
Tween MoveLocalY(Object* object, float to, float seconds);
Tween MoveAnchored(Object* object, Vec2 to, float seconds);
Tween MoveAnchoredX(Object* object, float to, float seconds);
Tween MoveAnchoredY(Object* object, float to, float seconds);
Tween Anchors(Object* object, Vec2 min, Vec2 max, float seconds);
Tween Scale(Object* object, Vec3 to, float seconds);
Tween Scale(Object* object, float to, float seconds);
Tween ScaleX(Object* object, float to, float seconds);
// Rotate and RotateWorld take the shortest way to an angle. RotateBy may turn several times. RotateAxes turns about all axes,
// as cards need.
Tween Rotate(Object* object, float to, float seconds);
Tween RotateWorld(Object* object, float to, float seconds);
Tween RotateBy(Object* object, float degrees, float seconds);
Tween RotateAxes(Object* object, Vec3 to, float seconds);
Tween Height(Object* object, float to, float seconds);

// From where the object is, smoothly through these points at an even pace. To measure the way, each section is divided into
// `resolution` steps.
Tween Path(Object* object, std::vector<Vec3> points, float seconds, int resolution = 10, ePathType type = ePathType::CatmullRom);
Tween PathLocal(Object* object, std::vector<Vec3> points, float seconds, int resolution = 10,
                ePathType type = ePathType::CatmullRom);
// To a place in `count` arcs of this height.
Tween Jump(Object* object, Vec3 to, float height, int count, float seconds);
Tween JumpLocal(Object* object, Vec3 to, float height, int count, float seconds);
Tween JumpAnchored(Object* object, Vec2 to, float height, int count, float seconds);
// Shakes the object about its local position. `strength` is how far along each axis, `vibrato` how often a second, and
// `randomness` how far the direction strays, in degrees.
Tween Shake(Object* object, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90, bool fadeOut = true);

// ---- A property of a component: a field, or a getter and a setter. Kill(component) ends these.
//
//   Tweens::Field<&AudioSource::volume>(source, 0, 0.3f);
//   Tweens::Field<&Slider::Value, &Slider::SetValue>(slider, 1, 0.3f);
template <auto GET, auto SET = nullptr>
Tween Field(typename TweenValues::Access<GET, SET>::Type* target, typename TweenValues::Access<GET, SET>::Value to, float seconds);
// The usual ones. `target` is a component, or a Ref to one. What has no alpha of its own fades by its color.
template <class T>
Tween Fade(const T& target, float to, float seconds);
template <class T>
Tween Tint(const T& target, Color to, float seconds) {
  return Field<&TweenValues::Target<T>::color>(&*target, to, seconds);
}
template <class T>
Tween Fill(const T& image, float to, float seconds) {
  return Field<&TweenValues::Target<T>::fillAmount>(&*image, to, seconds);
}

// ---- Anything else
// The function `set` gets each value: an int, int64_t, float, double, Vec2, Vec3, Vec4 or Color. Kill(owner) ends it.
template <class F>
Tween Value(const Tracked* owner, TweenValues::ValueOf<F> from, TweenValues::ValueOf<F> to, float seconds, F set);

::Sequence Sequence();
// Calls once after so many seconds, which also pass while the game's time stands still, unless `realTime` is false. It has no
// target: make the action with Do, so that it does nothing when its owner is gone.
Tween DelayedCall(float seconds, Action<> call, bool realTime = true);

// ---- All tweens of a target
// Also those inside of sequences. An object's moves belong to the object, and fades to their component.
void Kill(const Tracked* target);
void Kill(std::string_view id);
void KillAll();
void Complete(const Tracked* target);
bool Running(const Tracked* target);
size_t Count();
}  // namespace Tweens

#include "engine/tweens/TweenFields.h"
