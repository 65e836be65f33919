// Log.h: the one log of the game. Any thread may write to it.
//
//   Log::Warning("missing: sprite \"Coin\"");
//
// The terminal shows warnings and errors. Keep the beginning of a text fixed, so that tests and people can search for it.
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
void Write(eLog level, std::string_view text);
inline void Info(std::string_view text) { Write(eLog::Info, text); }
inline void Warning(std::string_view text) { Write(eLog::Warning, text); }
inline void Error(std::string_view text) { Write(eLog::Error, text); }

// What has been written since the last Clear, oldest first. Only the newest 10,000 lines are kept.
std::vector<LogLine> Lines();
void Clear();
// From now on the terminal shows Info, too.
void ShowAll();
}  // namespace Log
