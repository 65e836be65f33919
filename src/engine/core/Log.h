// Log.h: the one log. Texts are fixed, so that tests and people can search for them.
#pragma once
#include <string>
#include <string_view>
#include <vector>

enum class eLog { Info, Warning, Error };

struct LogLine {
  eLog level;
  std::string text;
};

namespace Log {
void Write(eLog level, std::string_view text);  // from any thread
inline void Info(std::string_view text) { Write(eLog::Info, text); }
inline void Warning(std::string_view text) { Write(eLog::Warning, text); }
inline void Error(std::string_view text) { Write(eLog::Error, text); }

// What has been written since the last Clear, oldest first (the newest 10,000 lines).
std::vector<LogLine> Lines();
void Clear();
// The terminal shows warnings and errors, and with this all the rest.
void ShowAll();
}  // namespace Log
