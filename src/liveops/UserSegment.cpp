/*
 * Asks LiveOpsAPIsImpl for the name of the player's segment of one type and parses it into the
 * matching enum. A name that doesn't parse gives the fallback, so callers get a value either way.
 */
#include "liveops/UserSegment.h"

#include "liveops/LiveOpsAPIsImpl.h"

NAMES_OF(eUserPaySegment, Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid)
NAMES_OF(eUserActivitySegment, Light_User, Middle_User, Heavy_User, Super_User, Invalid)

eUserPaySegment UserSegment::Payment() {
  std::string name = LiveOpsAPIsImpl::I->GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT);
  return Parse<eUserPaySegment>(name, true).value_or(eUserPaySegment::Ads);
}

eUserActivitySegment UserSegment::Activity() {
  std::string name = LiveOpsAPIsImpl::I->GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY);
  return Parse<eUserActivitySegment>(name, true).value_or(eUserActivitySegment::Light_User);
}
