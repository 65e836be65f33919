// Words.h: which names players and teams may have, and how others read what a player has written.
#pragma once
#include "Part.h"

namespace home {

class Words : public Part {
 public:
  using Part::Part;
  static std::string Trimmed(const std::string& text);  // without blanks and invisible letters at both ends
  std::string Masked(const std::string& text) const;    // with stars in place of blocked words
  // A player's text as others may read it: masked, and with a blank in place of each letter that isn't allowed. The game
  // lets nobody type such letters, but the text may come from another program.
  // `isAllowed` also gets what stands before the letter.
  std::string Readable(const std::string& text, bool (*isAllowed)(std::string_view before, char32_t letter)) const;
  bool IsGoodName(const std::string& name) const;
};

}  // namespace home
