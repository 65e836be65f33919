// content: looks at everything that designers write, and names each slip with its file and line, and what would fit.
//
//   content [FOLDER]      FOLDER is the home server's; the one of this repository when it isn't named
//
// It ends with 1 when something is wrong; warnings alone don't count.
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "support/ContentCheck.h"

int main(int count, char** arguments) {
  std::string folder = count > 1 ? arguments[1] : std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content";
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
