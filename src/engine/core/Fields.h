// Fields.h: every type lists its stored fields once, and loading, saving, cloning, tables and log texts use that list.
//
//   class PauseButton : public BaseUIComp {
//     FIELDS(PauseButton)                                  // in the header
//   };
//   FIELDS_OF(PauseButton, button, openDelay)              // in the .cpp; `button` of type Ref<Button>, …
//   METHODS_OF(PauseButton, OnTap)                         // what clips, layouts and messages may call by name
//
//   ENUM(eLayer, Menu, Popup = 5)                          // in the header: an enum class whose members are known by name
//   ENUM_NAMES(eLayer)                                     // in the .cpp
//
// Marks around a field: Optional(a) is written only when it has a value, so it must begin as 0 or empty; TableOnly(a) is
// read from tables but never saved; Named(a, "json") has another name outside. Fields of the base type come first, by
// themselves.
#pragma once
#include <array>
#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class Component;
class Object;
class Routine;
struct TypeInfo;
struct ValueType;

// ---- Resources

// Base of what is loaded once and shared: sprites, sounds, clips, fonts, materials, configuration.
class Resource {
 public:
  virtual ~Resource() = default;
  std::string name;  // its path, without extension
};

// A shared resource, or none. Using none throws, as with Ref.
template <class T>
class Res {
 public:
  Res() = default;
  Res(std::nullptr_t) {}
  Res(std::shared_ptr<T> resource) : resource(std::move(resource)) {}
  template <class U>
    requires std::convertible_to<U*, T*>
  Res(const Res<U>& other) : resource(other.Shared()) {}

  T* Get() const { return resource.get(); }
  T* operator->() const {
    if (!resource) throw MissingReference(PrettyTypeName<T>());
    return resource.get();
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return bool(resource); }
  bool operator==(const Res& other) const { return resource == other.resource; }
  const std::shared_ptr<T>& Shared() const { return resource; }

 private:
  std::shared_ptr<T> resource;
};

// ---- Enumerations

struct EnumInfo {
  struct Member {
    std::string name;
    int64_t value;
  };
  std::string name;
  std::vector<Member> members;  // as declared

  const Member* Find(std::string_view name, bool ignoreCase = false) const;
  // The member's name, or the number when no member has it.
  std::string NameOf(int64_t value) const;
};

// Reads a list of members as it was written: "None = -1, Menu, Popup = 5".
EnumInfo ReadEnum(const char* name, const char* list);

