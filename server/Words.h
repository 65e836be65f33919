// Words.h: what players may call themselves, and what others read of what they write.
#pragma once
#include <set>

#include "Part.h"

namespace home {

class Words : public Part {
 public:
  using Part::Part;
  std::string Masked(const std::string& text) const;  // blocked words are stars
  bool IsGoodName(const std::string& name) const;
  static std::wstring Lower(const std::string& text);  // to compare

 private:
  const std::set<std::wstring>& Blocked() const;
};

}  // namespace home
