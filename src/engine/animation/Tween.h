// Tween.h: changes a value over time.
//
//   Tweens::Move(object, to, 0.3f).SetEase(eEase::OutBack).SetDelay(0.1f).OnComplete(Do(this, [=] { … }));
//   Tweens::Fade(canvasGroup, 0, 0.2f).SetRealTime();
//   Tweens::Value(this, 0, coins, 0.5f, [=](int shown) { label->SetText(ToText(shown)); });
//   Tweens::Sequence().Append(Tweens::Scale(object, 1.2f, 0.1f)).Append(Tweens::Scale(object, 1, 0.1f));
//   Tween move = …;  co_await move;  move.Kill();
//
// The start value is read when the delay ends. A tween outlives the deactivation of its target and ends silently with
// its destruction. When several change the same value, the one made last writes last. In a frame, tweens run before
// routines: who waits as long as a tween lasts finds it ended.
#pragma once
#include <string_view>

#include "engine/animation/Curve.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/scene/Object.h"

struct TweenRecord;

// What follows the end of a run: the same again, the way back, or the same further on.
ENUM(eLoopType, Restart, Yoyo, Incremental)

// How a path goes through its points.
ENUM(ePathType, Linear, CatmullRom)

// The settings of a tween that is authored in data; what it changes and by how much, the code says.
struct TweenSettings {
  FIELDS(TweenSettings)
  float duration = 0.3f;  // or units per second
  float delay = 0;
  eEase ease = eEase::OutQuad;
  Curve curve;            // in place of the ease, when it has keys
  float overshoot = DEFAULT_OVERSHOOT;
  int loops = 1;          // -1 is endless
  eLoopType loopType = eLoopType::Restart;
  bool speedBased = false;
  bool relative = false;
  bool realTime = false;
};

// What tweens and sequences can be told. Set it right after making them. Calls on an ended one do nothing.
template <class Self>
class TweenOptions {
 public:
  Self SetEase(eEase ease, float overshoot = DEFAULT_OVERSHOOT) const;
  Self SetEase(const Curve& curve) const;
  Self SetDelay(float seconds) const;
  // Every half of a yoyo counts; -1 is endless.
  Self SetLoops(int count, eLoopType type = eLoopType::Restart) const;
  // The duration is a speed in units per second.
  Self SetSpeedBased(bool on = true) const;
  // The end value counts from the start value.
  Self SetRelative(bool on = true) const;
  // Goes on while the game's time stands still.
  Self SetRealTime(bool on = true) const;
  // Advances in steps of 1/50 s, each of them written, however long the frame is.
  Self SetFixedStep(bool on = true) const;
  Self SetSettings(const TweenSettings& settings) const;
  // Whom Tweens::Kill knows it by, in place of what it changes; it also ends with this one. None unbinds it.
  Self SetTarget(const Tracked* target) const;
  Self SetId(std::string_view id) const;

  Self OnStart(Action<> call) const;     // after the delay
  Self OnUpdate(Action<> call) const;    // after every change
  Self OnStep(Action<> call) const;      // at the end of every run
  Self OnComplete(Action<> call) const;
  Self OnKill(Action<> call) const;      // at its end, however it comes, but for the target's destruction

  bool Running() const { return Find() != nullptr; }
  explicit operator bool() const { return Running(); }
  // Stops where it is; only OnKill is called.
  void Kill() const;
  // Jumps to the end and calls the rest. An endless one ends with its current run.
  void Complete() const;
  // Of one run, without the delay.
  float Duration() const;
  // Part of the current run that has passed, 0 to 1, before easing.
  float Progress() const;

  // co_await waits for the end, however it comes.
  struct Awaiter {
    TweenOptions tween;
    bool await_ready() const { return !tween.Running(); }
    template <class P>
    void await_suspend(std::coroutine_handle<P> handle) {
      WaitFor wait{eWait::Condition};
      wait.test = [](void* data) { return !static_cast<Awaiter*>(data)->tween.Running(); };
      wait.testData = this;
      handle.promise().Wait(wait);
    }
    void await_resume() const {}
  };
  Awaiter operator co_await() const { return {*this}; }

 protected:
  friend struct TweenRunner;
  TweenRecord* Find() const;
  Self Same() const { return static_cast<const Self&>(*this); }
  Handle handle;
};

