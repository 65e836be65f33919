// ContentFault.h: a mistake in a file that designers write, and what the checks share that look for such mistakes.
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

// The most similar one of these names. Empty if none is similar.
std::string Nearest(const std::string& name, const std::vector<std::string>& names);
// For messages about a wrong name: the most similar one of these names, or all of them if none is similar.
std::string Fits(const std::string& name, const std::vector<std::string>& names);

// FaultFinder: the base of the checks. It adds what they find to one list, which therefore keeps it even if a check breaks off.
class FaultFinder {
 public:
  explicit FaultFinder(std::vector<ContentFault>& faults) : faults(faults) {}

 protected:
  void Add(const std::string& file, size_t line, const std::string& text, bool isWarning = false) {
    faults.push_back({file, line, text, isWarning});
  }
  void Take(std::vector<ContentFault> found);
  static void At(const std::string& file);  // Call this before the game reads the file.

  static std::string ServerFile(const std::string& name) { return "server/content/" + name; }
  static size_t LineOf(const std::string& text, size_t at);  // 0 for a place that wasn't found (npos).
  static std::vector<std::string> PackNames();               // Of all packs in the store.

  std::vector<ContentFault>& faults;
};
