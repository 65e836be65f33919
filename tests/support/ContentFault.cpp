// ContentFault.cpp: writes faults as text, and finds the name that a designer may have meant.
#include "support/ContentFault.h"

#include <algorithm>
#include <iterator>

#include "engine/core/Text.h"
#include "sales/GameIAP.h"

// Writes a fault as one line, such as "a.csv:12: warning: text", and suggests names in place of
// wrong ones. Fits first asks Nearest for one similar name and falls back to a list if there is
// none. The FaultFinder methods further down collect faults and announce files.
std::string ContentFault::ToText() const {
  return file + (line > 0 ? ":" + std::to_string(line) : "") + ": " + (isWarning ? "warning: " : "") + text;
}

// ---- Names

std::string Nearest(const std::string& name, const std::vector<std::string>& names) {
  std::string nearest;
  // For a name of 5 letters this is 3, so at most 2 letters may change. It shrinks with each
  // better match, and of equally near names the first one stays.
  size_t least = name.size() / 2 + 1;
  for (const std::string& other : names) {
    std::vector<size_t> row(other.size() + 1);  // How many letters must change to get from one name to the other.
    for (size_t k = 0; k <= other.size(); k++) row[k] = k;
    for (size_t i = 1; i <= name.size(); i++) {
      // One row serves for the whole table of distances, so the value diagonally above must be
      // saved before it is overwritten.
      size_t corner = std::exchange(row[0], i);
      for (size_t k = 1; k <= other.size(); k++) {
        bool isSame = ::tolower(uint8_t(name[i - 1])) == ::tolower(uint8_t(other[k - 1]));
        size_t change = std::min({row[k] + 1, row[k - 1] + 1, corner + !isSame});
        corner = std::exchange(row[k], change);
      }
    }
    if (row.back() >= least) continue;
    least = row.back();
    nearest = other;
  }
  return nearest;
}

std::string Fits(const std::string& name, const std::vector<std::string>& names) {
  constexpr size_t MOST = 40;
  std::string nearest = Nearest(name, names);
  if (!nearest.empty()) return "perhaps \"" + nearest + "\"";
  if (names.size() <= MOST) return names.empty() ? "there are none" : "there are " + Text::Join(names, ", ");
  // The slash is kept: "UI/Shop" gives "UI/". Without a slash, npos + 1 is 0 and the folder is
  // empty.
  std::string folder = name.substr(0, name.rfind('/') + 1);  // There are many names. Only those in the same folder help.
  std::vector<std::string> beside;
  for (const std::string& other : names)
    if (!folder.empty() && other.starts_with(folder) && other.find('/', folder.size()) == other.npos) beside.push_back(other);
  return beside.empty() || beside.size() > MOST ? "none is like it" : "there are " + Text::Join(beside, ", ");
}

// ---- The base of the checks

void FaultFinder::Take(std::vector<ContentFault> found) { std::ranges::move(found, std::back_inserter(faults)); }

void FaultFinder::At(const std::string& file) {
  if (onContentNews) onContentNews("@" + file);
}

size_t FaultFinder::LineOf(const std::string& text, size_t at) {
  // Counts the line breaks before the place, so the first line is 1.
  return at == std::string::npos ? 0 : size_t(std::count(text.begin(), text.begin() + long(at), '\n')) + 1;
}

std::vector<std::string> FaultFinder::PackNames() {
  std::vector<std::string> names;
  for (const PackageRef& pack : GameIAP::ListAllPacks()) names.push_back(pack->PackageName);
  return names;
}
