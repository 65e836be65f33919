// DesignFile.cpp: puts into words what this version of the game can't read.
#include "tools/levelfiles/DesignFile.h"

#include "engine/core/Text.h"

std::string DesignFile::NameUnread(const std::string& text, const TypeInfo& type) {
  const std::vector<std::string> problems = Json::Check(text, type);  // Each reads "12:5: LevelConfig has no field …".
  if (problems.empty()) return "";
  const std::string& first = problems[0];
  const std::string line = first.substr(0, first.find(':'));
  std::string what = first.substr(first.find(": ") + 2);
  what = what.substr(0, what.find(". Is it in "));  // The rest is a hint for programmers, not for designers.
  const std::string more = problems.size() > 1 ? Text::Format(", and {0} more", problems.size() - 1) : "";
  return Text::Format("line {0}: {1}{2}", line, what, more);
}
