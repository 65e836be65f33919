// Tuned.cpp: finds a number in the designers' files.
#include "support/Tuned.h"

#include <filesystem>

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "support/Bed.h"

// Moves one position through the file, part by part, so each part is searched only behind the one
// before it. For "combo.csv/Combo Pack 1/Coin" that is the first Coin after the pack's name.
std::optional<std::string> Tuned::Find(const std::string& what) {
  std::vector<std::string> words = Text::Split(what, '/');
  bool isTable = words[0].ends_with(".csv");
  if (words.size() < 2 || !(isTable || words[0].ends_with(".json"))) return std::nullopt;
  const bool isOfServer = words[0] == "events.json" || words[0] == "rewards.json";
  // The link leads to the running program on Linux, so the files are found from any working
  // directory.
  static const std::string HOME = std::filesystem::read_symlink("/proc/self/exe").parent_path();
  std::string folder = isTable ? "/server/content/tables/" : isOfServer ? "/server/content/" : "/assets/Configs/";
  std::string text = Files::Read(HOME + folder + words[0]).value_or("");
  // The text of a file that can't be read is empty, so the search below fails and throws.
  size_t at = isTable ? text.find('\n', text.find('\n') + 1) : 0;  // Skips the line of remarks.
  for (size_t i = 1; i < words.size(); i++) {
    at = text.find(words[i], at);
    if (at == text.npos) throw BedError(words[0] + " has no \"" + words[i] + "\" there");
    at += words[i].size();
  }
  at = text.find_first_of("0123456789", at);
  return text.substr(at, text.find_first_not_of("0123456789.", at) - at);
}

int Tuned::Number(const std::string& what) { return int(Text::ToInt(Find(what).value()).value()); }
