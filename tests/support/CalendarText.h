// CalendarText.h: the calendar of events as its file has it, to find the line that a message is about.
#pragma once
#include <string>

class CalendarText {
 public:
  explicit CalendarText(const std::string& content);  // The folder of the server's files.
  const std::string& All() const { return text; }
  size_t LineOfId(const std::string& id) const;  // The line with this id; 0 if there is none.

 private:
  std::string text;
};
