// ContentCheck.h: one look at everything that designers write. The home server and the game read it all, as for a player, and tell
// here what they pass over in silence.
//
//   for (const ContentFault& fault : CheckContent("server/content")) std::puts(fault.ToText().c_str());
#pragma once
#include <functional>
#include <string>
#include <vector>

struct ContentFault {
  std::string file;  // as in the repository
  size_t line = 0;   // 0: the whole file
  std::string text;
  bool isWarning = false;  // it works, and is hardly meant so

  std::string ToText() const;
};

// Hears each fault as it is found, and "@" with the file that is looked at next: one may break the game off.
inline std::function<void(const std::string& news)> onContentNews;

// What breaks the game comes first, then what is only unusual; each sorted by place. The folder is that of the server; what the game brings along is read from its own. Starts the game.
std::vector<ContentFault> CheckContent(const std::string& serverContent);
// What may have been meant: the name that is most like this one, or all.
std::string Fits(const std::string& name, const std::vector<std::string>& names);
