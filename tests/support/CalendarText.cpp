// CalendarText.cpp: finds a line by its id.
#pragma GCC diagnostic ignored "-Wmaybe-uninitialized"  // A false alarm of GCC 12 in <regex>.
#include "support/CalendarText.h"

#include <algorithm>
#include <regex>

#include "edited/Files.h"

CalendarText::CalendarText(const std::string& content) : text(home::ReadFile(content + "/events.json")) {}

size_t CalendarText::LineOfId(const std::string& id) const {
  const std::string escaped = std::regex_replace(id, std::regex("[^\\w]"), "\\$&");
  const std::regex wanted("\"id\"\\s*:\\s*\"" + escaped + "\"");
  std::smatch found;
  if (!std::regex_search(text, found, wanted)) return 0;
  return size_t(std::count(text.begin(), text.begin() + found.position(), '\n')) + 1;
}
