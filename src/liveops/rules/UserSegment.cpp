// UserSegment.cpp: reads the names of the player's segments.
#include "liveops/rules/UserSegment.h"

#include "framework/core/HandIn.h"
#include "level/difficulty/DifficultyController.h"
#include "liveops/rules/LiveOpsAPIsImpl.h"

// Looks up the player's segment of one type by name and turns it into an enum value, with a
// fallback for names that don't parse. `payers` gives DifficultyController the payment question as
// a function.
static const HandIn payers = [] { DifficultyController::askPaySegment = &UserSegment::Payment; };

eUserPaySegment UserSegment::Payment() {
  std::string name = LiveOpsAPIsImpl::I->GetCurrentSegmentByType(USER_SEGMENT_TYPE::PAYMENT);
  return Parse<eUserPaySegment>(name, true).value_or(eUserPaySegment::Ads);
}

eUserActivitySegment UserSegment::Activity() {
  std::string name = LiveOpsAPIsImpl::I->GetCurrentSegmentByType(USER_SEGMENT_TYPE::ACTIVITY);
  return Parse<eUserActivitySegment>(name, true).value_or(eUserActivitySegment::Light_User);
}
