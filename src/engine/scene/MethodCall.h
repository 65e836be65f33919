// MethodCall.h: a method that data names: click="OnTap" or click="Buy(3)" in a layout, an event in a clip.
#pragma once
#include "engine/scene/Component.h"

struct MethodCall {
  FIELDS(MethodCall)
  std::string method;
  std::string argument;

  // From "Method" or "Method(argument)".
  static MethodCall Parse(std::string_view text);
  explicit operator bool() const { return !method.empty(); }
  // The component that it calls: the first one with this method, on the object or the nearest parent.
  Component* Target(const Object* from) const;
  // Does nothing when empty; a log line when nobody has the method.
  void Run(const Object* from) const;
};
