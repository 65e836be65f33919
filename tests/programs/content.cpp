// content: checks all files that designers write for the home server. For each mistake it prints the file, the line, and what would
// be right.
//
//   content [FOLDER]      FOLDER is server/content of this repository, unless another one is named
//   content --columns     also writes assets/Services/TableColumns.json, after a developer has changed the record of a table
//
// The program returns 1 if it has found a mistake, and 0 if it has found only warnings or nothing.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>

#include "support/ContentCheck.h"
#include "support/TableColumns.h"

namespace {
int Look(const std::string& folder) {
  // The game prints messages of its own, which would hide the mistakes. So only `out` still leads to the standard output.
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

// Some mistakes crash the game. So the check runs in a child process, which names each file before it reads it. If the child
// crashes, this process prints the file at which that happened.
int main(int count, char** arguments) {
  TableColumns::areWritten = count > 1 && arguments[1] == std::string("--columns");
  const bool isFolderNamed = count > 1 && !TableColumns::areWritten;
  std::string folder = isFolderNamed ? arguments[1]
                                     : std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server/content";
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
