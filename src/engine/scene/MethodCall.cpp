/*
 * Splits a call written as text into method and argument, and hands it to the nearest component,
 * from the object upwards, whose type has that method.
 */
#include "engine/scene/MethodCall.h"

#include "engine/core/Log.h"

FIELDS_OF(MethodCall, method, argument)

MethodCall MethodCall::Parse(std::string_view text) {
  MethodCall call;
  const size_t open = text.find('(');
  call.method = text.substr(0, open);
  const bool hasArgument = open != std::string_view::npos && text.ends_with(')');
  // In "Buy(3)" `open` is 3 and the size is 6, so one character is taken from index 4: "3".
  if (hasArgument) call.argument = text.substr(open + 1, text.size() - open - 2);
  return call;
}

Component* MethodCall::Target(const Object* from) const {
  for (const Object* at = from; at; at = at->Parent())
    for (Component* component : at->Components())
      if (component->Type().FindMethod(method)) return component;
  return nullptr;
}

void MethodCall::Run(const Object* from) const {
  if (method.empty()) return;
  if (Component* target = Target(from)) target->CallNamed(method, argument);
  else Log::Error("nobody above \"" + from->Path() + "\" has the method " + method + ". Is it in METHODS_OF?");
}
