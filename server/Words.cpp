/*
 * Trims and masks what players write, and judges names with the same mask: a name that masking
 * would change is refused.
 */
#include "Words.h"

#include <algorithm>

#include "Files.h"
#include "World.h"
#include "engine/core/Text.h"
#include "framework/util/PlayerText.h"

namespace home {

std::string Words::Masked(const std::string& text) const {
  // The list is read once, at the first call, so later edits to it need a restart.
  static const PlayerText::BlockedWords blocked(ReadFile(world.options.assets + "/Texts/Blocked.txt"));
  return blocked.Mask(text);
}

std::string Words::Trimmed(const std::string& text) { return std::string(Text::Trim(text)); }

bool Words::IsGoodName(const std::string& name) const {
  size_t units = Text::Length(name);
  return units >= PlayerText::SHORTEST_NAME && units <= PlayerText::LONGEST_NAME &&
         std::ranges::all_of(Text::Characters(name), &PlayerText::IsForNames) && Masked(name) == name;
}

}  // namespace home
