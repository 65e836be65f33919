/*
 * Switches a component on or off, calls its methods by name, and logs the exception being handled.
 */
#include "engine/scene/Component.h"

#include "engine/core/Log.h"
#include "engine/scene/CallHandler.h"
#include "engine/scene/LifeCycle.h"

FIELDS_OF(Component)

void ReportError(const char* where) noexcept {
  const std::string text = std::string("error in ") + where + ": ";
  try {
    // Throws the current exception again to learn its type. Outside a catch block there is none,
    // and the program would end here.
    throw;
  } catch (const std::exception& error) {
    Log::Error(text + error.what());
  } catch (...) {
    Log::Error(text + "unknown");
  }
}

void Component::SetEnabled(bool on) {
  if (enabled == on) return;
  // Switching on before Awake, or below an inactive parent, changes only this flag.
  enabled = on;
  if (!on) LifeCycle::DisableOne(this);
  else if (awoken && object->ActiveInTree()) LifeCycle::EnableOne(this);
}

bool Component::CallNamed(std::string_view method, std::string_view argument) {
  const MethodInfo* info = type->FindMethod(method);
  if (!info) return false;
  CallHandler(this, info->name.c_str(), [&] { info->call(this, argument); });
  // Also true if the method threw, since CallHandler catches that.
  return true;
}
