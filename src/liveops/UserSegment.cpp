#include "liveops/UserSegment.h"

NAMES_OF(eUserPaySegment, Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid)
NAMES_OF(eUserActivitySegment, Light_User, Middle_User, Heavy_User, Super_User, Invalid)

static Map<int, std::string> current;

std::string UserSegment::GetCurrentSegmentByType(int type) { return current.Get(type); }
void UserSegment::SetCurrentSegment(int type, const std::string& name) { current.Set(type, name); }

bool UserSegment::IsSegmentMatching(const std::string& name) {
  for (const auto& [type, segment] : current)
    if (segment == name) return true;
  return false;
}
