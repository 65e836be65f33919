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
//   METHODS_OF(PauseButton, OnTap)                         // what can be called by its name: see Methods.h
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
#include "engine/types/EachArgument.h"
#include "engine/types/Enum.h"
#include "engine/types/NearestFields.h"
#include "engine/types/TypeInfo.h"
#include "engine/types/ValueText.h"

class FieldLister;

#define FIELDS(T)                                         \
 public:                                                  \
  static const TypeInfo& StaticType();                    \
  void ListFields(FieldLister& fieldLister_);             \
  static uint32_t ListHandlers();                         \
  template <int>                                          \
  static void ListMethods(std::vector<MethodInfo>& list); \
  ROLLIX_FIELDS_OWNER(T)

// The last line registers the type as the program starts, so that it can be found by its name.
#define FIELDS_OF(T, ...)                                                                                                 \
  const TypeInfo& T::StaticType() {                                                                                       \
    static const TypeInfo& type = MakeType<T>(#T);                                                                        \
    return type;                                                                                                          \
  }                                                                                                                       \
  void T::ListFields(FieldLister& fieldLister_){ROLLIX_EACH(ROLLIX_LIST_FIELD, __VA_ARGS__)} uint32_t T::ListHandlers() { \
    if constexpr (std::is_convertible_v<T*, Component*>) return HandlersOf<T>();                                          \
    else return 0;                                                                                                        \
  }                                                                                                                       \
  [[maybe_unused]] static const TypeInfo& ROLLIX_JOIN(registeredType, __COUNTER__) = T::StaticType();

#define ROLLIX_LIST_FIELD(field) fieldLister_.Add(#field, field);

// ---- Marks

template <class T>
struct MarkedField {
  T& field;
  bool optional = false;
  bool tableOnly = false;
  const char* json = nullptr;  // null when the field is called in files as in the code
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

// ---- How a list of fields becomes a TypeInfo

// Puts the fields of a FIELDS_OF list into a TypeInfo, one after the other.
class FieldLister {
 public:
  // `record` is the one whose fields Add gets.
  FieldLister(TypeInfo& type, const void* record) : type(type), record(record) {}

  // `entry` is the field as it stands in the list, such as "coin" or "Optional(coin)".
  template <class T>
  void Add(const char* entry, T& field) {
    Add(entry, MarkedField<T>{field});
  }
  template <class T>
  void Add(const char* entry, MarkedField<T> mark) {
    FieldInfo field;
    field.name = NameIn(entry);
    field.json = mark.json ? mark.json : field.name;
    field.type = &TypeOf<std::remove_const_t<T>>();
    field.optional = mark.optional;
    field.tableOnly = mark.tableOnly;
    Append(std::move(field), &mark.field);
  }

 private:
  static std::string NameIn(std::string_view entry);
  void Append(FieldInfo field, const void* address);

  TypeInfo& type;
  const void* record;
};

// Begins with the fields of a base, which lies so many bytes behind the start of the new type.
void InheritFields(TypeInfo& type, const TypeInfo& base, ptrdiff_t offset);

template <class T>
uint32_t HandlersOf();  // in Component.h

template <class T>
void SetCreators(TypeInfo& type) {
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
const TypeInfo& MakeType(const char* name) {
  auto* type = new TypeInfo();  // lives as long as the program
  type->name = name;

  // Only addresses are taken below, so that the room of a T is needed, but no living one.
  alignas(T) static char room[sizeof(T)];
  T* record = reinterpret_cast<T*>(room);
  using Base = NearestBaseOf<T>;
  if constexpr (!std::is_void_v<Base>) {
    const auto* base = reinterpret_cast<const char*>(static_cast<const Base*>(record));
    InheritFields(*type, Base::StaticType(), base - room);
  }
  FieldLister lister(*type, record);
  record->ListFields(lister);

  if constexpr (!std::is_abstract_v<T> && std::is_default_constructible_v<T>) SetCreators<T>(*type);
  type->handlers = T::ListHandlers();
  TypeInfo::Register(*type);
  return *type;
}
