// Fields.h: a type lists its fields once, and saving, loading, cloning, tables, layouts and log lines all use that list.
//
//   class PauseButton : public BaseUIComp {
//     FIELDS(PauseButton)                                  // in the header; what follows is public
//     Ref<Button> button;
//     float openDelay = 0.5f;
//     void OnTap();
//   };
//
//   FIELDS_OF(PauseButton, button, openDelay)              // in the .cpp file
//   METHODS_OF(PauseButton, OnTap)                         // what clips, layouts and messages may call by its name
//
// It works for components, and for records: plain structs such as a line of a table or a saved game. Fields of the base class
// come first, and need not be listed again.
//
// A field that needs a special rule stands in a mark:
//
//   Optional(coin)            isn't written while it has its first value, which must be 0 or empty
//   TableOnly(price)          is read from tables, but never saved
//   Named(amount, "count")    is called "count" in files
#pragma once
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Ref.h"
#include "engine/core/Res.h"
#include "engine/core/ValueType.h"

class Component;
class Object;
class Routine;

// ---- What is known of a type

struct FieldInfo {
  std::string name;  // as in the code
  std::string json;  // as in files; the same unless the field is Named
  const ValueType* type;
  uint32_t offset;  // in bytes, from the start of the record
  bool optional = false;
  bool tableOnly = false;

  // The field of this record.
  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct MethodInfo {
  std::string name;
  // The argument is a text, which is converted to what the method takes. The result comes back as text, too. If the method is
  // a routine, it is started.
  std::string (*call)(Component* component, std::string_view argument);
};

// Which handlers a component's class has of its own. Only these are called.
enum eHandler : uint32_t {
  HANDLES_UPDATE = 1 << 0,
  HANDLES_LATE_UPDATE = 1 << 1,
  HANDLES_START = 1 << 2,
  HANDLES_TRIGGER = 1 << 3,
  HANDLES_RECT_CHANGE = 1 << 4,
};

// A class or struct with FIELDS. `T::StaticType()` gives the one of a type, `component->Type()` that of a component.
struct TypeInfo {
  std::string name;
  const TypeInfo* base = nullptr;   // the nearest base that has FIELDS, too
  std::vector<FieldInfo> fields;    // those of the bases come first
  std::vector<MethodInfo> methods;  // without those of the bases
  uint32_t size = 0;                // in bytes
  uint32_t handlers = 0;            // eHandler flags; 0 for records

  // How to make a new one; null where that isn't possible.
  Component* (*createComponent)() = nullptr;  // for components
  void* (*create)() = nullptr;
  std::shared_ptr<void> (*createShared)() = nullptr;  // for records
  // Turns what createShared has made into a resource; only for records that are one.
  std::shared_ptr<Resource> (*asResource)(const std::shared_ptr<void>& made) = nullptr;

  std::vector<uint32_t> refFields;  // indexes of the fields that may hold a Ref, also deeper inside

  // By the name in the code or in files. Null when there is none.
  const FieldInfo* FindField(std::string_view name, bool ignoreCase = false) const;
  // Also looks in the bases. Null when there is none.
  const MethodInfo* FindMethod(std::string_view name) const;
  // True for the type itself and for those that derive from it.
  bool Is(const TypeInfo& other) const;

  // By name. Null when there is none, or when several types are called so.
  static const TypeInfo* Find(std::string_view name);
  static const std::vector<const TypeInfo*>& All();
};

// Copies every listed field from one record or component to another of the same type.
void CopyFields(const TypeInfo& type, void* to, const void* from);

// A value inside a record, found by its path: "coin", "best.amount", "prizes.0.icon".
struct ValuePlace {
  const ValueType* type = nullptr;
  void* value = nullptr;
  explicit operator bool() const { return value != nullptr; }
};
// Gives an empty place when the path leads nowhere. An optional or shared record on the way is made if it is missing.
ValuePlace FindValue(const TypeInfo& type, void* record, std::string_view path);

// ---- FIELDS, and how to find the class in which it stands

#define FIELDS(T)                                         \
 public:                                                  \
  static const TypeInfo& StaticType();                    \
  template <int>                                          \
  static void ListMethods(std::vector<MethodInfo>& list); \
  void ListFields(struct FieldLister& fieldLister_);      \
  static uint32_t ListHandlers();                         \
  friend TypeTag<T> FieldsOwner(const T*, Not<T>);

// A class may derive from another one that has FIELDS, with or without FIELDS of its own. So that the compiler can find the
// nearest one, each FIELDS declares a function FieldsOwner for pointers to its class. Asked for a pointer to a class, the
// compiler prefers the function of the nearest base, as it always does. The second parameter lets one class be left out.
template <class T>
struct TypeTag {
  using Type = T;
};
template <class T>
struct Except {};
// Can be made from every Except but Except<T>.
template <class T>
struct Not {
  template <class U>
    requires(!std::same_as<T, U>)
  Not(Except<U>) {}
};
struct Anything {
  template <class T>
  Anything(T&&) {}
  Anything(...) {}
};
// What is found when no class on the way up has FIELDS.
TypeTag<void> FieldsOwner(const volatile void*, Anything);

// T itself if it has FIELDS, otherwise its nearest base that has; void if there is none. `LEFT_OUT` is passed over.
template <class T, class LEFT_OUT = void>
using NearestWithFields = typename decltype(FieldsOwner(static_cast<const T*>(nullptr), Except<LEFT_OUT>()))::Type;

// ---- FIELDS_OF

template <class T>
struct MarkedField {
  T& field;
  bool optional = false;
  bool tableOnly = false;
  const char* json = nullptr;
};
template <class T>
MarkedField<T> Optional(T& field) {
  return {.field = field, .optional = true};
}
template <class T>
MarkedField<T> TableOnly(T& field) {
  return {.field = field, .tableOnly = true};
}
template <class T>
MarkedField<T> Named(T& field, const char* json) {
  return {.field = field, .json = json};
}

// Collects type and address of each field in a list such as `coin, Optional(best)`.
struct FieldLister {
  struct Entry {
    const ValueType* type;
    const void* address;
    bool optional;
    bool tableOnly;
    const char* json;  // null when the field is called in files as in the code
  };
  std::vector<Entry> entries;