// An enumeration with its names. Values are numbers, not expressions. NESTED_ENUM stands in a class.
#define ENUM(Enum, ...)                                       \
  enum class Enum : int { __VA_ARGS__ };                      \
  constexpr const char* ListOf(Enum) { return #__VA_ARGS__; } \
  NAMES(Enum)
#define NESTED_ENUM(Enum, ...)                                       \
  enum class Enum : int { __VA_ARGS__ };                             \
  friend constexpr const char* ListOf(Enum) { return #__VA_ARGS__; } \
  friend NAMES(Enum)
#define ENUM_NAMES(Enum)                                          \
  const EnumInfo& NamesOf(Enum) {                                 \
    static const EnumInfo info = ReadEnum(#Enum, ListOf(Enum())); \
    return info;                                                  \
  }
// For headers that only declare it, `enum class eLayer : int;`, and hold fields of it.
#define NAMES(Enum) const EnumInfo& NamesOf(Enum);

template <class E>
constexpr int COUNT_OF = [] {
  int count = 1;
  for (const char* c = ListOf(E()); *c; c++) count += *c == ',';
  return count;
}();

template <class E>
std::string NameOf(E value) {
  return NamesOf(E()).NameOf(int64_t(value));
}
// The member of this name, or none.
template <class E>
std::optional<E> Parse(std::string_view name, bool ignoreCase = false) {
  const EnumInfo::Member* member = NamesOf(E()).Find(name, ignoreCase);
  return member ? std::optional<E>(E(member->value)) : std::nullopt;
}

// ---- Types of values

enum class eKind : uint8_t {
  Bool,
  Int,
  Unsigned,
  Float,
  Text,
  Enum,
  Vec2,
  Vec3,
  Vec4,
  Int2,
  Rect,
  Color,
  Record,    // a struct with a field table
  List,      // std::vector; std::deque<bool> for lists of bool
  Array,     // std::array or T[n]
  Map,       // Map<K, V>
  Optional,  // std::optional
  Shared,    // std::shared_ptr to a record
  Ref,       // Ref to an object or component
  Resource,  // Res to a resource
  Other,     // anything else: copied by clones, unknown to files
};

// What generic code has to know of a type. Numbers are told apart by kind and size.
struct ValueType {
  eKind kind;
  uint32_t size;
  bool plain;                                // may be copied as bytes
  const ValueType* item = nullptr;           // of a list, array, map (its values), optional, shared record
  const ValueType* key = nullptr;            // of a map
  const TypeInfo& (*record)() = nullptr;     // of a record; of the type that a shared record points to
  const EnumInfo& (*names)() = nullptr;      // of an enumeration
  std::string_view target;                   // name of the type that a Ref or Res points to
  void (*copy)(void* to, const void* from) = nullptr;
  void (*reset)(void* value) = nullptr;      // back to the type's own default
  // Lets `use` work with a new value, which then goes.
  void (*withNew)(void (*use)(void* made, void* context), void* context) = nullptr;

  size_t (*count)(const void* list) = nullptr;             // list, array, map; 0 or 1 for optional and shared
  void (*resize)(void* list, size_t count) = nullptr;      // list; optional and shared: 0 or 1 (made by default)
  void* (*at)(void* list, size_t index) = nullptr;         // item; value of a map's entry
  const void* (*keyAt)(const void* map, size_t index) = nullptr;
  void* (*insert)(void* map, const void* key) = nullptr;   // the value at this key, made when missing
  void (*setResource)(void* value, const std::shared_ptr<Resource>& resource) = nullptr;
  Resource* (*getResource)(const void* value) = nullptr;
};

template <class T>
const ValueType& TypeOf();

// Values as short texts, in layouts, tables, log lines and arguments: `5`, `-0.5`, `true`, `Purple`, `10,20`, `#FF8800`.
// Items of lists are joined by the mark, or by commas where the items hold none. Records and maps are JSON.
// A text that does not fit leaves the value as it is, and gives false.
bool FromText(std::string_view text, const ValueType& type, void* value, char listMark = ';');
std::string ToText(const ValueType& type, const void* value, char listMark = ';');
template <class T>
bool FromText(std::string_view text, T& value, char listMark = ';') {
  return FromText(text, TypeOf<T>(), &value, listMark);
}
template <class T>
std::string ToText(const T& value, char listMark = ';') {
  return ToText(TypeOf<T>(), &value, listMark);
}

// ---- Types with fields

struct FieldInfo {
  std::string name;   // as in the code
  std::string json;   // outside
  const ValueType* type;
  uint32_t offset;
  bool optional = false;
  bool tableOnly = false;

  void* In(void* record) const { return static_cast<char*>(record) + offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

struct MethodInfo {
  std::string name;
  // The argument is a text, converted to what the method takes, if it takes one. Gives what the method gives, as text;
  // a routine is started.
  std::string (*call)(Component* component, std::string_view argument);
};

// Which handlers a component's class has of its own; only these are called.
enum eHandler : uint32_t {
  HANDLES_UPDATE = 1,
  HANDLES_LATE_UPDATE = 2,
  HANDLES_START = 4,
  HANDLES_TRIGGER = 8,
  HANDLES_RECT_CHANGE = 16,
  HANDLES_PAUSE = 32,
  HANDLES_FOCUS = 64,
  HANDLES_QUIT = 128,
};

struct TypeInfo {
  std::string name;
  const TypeInfo* base = nullptr;
  std::vector<FieldInfo> fields;    // with those of the bases, which come first
  std::vector<MethodInfo> methods;  // its own
  uint32_t size = 0;
  uint32_t handlers = 0;
  Component* (*createComponent)() = nullptr;  // none for records
  void* (*create)() = nullptr;                // none for what can't be made by default
  std::shared_ptr<void> (*createShared)() = nullptr;
  std::shared_ptr<Resource> (*asResource)(const std::shared_ptr<void>& made) = nullptr;  // of those that are one
  std::vector<uint32_t> refFields;            // places of those fields that hold a Ref somewhere

  const FieldInfo* FindField(std::string_view name, bool ignoreCase = false) const;  // by either name
  const MethodInfo* FindMethod(std::string_view name) const;                         // also in its bases
  bool Is(const TypeInfo& other) const;                                              // is it, or derives from it
  static const TypeInfo* Find(std::string_view name);
  static const std::vector<const TypeInfo*>& All();
};

// A value somewhere inside a record: "coin", "best.amount", "prizes.0.icon". None when there is no such place.
struct ValuePlace {
  const ValueType* type = nullptr;
  void* value = nullptr;
  explicit operator bool() const { return value; }
};
ValuePlace FindValue(const TypeInfo& type, void* record, std::string_view path);

// Copies every listed field from one record or component to another of the same type.
void CopyFields(const TypeInfo& type, void* to, const void* from);
// Calls `visit` for every Ref inside a value, also in its lists, maps and records.
void VisitRefs(const ValueType& type, void* value, void (*visit)(Handle& ref));

// The bare name of a type from PrettyTypeName.
std::string_view TypeNameOf(std::string_view pretty);

// ---- What the macros expand to

template <class T>
struct TypeTag {
  using Type = T;
};
// Finds the nearest base that has a field table: each FIELDS declares an overload of FieldsOwner, and a call that
// rules out the type itself picks the closest one above it.
template <class T>
struct Except {};
struct Anything {
  template <class T>
  Anything(T&&) {}
  Anything(...) {}
};
template <class T>
struct Not {
  template <class U>
    requires(!std::same_as<T, U>)
  Not(Except<U>) {}
};
TypeTag<void> FieldsOwner(const volatile void*, Anything);
template <class T>
using FieldsBase = typename decltype(FieldsOwner(static_cast<const T*>(nullptr), Except<T>()))::Type;

#define FIELDS(T)                                         \
 public:                                                  \
  static const TypeInfo& StaticType();                    \
  template <int>                                          \
  static void ListMethods(std::vector<MethodInfo>& list); \
  void ListFields(struct FieldLister& fieldLister_);      \
  static uint32_t ListHandlers();                         \
  friend TypeTag<T> FieldsOwner(const T*, Not<T>);

template <class T>
concept HasFields = requires { T::StaticType(); };

template <class T>
struct MarkedField {
  T& field;
  bool optional = false, tableOnly = false;
  const char* json = nullptr;
};
template <class T>
MarkedField<T> Optional(T& field) {
  return {field, true, false, nullptr};
}
template <class T>
MarkedField<T> TableOnly(T& field) {
  return {field, false, true, nullptr};
}
template <class T>
MarkedField<T> Named(T& field, const char* json) {
  return {field, false, false, json};
}

struct FieldLister {
  struct Entry {
    const ValueType* type;
    const void* place;
    bool optional, tableOnly;
    const char* json;
  };
  std::vector<Entry> entries;

  template <class... T>
  void Add(T&&... fields) {
    (AddOne(fields), ...);
  }
  template <class T>
  void AddOne(T& field) {
    entries.push_back({&TypeOf<std::remove_const_t<T>>(), &field, false, false, nullptr});
  }
  template <class T>
  void AddOne(MarkedField<T>& mark) {
    entries.push_back({&TypeOf<T>(), &mark.field, mark.optional, mark.tableOnly, mark.json});
  }
};

// `self` is where the entries' places were taken from.
TypeInfo& RegisterType(const char* name, const char* names, const FieldLister& lister, const void* self, const TypeInfo* base);

template <class T>
TypeInfo& MakeType(const char* name, const char* names) {
  // Only addresses are taken in here, so the fields need not be alive.
  alignas(T) static char space[sizeof(T)];
  FieldLister lister;
  reinterpret_cast<T*>(space)->ListFields(lister);
  const TypeInfo* base = nullptr;
  if constexpr (!std::is_void_v<FieldsBase<T>>) base = &FieldsBase<T>::StaticType();
  TypeInfo& type = RegisterType(name, names, lister, space, base);
  type.size = sizeof(T);
  if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) {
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
  if constexpr (std::is_convertible_v<T*, Component*>) type.handlers = T::ListHandlers();
  return type;
}

template <class T>
uint32_t HandlersOf();  // in Component.h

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

#define METHODS_OF(T, ...)                                 \
  template <>                                              \
  void T::ListMethods<0>(std::vector<MethodInfo> & list) { \
    using Self = T;                                        \
    ROLLIX_EACH(ROLLIX_METHOD, __VA_ARGS__)                \
  }                                                        \
  [[maybe_unused]] static const bool ROLLIX_JOIN(          \
      registeredMethods, __COUNTER__) = (T::ListMethods<0>(const_cast<TypeInfo&>(T::StaticType()).methods), true);

#define ROLLIX_METHOD(name) list.push_back({#name, &CallByName<&Self::name>});
#define ROLLIX_JOIN(a, b) ROLLIX_JOIN_(a, b)
#define ROLLIX_JOIN_(a, b) a##b
// Applies a macro to each argument, up to 256 of them.
#define ROLLIX_PARENS ()
#define ROLLIX_EXPAND(...) ROLLIX_EXPAND3(ROLLIX_EXPAND3(ROLLIX_EXPAND3(ROLLIX_EXPAND3(__VA_ARGS__))))
#define ROLLIX_EXPAND3(...) ROLLIX_EXPAND2(ROLLIX_EXPAND2(ROLLIX_EXPAND2(ROLLIX_EXPAND2(__VA_ARGS__))))
#define ROLLIX_EXPAND2(...) ROLLIX_EXPAND1(ROLLIX_EXPAND1(ROLLIX_EXPAND1(ROLLIX_EXPAND1(__VA_ARGS__))))
#define ROLLIX_EXPAND1(...) __VA_ARGS__
#define ROLLIX_EACH(macro, ...) __VA_OPT__(ROLLIX_EXPAND(ROLLIX_EACH_STEP(macro, __VA_ARGS__)))
#define ROLLIX_EACH_STEP(macro, a, ...) macro(a) __VA_OPT__(ROLLIX_EACH_AGAIN ROLLIX_PARENS(macro, __VA_ARGS__))
#define ROLLIX_EACH_AGAIN() ROLLIX_EACH_STEP

// Text to the argument of a method that is called by name.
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
    return ToText(TypeOf<std::decay_t<R>>(), &result);
  }
}
template <auto METHOD, class C, class R, class... P>
std::string CallMethod(Component* component, std::string_view argument, R (C::*)(P...) const) {
  return CallMethod<METHOD>(component, argument, static_cast<R (C::*)(P...)>(nullptr));
}
template <auto METHOD>
std::string CallByName(Component* component, std::string_view argument) {
  return CallMethod<METHOD>(component, argument, METHOD);
}

// ---- TypeOf

template <class T>
constexpr eKind KindOf() {
  if constexpr (std::is_same_v<T, bool>) return eKind::Bool;
  else if constexpr (std::is_enum_v<T>) return eKind::Enum;
  else if constexpr (std::is_floating_point_v<T>) return eKind::Float;
  else if constexpr (std::is_integral_v<T>) return std::is_signed_v<T> ? eKind::Int : eKind::Unsigned;
  else if constexpr (std::is_same_v<T, std::string>) return eKind::Text;
  else if constexpr (std::is_same_v<T, Vec2>) return eKind::Vec2;
  else if constexpr (std::is_same_v<T, Vec3>) return eKind::Vec3;
  else if constexpr (std::is_same_v<T, Vec4>) return eKind::Vec4;
  else if constexpr (std::is_same_v<T, Int2>) return eKind::Int2;
  else if constexpr (std::is_same_v<T, Rect>) return eKind::Rect;
  else if constexpr (std::is_same_v<T, Color>) return eKind::Color;
  else if constexpr (HasFields<T>) return eKind::Record;
  else return eKind::Other;
}

// Filled in by one overload per family of types.
template <class T>
struct Describe {
  static void Fill(ValueType& type) {
    if constexpr (KindOf<T>() == eKind::Record) type.record = &T::StaticType;
    if constexpr (KindOf<T>() == eKind::Enum && requires { NamesOf(T()); })
      type.names = []() -> const EnumInfo& { return NamesOf(T()); };
  }
};

template <class L>
struct DescribeList {
  static void Fill(ValueType& type) {
    using Item = typename L::value_type;
    type.item = &TypeOf<Item>();
    type.count = [](const void* list) { return static_cast<const L*>(list)->size(); };
    type.at = [](void* list, size_t index) -> void* { return &(*static_cast<L*>(list))[index]; };
  }
};

template <class T>
struct Describe<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "use std::deque<bool>: a vector of bool has no items to point to");
  static void Fill(ValueType& type) {
    type.kind = eKind::List;
    DescribeList<std::vector<T>>::Fill(type);
    type.resize = [](void* list, size_t count) { static_cast<std::vector<T>*>(list)->resize(count); };
  }
};

template <class T>
struct Describe<std::deque<T>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::List;
    DescribeList<std::deque<T>>::Fill(type);
    type.resize = [](void* list, size_t count) { static_cast<std::deque<T>*>(list)->resize(count); };
  }
};

