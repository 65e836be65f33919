// CallHandler.h: how the files of LifeCycle call handlers, and walk through trees of objects.
#pragma once
#include "engine/scene/Component.h"

// Runs a handler. If it throws, the log names component, handler and object, and the game goes on.
template <class F>
void CallHandler(Component* component, const char* handler, F&& call) noexcept {
  try {
    call();
  } catch (...) {
    const std::string where = component->Type().name + "." + handler + " of \"" + component->object->Path() + "\"";
    ReportError(where.c_str());
  }
}

// Visits the object, then all below it. `visit` may add children.
template <class F>
void ForEachInTree(Object* object, F&& visit) {
  visit(object);
  for (size_t i = 0; i < object->Children().size(); i++) ForEachInTree(object->Children()[i], visit);
}
