// TweenValues.h: how tweens read and write what they change. A tween knows only up to four numbers; the templates here turn a
// field, or a getter and a setter, into these numbers and back. Code of the game needs only Tween.h.
#pragma once
#include <cmath>
#include <type_traits>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"

// What a tween changes: a property of some type of objects or components.
struct TweenProperty {
  void (*get)(Tracked* target, double* values);
  void (*set)(Tracked* target, const double* values);
  int count;             // of the numbers
  bool isAngle = false;  // It takes the shortest way around.
};

namespace TweenValues {
template <class T>
constexpr int COUNT = std::is_arithmetic_v<T> ? 1 : sizeof(T) / sizeof(float);

template <class T>
void ToNumbers(const T& value, double* numbers) {
  if constexpr (std::is_arithmetic_v<T>) {
    numbers[0] = double(value);
  } else {
    static_assert(std::is_same_v<T, Vec2> || std::is_same_v<T, Vec3> || std::is_same_v<T, Vec4> || std::is_same_v<T, Color>);
    const float* parts = reinterpret_cast<const float*>(&value);
    for (int i = 0; i < COUNT<T>; i++) numbers[i] = parts[i];
  }
}

template <class T>
T FromNumbers(const double* numbers) {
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

// The type that a setter takes: a lambda, a function or a method.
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

// The component to which a pointer or a Ref leads.
template <class T>
using Target = std::remove_cvref_t<decltype(*std::declval<const T&>())>;

// Reads and writes a public field, or calls a getter and a setter.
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

// As Access says. `C` is the type of the target, since a derived class may have the field from its base.
template <class A, class C>
constexpr TweenProperty PropertyOf(bool isAngle = false) {
  using V = typename A::Value;
  return {.get = [](Tracked* target, double* values) { ToNumbers<V>(A::Get(static_cast<C*>(target)), values); },
          .set = [](Tracked* target, const double* values) { A::Set(static_cast<C*>(target), FromNumbers<V>(values)); },
          .count = COUNT<V>,
          .isAngle = isAngle};
}
}  // namespace TweenValues