template <class T, size_t N>
struct Describe<std::array<T, N>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::Array;
    DescribeList<std::array<T, N>>::Fill(type);
  }
};

template <class K, class V>
struct Describe<Map<K, V>> {
  static void Fill(ValueType& type) {
    using M = Map<K, V>;
    type.kind = eKind::Map;
    type.key = &TypeOf<K>();
    type.item = &TypeOf<V>();
    type.count = [](const void* map) { return static_cast<const M*>(map)->Count(); };
    type.at = [](void* map, size_t index) -> void* { return &(static_cast<M*>(map)->begin() + index)->second; };
    type.keyAt = [](const void* map, size_t index) -> const void* { return &static_cast<const M*>(map)->Entries()[index].first; };
    type.insert = [](void* map, const void* key) -> void* { return &(*static_cast<M*>(map))[*static_cast<const K*>(key)]; };
  }
};

template <class T>
struct Describe<std::optional<T>> {
  static void Fill(ValueType& type) {
    using O = std::optional<T>;
    type.kind = eKind::Optional;
    type.item = &TypeOf<T>();
    type.count = [](const void* value) -> size_t { return static_cast<const O*>(value)->has_value(); };
    type.resize = [](void* value, size_t count) {
      if (count) static_cast<O*>(value)->emplace();
      else static_cast<O*>(value)->reset();
    };
    type.at = [](void* value, size_t) -> void* { return &**static_cast<O*>(value); };
  }
};

