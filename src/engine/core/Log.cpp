/*
 * Keeps a bounded history of messages and prints those that pass the level filter. One mutex
 * guards both the history and the filter.
 */
#include "engine/core/Log.h"

#include <cstdio>
#include <deque>
#include <mutex>

namespace {
constexpr size_t KEPT_LINES = 10000;
std::mutex lock;
std::deque<LogLine> lines;
bool showsAll = false;

const char* Mark(eLog level) {
  switch (level) {
    case eLog::Info: return "";
    case eLog::Warning: return "warning: ";
    case eLog::Error: return "error: ";
  }
  return "";
}
}  // namespace

void Log::Write(eLog level, std::string_view text) {
  std::lock_guard guard(lock);
  lines.push_back({level, std::string(text)});
  // Each call adds one line, so dropping one is enough to keep the limit.
  if (lines.size() > KEPT_LINES) lines.pop_front();
  // A string_view need not end in a zero, hence the explicit length.
  if (showsAll || level != eLog::Info)
    std::fprintf(level == eLog::Info ? stdout : stderr, "%s%.*s\n", Mark(level), int(text.size()), text.data());
}

std::vector<LogLine> Log::Lines() {
  std::lock_guard guard(lock);
  return {lines.begin(), lines.end()};
}

void Log::Clear() {
  std::lock_guard guard(lock);
  lines.clear();
}

void Log::ShowAll() {
  std::lock_guard guard(lock);
  showsAll = true;
}
