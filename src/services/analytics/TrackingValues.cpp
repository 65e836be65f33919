// TrackingValues.cpp: writes values as text and as JSON.
#include "services/analytics/TrackingValues.h"

#include "engine/core/Text.h"
#include "engine/data/Json.h"

std::string TrackingValue::ToText() const {
  return std::visit([](const auto& held) -> std::string {
    using T = std::decay_t<decltype(held)>;
    // A bool counts as arithmetic too, so it must be tested before the numbers.
    if constexpr (std::is_same_v<T, bool>) return held ? "True" : "False";
    else if constexpr (std::is_arithmetic_v<T>) return Text::Number(held);
    else return held;
  }, value);
}

std::string TrackingValue::ToJson() const {
  const std::string* text = std::get_if<std::string>(&value);
  // JSON spells these in lower case while ToText gives "True", so a bool must not reach the last
  // line.
  if (const bool* yes = std::get_if<bool>(&value)) return *yes ? "true" : "false";
  return text ? Json::Write(*text) : ToText();
}
