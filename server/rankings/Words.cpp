/*
 * Decides which names are acceptable and makes players' texts fit for others to read. Both paths
 * end in the same masking: Readable returns the masked text, while IsGoodName refuses a name that
 * masking would alter.
 */
#include "rankings/Words.h"

#include <algorithm>

#include "World.h"
#include "edited/Files.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

std::string Words::Masked(const std::string& text) const {
  // The list is read at the first call and then kept while the server runs, so later edits to the
  // file need a restart.
  static const PlayerText::BlockedWords blocked(ReadFile(world.options.assets + "/Texts/Blocked.txt"));
  return blocked.Mask(text);
}

std::string Words::Trimmed(const std::string& text) { return std::string(Text::Trim(text)); }

std::string Words::Readable(const std::string& text, bool (*isAllowed)(std::string_view before, char32_t letter)) const {
  std::string readable;
  // `isAllowed` sees the text with its replacements so far, not the original. Trimming then
  // removes blanks that replacements left at the ends.
  for (char32_t letter : Text::Characters(text))
    Text::Append(readable, isAllowed(readable, letter) && !Text::IsSpace(letter) && !Text::IsControl(letter) ? letter : U' ');
  return Masked(Trimmed(readable));
}

// Whether a letter carries so many accents, one above the other, that they would reach into the lines above.
static bool HasTowerOfAccents(const std::string& name) {
  int accents = 0;  // on the present letter
  for (char32_t letter : Text::Characters(name)) {
    accents = Text::IsMark(letter) ? accents + 1 : 0;
    if (accents > PlayerText::MOST_MARKS) return true;
  }
  return false;
}

// Doesn't trim by itself, so callers pass a trimmed name, as Profiles::Save does.
bool Words::IsGoodName(const std::string& name) const {
  size_t units = Text::Length(name);
  return !HasTowerOfAccents(name) && units >= PlayerText::SHORTEST_NAME && units <= PlayerText::LONGEST_NAME &&
         std::ranges::all_of(Text::Characters(name), &PlayerText::IsForNames) && Masked(name) == name;
}

}  // namespace home
