// UserSegment.h: what kind of player the live-ops server takes this one for.
#pragma once
#include "engine/core/Fields.h"

enum class eUserPaySegment : int { Ads, New, New_Payer, Light_Payer, Middle_Payer, Heavy_Payer, Super_Payer, Invalid };
NAMES(eUserPaySegment)
enum class eUserActivitySegment : int { Light_User, Middle_User, Heavy_User, Super_User, Invalid };
NAMES(eUserActivitySegment)

namespace UserSegment {
constexpr int PAYMENT = 1;  // type of the segments by payment
// The segment's name; empty while none is known.
std::string GetCurrentSegmentByType(int type);
void SetCurrentSegment(int type, const std::string& name);
// Does the player belong to it?
bool IsSegmentMatching(const std::string& name);
}  // namespace UserSegment
