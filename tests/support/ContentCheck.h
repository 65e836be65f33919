// ContentCheck.h: checks all files that designers write: tables, the calendar, settings, levels and texts. The home server and
// the game read them as they would for a player, and mistakes that they would silently ignore are reported here.
//
//   for (const ContentFault& fault : CheckContent("server/content")) std::puts(fault.ToText().c_str());
#pragma once
#include <functional>
#include <string>
#include <vector>

struct ContentFault {
  std::string file;  // Its path in the repository.
  size_t line = 0;   // 0 if the fault is about the whole file.
  std::string text;
  bool isWarning = false;  // The game can use it, but it is probably a mistake.

  std::string ToText() const;
};

// Receives each fault as soon as it is found, and "@" with the name of each file before it is checked. So one knows the file even
// if it crashes the game.
inline std::function<void(const std::string& news)> onContentNews;

// Returns all faults: first the errors, then the warnings, each sorted by file and line. `serverContent` is the folder of the
// server's files. The game's own files are read from its assets. Starts the game.
std::vector<ContentFault> CheckContent(const std::string& serverContent);
// For messages about a wrong name: the most similar one of these names, or all of them if none is similar.
std::string Fits(const std::string& name, const std::vector<std::string>& names);
