// Words.h: what players may call themselves, and what others read of what they write.
#pragma once
#include "Part.h"

namespace home {

class Words : public Part {
 public:
  using Part::Part;
  static std::string Trimmed(const std::string& text);  // without what can't be seen at both ends
  std::string Masked(const std::string& text) const;    // blocked words are stars
  bool IsGoodName(const std::string& name) const;
};

}  // namespace home