  template <class... T>
  void Add(T&&... fields) {
    (AddOne(fields), ...);
  }

 private:
  template <class T>
  void AddOne(T& field) {
    entries.push_back({&TypeOf<std::remove_const_t<T>>(), &field, false, false, nullptr});
  }
  template <class T>
  void AddOne(MarkedField<T>& mark) {
    entries.push_back({&TypeOf<T>(), &mark.field, mark.optional, mark.tableOnly, mark.json});
  }
};

// `fieldNames` is the list as it stands in the code, `record` the one whose fields the lister has seen.
TypeInfo& RegisterType(const char* name, const char* fieldNames, const FieldLister& lister, const void* record,
                       const TypeInfo* base);

template <class T>
uint32_t HandlersOf();  // in Component.h

template <class T>
void SetCreators(TypeInfo& type) {
  type.create = []() -> void* { return new T(); };
  if constexpr (std::is_convertible_v<T*, Component*>) {
    type.createComponent = []() -> Component* { return new T(); };
  } else {
    type.createShared = []() -> std::shared_ptr<void> { return std::make_shared<T>(); };
    if constexpr (std::is_convertible_v<T*, Resource*>)
      type.asResource = [](const std::shared_ptr<void>& made) -> std::shared_ptr<Resource> {
        return std::static_pointer_cast<T>(made);
      };
  }
}

template <class T>
TypeInfo& MakeType(const char* name, const char* fieldNames) {
  // The lister only takes addresses, so it needs the room of a T, but no living one.
  alignas(T) static char room[sizeof(T)];
  FieldLister lister;
  reinterpret_cast<T*>(room)->ListFields(lister);

  using Base = NearestWithFields<T, T>;
  const TypeInfo* base = nullptr;
  if constexpr (!std::is_void_v<Base>) base = &Base::StaticType();

  TypeInfo& type = RegisterType(name, fieldNames, lister, room, base);
  type.size = sizeof(T);
  if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) SetCreators<T>(type);
  if constexpr (std::is_convertible_v<T*, Component*>) type.handlers = T::ListHandlers();
  return type;
}

// The last line registers the type as the program starts, so that it can be found by its name.
#define FIELDS_OF(T, ...)                                                          \
  const TypeInfo& T::StaticType() {                                                \
    static const TypeInfo& type = MakeType<T>(#T, #__VA_ARGS__);                   \
    return type;                                                                   \
  }                                                                                \
  void T::ListFields(FieldLister& fieldLister_) { fieldLister_.Add(__VA_ARGS__); } \
  uint32_t T::ListHandlers() {                                                     \
    if constexpr (std::is_convertible_v<T*, Component*>) return HandlersOf<T>();   \
    else return 0;                                                                 \
  }                                                                                \
  [[maybe_unused]] static const TypeInfo& ROLLIX_JOIN(registeredType, __COUNTER__) = T::StaticType();

// ---- METHODS_OF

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

// ---- Helpers of the macros

// Makes one name of two, as in `registeredType12`.
#define ROLLIX_JOIN(a, b) ROLLIX_JOIN_(a, b)
#define ROLLIX_JOIN_(a, b) a##b

// ROLLIX_EACH(M, a, b, c) gives M(a) M(b) M(c), for up to 256 arguments. A macro can't call itself, so each step only leaves
// behind the name of the next one, and ROLLIX_EXPAND reads the result over and over again until no step is left.
#define ROLLIX_EACH(macro, ...) __VA_OPT__(ROLLIX_EXPAND(ROLLIX_EACH_STEP(macro, __VA_ARGS__)))
#define ROLLIX_EACH_STEP(macro, a, ...) macro(a) __VA_OPT__(ROLLIX_EACH_AGAIN ROLLIX_PARENS(macro, __VA_ARGS__))
#define ROLLIX_EACH_AGAIN() ROLLIX_EACH_STEP
#define ROLLIX_PARENS ()
#define ROLLIX_EXPAND(...) ROLLIX_EXPAND3(ROLLIX_EXPAND3(ROLLIX_EXPAND3(ROLLIX_EXPAND3(__VA_ARGS__))))
#define ROLLIX_EXPAND3(...) ROLLIX_EXPAND2(ROLLIX_EXPAND2(ROLLIX_EXPAND2(ROLLIX_EXPAND2(__VA_ARGS__))))
#define ROLLIX_EXPAND2(...) ROLLIX_EXPAND1(ROLLIX_EXPAND1(ROLLIX_EXPAND1(ROLLIX_EXPAND1(__VA_ARGS__))))
#define ROLLIX_EXPAND1(...) __VA_ARGS__
