// TrackingValues.h: the values of an event for statistics. Each has a name, and is a text, a number, or true or false. They
// keep the order in which they were set.
//
//   TrackingValues values = {{"level", 12}, {"won", true}, {"reason", eLoseReason::OutOfTime}};
#pragma once
#include <variant>

#include "engine/core/Map.h"
#include "engine/types/Fields.h"

class TrackingValue {
 public:
  using Any = std::variant<std::string, int, int64_t, float, double, bool>;

  TrackingValue() = default;
  TrackingValue(const char* text) : value(std::string(text)) {}
  TrackingValue(std::string text) : value(std::move(text)) {}
  TrackingValue(bool yes) : value(yes) {}
  TrackingValue(int whole) : value(whole) {}
  TrackingValue(int64_t whole) : value(whole) {}
  TrackingValue(float part) : value(part) {}
  TrackingValue(double part) : value(part) {}
  template <class T>
    requires std::is_enum_v<T>
  TrackingValue(T member) : value(std::string(NameOf(member))) {}

  const Any& Get() const { return value; }
  std::string ToText() const;  // It doesn't depend on the player's language.
  std::string ToJson() const;
  bool operator==(const TrackingValue&) const = default;

 private:
  Any value;
};

using TrackingValues = Map<std::string, TrackingValue>;
