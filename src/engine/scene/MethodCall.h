// MethodCall.h: a method that a layout or clip names, such as click="OnTap" or click="Buy(3)" on a button.
//
// It calls the first component that has this method in its METHODS_OF. The search begins at the object itself, and goes on
// with its parents. So a button needs no link to the menu that handles it.
#pragma once
#include "engine/scene/Component.h"

struct MethodCall {
  FIELDS(MethodCall)
  std::string method;
  std::string argument;

  // Reads "Method" or "Method(argument)".
  static MethodCall Parse(std::string_view text);
  explicit operator bool() const { return !method.empty(); }
  // The component that would be called from this object; null when no component has the method.
  Component* Target(const Object* from) const;
  // Does nothing when no method is named. Logs an error when no component has it.
  void Run(const Object* from) const;
};