template <class T>
struct Describe<std::shared_ptr<T>> {
  static void Fill(ValueType& type) {
    using S = std::shared_ptr<T>;
    type.kind = eKind::Shared;
    type.item = &TypeOf<T>();
    type.count = [](const void* value) -> size_t { return bool(*static_cast<const S*>(value)); };
    type.resize = [](void* value, size_t count) {
      if (count) *static_cast<S*>(value) = std::make_shared<T>();
      else static_cast<S*>(value)->reset();
    };
    type.at = [](void* value, size_t) -> void* { return static_cast<S*>(value)->get(); };
  }
};

template <class T>
struct Describe<Ref<T>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::Ref;
    type.target = TypeNameOf(PrettyTypeName<T>());
  }
};

template <class T>
struct Describe<Res<T>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::Resource;
    type.target = TypeNameOf(PrettyTypeName<T>());
    type.setResource = [](void* value, const std::shared_ptr<Resource>& resource) {
      *static_cast<Res<T>*>(value) = std::static_pointer_cast<T>(resource);
    };
    type.getResource = [](const void* value) -> Resource* { return static_cast<const Res<T>*>(value)->Get(); };
  }
};

template <class T>
const ValueType& TypeOf() {
  // Filled in two steps, so that a record may hold a list of itself.
  static ValueType type{KindOf<T>(), uint32_t(sizeof(T)), std::is_trivially_copyable_v<T>};
  static const bool filled = [] {
    if constexpr (std::is_copy_assignable_v<T>)
      type.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    if constexpr (std::is_default_constructible_v<T> && std::is_move_assignable_v<T>)
      type.reset = [](void* value) { *static_cast<T*>(value) = T(); };
    if constexpr (std::is_default_constructible_v<T>)
      type.withNew = [](void (*use)(void* made, void* context), void* context) {
        T made{};
        use(&made, context);
      };
    Describe<T>::Fill(type);
    return true;
  }();
  (void)filled;
  return type;
}
