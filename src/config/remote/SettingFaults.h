// SettingFaults.h: what the readers of remote settings pass over. Players keep what they had; the program `content` listens, and tells
// designers where it stands.
#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "engine/core/Event.h"

struct TypeInfo;

namespace SettingFaults {
// Somebody asks for a setting. What follows is about this one.
inline std::function<void(const std::string& key)> onAsked;
// It is read as such a record.
inline std::function<void(const TypeInfo& record)> onRecord;
inline std::function<void(const std::string& problem)> onFault;

inline void Tell(const std::string& problem) {
  if (onFault) onFault(problem);
}
// `wanted`: "number".
inline void TellUnfit(std::string_view text, const std::string& wanted) {
  bool isDecimal = text.find(',') != text.npos;
  if (!text.empty()) Tell("\"" + std::string(text) + "\" is no " + wanted + (isDecimal ? "; a decimal has a point" : ""));
}
// Reads one; an error ends it alone, and is logged.
template <class F>
void Read(const char* key, F&& read) {
  Guarded(key, [&] {
    try {
      read();
    } catch (const std::exception& error) {
      Tell(error.what());
      throw;
    }
  });
}
}  // namespace SettingFaults
