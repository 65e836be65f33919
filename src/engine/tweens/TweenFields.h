// TweenFields.h: the part of Tween.h that must be templates: tweens of any field, and of any value that a function takes.
#pragma once
#include "engine/tweens/Tween.h"

namespace TweenStart {
// `to` and `from` have as many numbers as the property.
Tween Property(const Tracked* target, const TweenProperty& property, const double* to, float seconds);
// The callers below pass pointers to local arrays, so whatever is kept of `from` and `to` must be
// copied before this returns.
Tween Numbers(const Tracked* owner, int count, std::function<void(const double*)> set, const double* from, const double* to,
              float seconds);
}  // namespace TweenStart

template <auto GET, auto SET>
Tween Tweens::Field(typename TweenValues::Access<GET, SET>::Type* target, typename TweenValues::Access<GET, SET>::Value to,
                    float seconds) {
  using Access = TweenValues::Access<GET, SET>;
  // One constant for each pair of GET and SET, made at compile time and shared by all calls with
  // that pair.
  static constexpr TweenProperty PROPERTY = TweenValues::PropertyOf<Access, typename Access::Type>();
  // Four numbers are enough for the largest values, Vec4 and Color. Only as many as the property
  // has may be read.
  double end[4];
  TweenValues::ToNumbers<typename Access::Value>(to, end);
  return TweenStart::Property(target, PROPERTY, end, seconds);
}

template <class T>
Tween Tweens::Fade(const T& target, float to, float seconds) {
  using C = TweenValues::Target<T>;
  // The choice falls at compile time, and the first match wins: a type with both SetAlpha and a
  // field `alpha` fades through its setter.
  if constexpr (requires(C c) { c.SetAlpha(to); }) {
    return Field<&C::Alpha, &C::SetAlpha>(&*target, to, seconds);
  } else if constexpr (requires(C c) { c.alpha = to; }) {
    return Field<&C::alpha>(&*target, to, seconds);
  } else {
    // Only `a` is written, so the other parts of the color stay free for other code. The cast back
    // to C holds because the target passed below is a C.
    static constexpr TweenProperty ALPHA_OF_COLOR = {.get = [](Tracked* at, double* alpha) {
      *alpha = double(static_cast<C*>(at)->color.a);
    }, .set = [](Tracked* at, const double* alpha) { static_cast<C*>(at)->color.a = float(*alpha); }, .count = 1};
    const double end = double(to);
    return TweenStart::Property(&*target, ALPHA_OF_COLOR, &end, seconds);
  }
}

template <class F>
Tween Tweens::Value(const Tracked* owner, TweenValues::ValueOf<F> from, TweenValues::ValueOf<F> to, float seconds, F set) {
  using V = TweenValues::ValueOf<F>;
  double start[4], end[4];
  TweenValues::ToNumbers<V>(from, start);
  TweenValues::ToNumbers<V>(to, end);
  // The function is copied into the tween, and `mutable` lets it change its own state from one
  // call to the next.
  auto setNumbers = [set](const double* values) mutable { set(TweenValues::FromNumbers<V>(values)); };
  return TweenStart::Numbers(owner, TweenValues::COUNT<V>, setNumbers, start, end, seconds);
}
