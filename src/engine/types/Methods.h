// Methods.h: METHODS_OF names the methods of a component that clips, layouts and messages may call by their name.
//
//   METHODS_OF(PauseButton, OnTap, SetDelay)      // in the .cpp file, behind FIELDS_OF
//
//   button->CallNamed("SetDelay", "0.5");         // the text is converted to what the method takes
//
// Such a method takes one argument at most. If it is a routine, it is started.
#pragma once
#include "engine/routines/Routine.h"
#include "engine/types/Fields.h"

// Converts a text to the argument of a method. Logs an error when it doesn't fit, and leaves the argument's first value.
void ParseArgument(std::string_view text, const ValueType& type, void* value);

template <auto METHOD, class C, class R, class... P>
std::string CallMethod(Component* component, std::string_view argument, R (C::*)(P...)) {
  static_assert(sizeof...(P) <= 1, "methods that are called by name take one argument at most");
  C* object = static_cast<C*>(component);
  std::tuple<std::decay_t<P>...> value;
  if constexpr (sizeof...(P) == 1) ParseArgument(argument, TypeOf<std::decay_t<P>...>(), &std::get<0>(value));
  auto call = [&](auto&... taken) -> R { return (object->*METHOD)(taken...); };
  if constexpr (std::is_void_v<R>) {
    std::apply(call, value);
    return {};
  } else if constexpr (std::is_same_v<R, Routine>) {
    StartRoutineOn(component, std::apply(call, value));
    return {};
  } else {
    std::decay_t<R> result = std::apply(call, value);
    return ToText(result);
  }
}
template <auto METHOD, class C, class R, class... P>
std::string CallMethod(Component* component, std::string_view argument, R (C::*)(P...) const) {
  return CallMethod<METHOD>(component, argument, static_cast<R (C::*)(P...)>(nullptr));
}
// What MethodInfo::call points to.
template <auto METHOD>
std::string CallByName(Component* component, std::string_view argument) {
  return CallMethod<METHOD>(component, argument, METHOD);
}

template <class T>
bool RegisterMethods() {
  T::template ListMethods<0>(const_cast<TypeInfo&>(T::StaticType()).methods);
  return true;
}

// ListMethods is a template only so that classes without METHODS_OF need not define it.
#define METHODS_OF(T, ...)                                 \
  template <>                                              \
  void T::ListMethods<0>(std::vector<MethodInfo> & list) { \
    using Self = T;                                        \
    ROLLIX_EACH(ROLLIX_METHOD, __VA_ARGS__)                \
  }                                                        \
  [[maybe_unused]] static const bool ROLLIX_JOIN(registeredMethods, __COUNTER__) = RegisterMethods<T>();

#define ROLLIX_METHOD(name) list.push_back({#name, &CallByName<&Self::name>});
