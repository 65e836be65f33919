// ValueType.h: what code must know to work with a value whose type is known only while the game runs.
//
// Saving, cloning, tables and layouts handle fields of any type. They get a pointer to the value, and its ValueType:
//
//   std::vector<int> prices = {50, 80};
//   const ValueType& type = TypeOf<std::vector<int>>();
//   type.kind                          // eKind::List
//   type.item->kind                    // eKind::Int
//   type.count(&prices)                // 2
//   *static_cast<int*>(type.at(&prices, 1))   // 80
//
// ValueText.h converts such values to texts and back.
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
#include "engine/core/Res.h"
#include "engine/types/Enum.h"

struct TypeInfo;

enum class eKind : uint8_t {
  Bool,
  Int,       // signed, of any size: WithInteger (AnyInteger.h) reads and changes it
  Unsigned,  // the same without a sign
  Float,     // float or double
  Text,
  Enum,
  Vec2,
  Vec3,
  Vec4,
  Int2,
  Rect,
  Color,
  Record,    // a struct that has FIELDS
  List,      // std::vector, or std::deque<bool> for a list of bool
  Array,     // std::array
  Map,       // Map<K, V>
  Optional,  // std::optional
  Shared,    // std::shared_ptr to a record
  Ref,       // Ref to an object or component
  Resource,  // Res to a resource
  Other,     // anything else: clones copy it, but files can't hold it
};

// A value that was made by ValueType::makeNew, and ends with this pointer.
using NewValue = std::unique_ptr<void, void (*)(void* value)>;

// Functions that make no sense for a kind are null.
struct ValueType {
  eKind kind;
  uint32_t size;          // in bytes; tells numbers of one kind apart
  bool canCopyBytes;      // true for types without pointers of their own, which memcpy can copy
  bool isSigned = false;  // of whole numbers and enumerations

  const ValueType* item = nullptr;        // what a list, array, map (its values), optional or shared pointer holds
  const ValueType* key = nullptr;         // of a map
  const TypeInfo& (*record)() = nullptr;  // the fields of a record
  const EnumInfo& (*names)() = nullptr;   // the members of an enumeration, if it is declared with ENUM
  std::string_view target;                // the name of the type to which a Ref or Res points

  void (*copy)(void* to, const void* from) = nullptr;
  // Sets the value that a new one has.
  void (*reset)(void* value) = nullptr;
  NewValue (*makeNew)() = nullptr;

  // Lists, arrays and maps. An optional and a shared pointer are treated as a list of one item or none.
  size_t (*count)(const void* list) = nullptr;
  void (*resize)(void* list, size_t count) = nullptr;  // not for arrays and maps
  // The item at this index; of a map the value.
  void* (*at)(void* list, size_t index) = nullptr;

  // Maps.
  const void* (*keyAt)(const void* map, size_t index) = nullptr;
  // The value of this key, which is added if it is missing.
  void* (*insert)(void* map, const void* key) = nullptr;

  // A Res.
  void (*setResource)(void* value, const std::shared_ptr<Resource>& resource) = nullptr;
  Resource* (*getResource)(const void* value) = nullptr;
};

// There is one description of each type, made when it is first asked for.
template <class T>
const ValueType& TypeOf();

// The bare name of a type from PrettyTypeName. A bare name stays as it is.
std::string_view TypeNameOf(std::string_view pretty);

// ---- How TypeOf describes a type
//
// KindOf knows the simple types and records. For each family of templates, such as std::vector, there is a version of
// DescribeType. To support a new family, add its kind and its version here, then a case for it in FromText, ToText and Json.

template <class T>
concept HasFields = requires { T::StaticType(); };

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

template <class T>
struct DescribeType {
  static void Fill(ValueType& type) {
    if constexpr (KindOf<T>() == eKind::Record) type.record = &T::StaticType;
    if constexpr (KindOf<T>() == eKind::Enum && requires { NamesOf(T()); })
      type.names = []() -> const EnumInfo& { return NamesOf(T()); };
  }
};

// What lists and arrays have in common.
template <class L>
void DescribeItems(ValueType& type) {
  type.item = &TypeOf<typename L::value_type>();
  type.count = [](const void* list) { return static_cast<const L*>(list)->size(); };
  type.at = [](void* list, size_t index) -> void* { return &(*static_cast<L*>(list))[index]; };
}

template <class T>
struct DescribeType<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "use std::deque<bool>: a vector of bool has no items to point to");
  static void Fill(ValueType& type) {
    type.kind = eKind::List;
    DescribeItems<std::vector<T>>(type);
    type.resize = [](void* list, size_t count) { static_cast<std::vector<T>*>(list)->resize(count); };
  }
};

template <class T>
struct DescribeType<std::deque<T>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::List;
    DescribeItems<std::deque<T>>(type);
    type.resize = [](void* list, size_t count) { static_cast<std::deque<T>*>(list)->resize(count); };
  }
};

template <class T, size_t N>
struct DescribeType<std::array<T, N>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::Array;
    DescribeItems<std::array<T, N>>(type);
  }
};

template <class K, class V>
struct DescribeType<Map<K, V>> {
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
struct DescribeType<std::optional<T>> {
  static void Fill(ValueType& type) {
    using O = std::optional<T>;
    type.kind = eKind::Optional;
    type.item = &TypeOf<T>();
    type.count = [](const void* value) -> size_t { return static_cast<const O*>(value)->has_value() ? 1 : 0; };
    type.resize = [](void* value, size_t count) {
      if (count > 0) static_cast<O*>(value)->emplace();
      else static_cast<O*>(value)->reset();
    };
    type.at = [](void* value, size_t) -> void* { return &**static_cast<O*>(value); };
  }
};

template <class T>
struct DescribeType<std::shared_ptr<T>> {
  static void Fill(ValueType& type) {
    using S = std::shared_ptr<T>;
    type.kind = eKind::Shared;
    type.item = &TypeOf<T>();
    type.count = [](const void* value) -> size_t { return *static_cast<const S*>(value) ? 1 : 0; };
    type.resize = [](void* value, size_t count) {
      if (count > 0) *static_cast<S*>(value) = std::make_shared<T>();
      else static_cast<S*>(value)->reset();
    };
    type.at = [](void* value, size_t) -> void* { return static_cast<S*>(value)->get(); };
  }
};

template <class T>
struct DescribeType<Ref<T>> {
  static void Fill(ValueType& type) {
    type.kind = eKind::Ref;
    type.target = TypeNameOf(PrettyTypeName<T>());
  }
};

template <class T>
struct DescribeType<Res<T>> {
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
constexpr bool IsSignedInteger() {
  if constexpr (std::is_enum_v<T>) return std::is_signed_v<std::underlying_type_t<T>>;
  else return std::is_integral_v<T> && std::is_signed_v<T>;
}

template <class T>
ValueType DescribeValue() {
  ValueType type{KindOf<T>(), uint32_t(sizeof(T)), std::is_trivially_copyable_v<T>, IsSignedInteger<T>()};
  if constexpr (std::is_copy_assignable_v<T>)
    type.copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
  if constexpr (std::is_default_constructible_v<T> && std::is_move_assignable_v<T>)
    type.reset = [](void* value) { *static_cast<T*>(value) = T(); };
  if constexpr (std::is_default_constructible_v<T> && !std::is_array_v<T>)
    type.makeNew = []() -> NewValue { return {new T(), [](void* value) { delete static_cast<T*>(value); }}; };
  DescribeType<T>::Fill(type);
  return type;
}

template <class T>
const ValueType& TypeOf() {
  static const ValueType type = DescribeValue<T>();
  return type;
}