class Tween : public TweenOptions<Tween> {};

// Tweens and calls in an order of their own.
class Sequence : public TweenOptions<Sequence> {
 public:
  operator Tween() const;
  // After everything in it so far. All of these also work while it runs.
  Sequence Append(Tween tween) const;
  Sequence AppendInterval(float seconds) const;
  Sequence AppendCall(Action<> call) const;
  // Together with the one appended last.
  Sequence Join(Tween tween) const;
  // At a time from the start.
  Sequence Insert(float time, Tween tween) const;
  Sequence InsertCall(float time, Action<> call) const;
};

// How a tween reads and writes its target: up to four numbers.
struct TweenProperty {
  void (*get)(Tracked* target, double* values);
  void (*set)(Tracked* target, const double* values);
  int count;
  bool angle = false;  // takes the shortest way around
};

// What the templates below need.
namespace TweenParts {
Tween Start(const Tracked* target, const TweenProperty& property, const double* to, float seconds);
Tween Start(const Tracked* owner, int count, std::function<void(const double*)> set, const double* from, const double* to,
            float seconds);

template <class T>
constexpr int COUNT = std::is_arithmetic_v<T> ? 1 : sizeof(T) / sizeof(float);
template <class T>
void Write(const T& value, double* numbers) {
  if constexpr (std::is_arithmetic_v<T>) {
    numbers[0] = double(value);
  } else {
    static_assert(std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> || std::is_same_v<T, Color>);
    const float* parts = reinterpret_cast<const float*>(&value);
    for (int i = 0; i < COUNT<T>; i++) numbers[i] = parts[i];
  }
}
template <class T>
T Read(const double* numbers) {
  if constexpr (std::is_integral_v<T>) {
    return T(std::llround(numbers[0]));
  } else if constexpr (std::is_arithmetic_v<T>) {
    return T(numbers[0]);
  } else {
    T value;
    float* parts = reinterpret_cast<float*>(&value);
    for (int i = 0; i < COUNT<T>; i++) parts[i] = float(numbers[i]);
    return value;
  }
}

// The type that a setter takes, from its method, function or lambda.
template <class F>
struct Setter : Setter<decltype(&F::operator())> {};
template <class R, class P>
struct Setter<R (*)(P)> {
  using Value = std::decay_t<P>;
};
template <class R, class C, class P>
struct Setter<R (C::*)(P)> {
  using Value = std::decay_t<P>;
};
template <class R, class C, class P>
struct Setter<R (C::*)(P) const> {
  using Value = std::decay_t<P>;
};
template <class F>
using ValueOf = typename Setter<F>::Value;

// The component that a pointer or a Ref leads to.
template <class T>
using Target = std::remove_cvref_t<decltype(*std::declval<const T&>())>;

// Reads and writes a public field, or a getter and a setter.
template <auto GET, auto SET>
struct Access;
template <class C, class T, T C::* FIELD>
struct Access<FIELD, nullptr> {
  using Type = C;
  using Value = T;
  static T Get(C* target) { return target->*FIELD; }
  static void Set(C* target, const T& value) { target->*FIELD = value; }
};
template <class C, class R, R (C::*GET)() const, class P, void (C::*SET)(P)>
struct Access<GET, SET> {
  using Type = C;
  using Value = std::decay_t<P>;
  static Value Get(C* target) { return (target->*GET)(); }
  static void Set(C* target, const Value& value) { (target->*SET)(value); }
};
}  // namespace TweenParts

