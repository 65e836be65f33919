// Words.h: what players may call themselves, and what others read of what they write.
#pragma once
#include "Part.h"

namespace home {

class Words : public Part {
 public:
  using Part::Part;
  static std::string Trimmed(const std::string& text);  // without what can't be seen at both ends
  std::string Masked(const std::string& text) const;    // blocked words are stars
  // What he has written, as others read it. Blanks stand for what his game lets nobody type.
  std::string Readable(const std::string& text, bool (*isAllowed)(char32_t)) const;
  bool IsGoodName(const std::string& name) const;
};

}  // namespace home
