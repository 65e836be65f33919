// content: looks at everything that designers write, and names each slip with its file and line, and what would fit.
//
//   content [FOLDER]      FOLDER is the home server's; the one of this repository when it isn't named
//
// It ends with 1 when something is wrong; warnings alone don't count.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "support/ContentCheck.h"

namespace {
int Look(const std::string& folder) {
  // What the game tells of itself is no news here.
  std::FILE* out = ::fdopen(::dup(1), "w");
  if (!out || !std::freopen("/dev/null", "w", stdout) || !std::freopen("/dev/null", "w", stderr)) return 2;
  std::vector<ContentFault> faults;
  try {
    faults = CheckContent(folder);
  } catch (const std::exception& error) {
    std::fprintf(out, "content: %s\n", error.what());
    return 2;
  }
  for (const ContentFault& fault : faults) std::fprintf(out, "%s\n", fault.ToText().c_str());
  std::fflush(out);
  return std::ranges::any_of(faults, [](const ContentFault& fault) { return !fault.isWarning; });
}
}  // namespace

// A slip may break the game off. So it runs in a process of its own, and this one tells how far it came.
int main(int count, char** arguments) {
  std::string folder = count > 1 ? arguments[1] : std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content";
  int ends[2];
  if (::pipe(ends) != 0) return 2;
  pid_t looker = ::fork();
  if (looker < 0) return 2;
  if (looker == 0) {
    std::FILE* news = ::fdopen(ends[1], "w");
    onContentNews = [news](const std::string& line) {
      std::fprintf(news, "%s\n", line.c_str());
      std::fflush(news);
    };
    int result = Look(folder);
    onContentNews("@");
    std::exit(result);
  }
  ::close(ends[1]);
  std::string place, found;
  std::ifstream news("/dev/fd/" + std::to_string(ends[0]));
  for (std::string line; std::getline(news, line);) line[0] == '@' ? place = line.substr(1) : found += line + "\n";
  int status = 0;
  ::waitpid(looker, &status, 0);
  if (place.empty()) return WEXITSTATUS(status);
  std::printf("%s%s: the game broke off here, so nothing behind it was looked at\n", found.c_str(), place.c_str());
  return 2;
}