namespace Tweens {
// ---- Placement. The target of these is the object, as with Kill(object).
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
// To an angle the shortest way (local, or in the world); by an angle, also many turns; about all axes, for cards.
Tween Rotate(Object* object, float to, float seconds);
Tween RotateWorld(Object* object, float to, float seconds);
Tween RotateBy(Object* object, float degrees, float seconds);
Tween RotateAxes(Object* object, Vec3 to, float seconds);
Tween Height(Object* object, float to, float seconds);

// From where the object is, smoothly through these points at an even pace. Each section is measured in `resolution`
// steps.
Tween Path(Object* object, std::vector<Vec3> points, float seconds, int resolution = 10, ePathType type = ePathType::CatmullRom);
Tween PathLocal(Object* object, std::vector<Vec3> points, float seconds, int resolution = 10,
                ePathType type = ePathType::CatmullRom);
// In so many arcs of this height.
Tween Jump(Object* object, Vec3 to, float height, int count, float seconds);
Tween JumpLocal(Object* object, Vec3 to, float height, int count, float seconds);
Tween JumpAnchored(Object* object, Vec2 to, float height, int count, float seconds);
// About its local position: how far along each axis, how often in a second, how far the direction strays (degrees).
Tween Shake(Object* object, float seconds, Vec3 strength, int vibrato = 10, float randomness = 90, bool fadeOut = true);

// ---- A property of a component, which is the target: Tweens::Field<&AudioSource::volume>(source, 0, 0.3f), or with
// getter and setter Tweens::Field<&Slider::Value, &Slider::SetValue>(slider, 1, 0.3f).
template <auto GET, auto SET = nullptr>
Tween Field(typename TweenParts::Access<GET, SET>::Type* target, typename TweenParts::Access<GET, SET>::Value to, float seconds);
// The usual ones. A target is a component or a reference to one; what has no alpha of its own fades by its colour.
template <class T>
Tween Fade(const T& target, float to, float seconds);
template <class T>
Tween Tint(const T& target, Color to, float seconds) {
  return Field<&TweenParts::Target<T>::color>(&*target, to, seconds);
}
template <class T>
Tween Fill(const T& image, float to, float seconds) {
  return Field<&TweenParts::Target<T>::fillAmount>(&*image, to, seconds);
}

// ---- Anything else, by a setter. What it takes (int, float, double, int64_t, Vec2, Vec3, Vec4, Color) says what is
// counted. The owner is the target.
template <class F>
Tween Value(const Tracked* owner, TweenParts::ValueOf<F> from, TweenParts::ValueOf<F> to, float seconds, F set);

::Sequence Sequence();
// Calls once, in real time unless told otherwise. Has no target; the action does nothing once its owner is gone.
Tween DelayedCall(float seconds, Action<> call, bool realTime = true);

// ---- All of a target: exactly what was handed over, so an object's moves are not the fades of its components.
void Kill(const Tracked* target);
void Kill(std::string_view id);
void KillAll();
void Complete(const Tracked* target);
bool Running(const Tracked* target);
size_t Count();
}  // namespace Tweens

// ---- Templates

template <auto GET, auto SET>
Tween Tweens::Field(typename TweenParts::Access<GET, SET>::Type* target, typename TweenParts::Access<GET, SET>::Value to,
                    float seconds) {
  using Access = TweenParts::Access<GET, SET>;
  using C = typename Access::Type;
  using V = typename Access::Value;
  static constexpr TweenProperty property = {[](Tracked* at, double* values) {
    TweenParts::Write<V>(Access::Get(static_cast<C*>(at)), values);
  }, [](Tracked* at, const double* values) { Access::Set(static_cast<C*>(at), TweenParts::Read<V>(values)); },
                                             TweenParts::COUNT<V>};
  double end[4];
  TweenParts::Write<V>(to, end);
  return TweenParts::Start(target, property, end, seconds);
}

template <class T>
Tween Tweens::Fade(const T& target, float to, float seconds) {
  using C = TweenParts::Target<T>;
  if constexpr (requires(C c) { c.SetAlpha(to); }) {
    return Field<&C::Alpha, &C::SetAlpha>(&*target, to, seconds);
  } else if constexpr (requires(C c) { c.alpha = to; }) {
    return Field<&C::alpha>(&*target, to, seconds);
  } else {
    static constexpr TweenProperty property = {[](Tracked* at, double* values) {
      *values = double(static_cast<C*>(at)->color.a);
    }, [](Tracked* at, const double* values) { static_cast<C*>(at)->color.a = float(*values); }, 1};
    double end = double(to);
    return TweenParts::Start(&*target, property, &end, seconds);
  }
}

template <class F>
Tween Tweens::Value(const Tracked* owner, TweenParts::ValueOf<F> from, TweenParts::ValueOf<F> to, float seconds, F set) {
  using V = TweenParts::ValueOf<F>;
  double start[4], end[4];
  TweenParts::Write<V>(from, start);
  TweenParts::Write<V>(to, end);
  return TweenParts::Start(owner, TweenParts::COUNT<V>, [set](const double* values) mutable { set(TweenParts::Read<V>(values)); },
                           start, end, seconds);
}
