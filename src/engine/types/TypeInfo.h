// TypeInfo.h: what is known of a class or struct while the game runs: its fields, and the methods that can be called by name.
//
//   const TypeInfo& type = component->Type();            // or PauseButton::StaticType(), or *TypeInfo::Find("PauseButton")
//   type.FindField("openDelay")->type->kind              // eKind::Float
//   FindValue(type, component, "openDelay")              // where this component keeps it
//
// Fields.h and Methods.h show how a class lists them.
#pragma once
#include "engine/types/ValueType.h"

class Component;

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

struct TypeInfo {
  std::string name;
  const TypeInfo* base = nullptr;    // the nearest base that has FIELDS, too
  std::vector<FieldInfo> fields;     // those of the bases come first
  std::vector<uint32_t> refFields;   // indexes of the fields that may hold a Ref, also deeper inside
  std::vector<MethodInfo> methods;   // without those of the bases
  uint32_t handlers = 0;             // eHandler flags; 0 for records

  // How to make a new one; null where that isn't possible.
  Component* (*createComponent)() = nullptr;          // for components
  std::shared_ptr<void> (*createShared)() = nullptr;  // for records
  // Turns what createShared has made into a resource; only for records that are one.
  std::shared_ptr<Resource> (*asResource)(const std::shared_ptr<void>& made) = nullptr;

  // By the name in the code or in files. Null when there is none.
  const FieldInfo* FindField(std::string_view name, bool ignoreCase = false) const;
  // Also looks in the bases. Null when there is none.
  const MethodInfo* FindMethod(std::string_view name) const;
  // True for the type itself and for those that derive from it.
  bool Is(const TypeInfo& other) const;

  // By name. Null when there is none, or when several types are called so.
  static const TypeInfo* Find(std::string_view name);
  static const std::vector<const TypeInfo*>& All();
  // For Fields.h, as the program starts: Find and All know the type from now on.
  static void Register(const TypeInfo& type);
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

// True for a Ref, and for all that may hold one.
bool MayHoldRefs(const ValueType& type);
// Calls `visit` for every Ref inside a value, also in its lists, maps and records.
void VisitRefs(const ValueType& type, void* value, void (*visit)(Handle& ref));
