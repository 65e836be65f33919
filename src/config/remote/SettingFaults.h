// SettingFaults.h: reports slips in remote settings. The game passes over a value that can't be read, and takes its own. The
// program `content` sets the functions below, and tells designers about each slip.
#pragma once
#include <functional>
#include <stdexcept>
#include <string>

#include "engine/core/Event.h"

struct TypeInfo;

namespace SettingFaults {
// The game has asked for the setting `key`. What is reported next is about it.
inline std::function<void(const std::string& key)> onAsked;
// This setting is read as a record of this type.
inline std::function<void(const TypeInfo& record)> onRecord;
inline std::function<void(const std::string& problem)> onFault;

inline void Tell(const std::string& problem) {
  if (onFault) onFault(problem);
}
// Reports that a text can't be read as what is wanted, for example: "0,5" is no number. An empty text is no slip.
inline void TellUnfit(std::string_view text, const std::string& wanted) {
  if (text.empty()) return;
  const bool hasDecimalComma = text.find(',') != text.npos;
  Tell("\"" + std::string(text) + "\" is no " + wanted + (hasDecimalComma ? "; a decimal has a point" : ""));
}
// Calls `read`. If it throws, the slip is reported and logged, and the result is false.
template <class F>
bool Read(const char* key, F&& read) {
  return Guarded(key, [&] {
    try {
      read();
    } catch (const std::exception& error) {
      Tell(error.what());
      throw;
    }
  });
}
}  // namespace SettingFaults
