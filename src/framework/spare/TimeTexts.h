// TimeTexts.h: writes spans of time as texts.
#pragma once
#include <string>

namespace Utility {
// Hours, minutes and seconds: "01:02:03". A part of a second counts as a whole one.
std::string TimeFormat(float time);
// The two largest units, "1d 5h", or if it needn't be short the three largest ones: "1d 5h 20m".
std::string SecondsToTimeAgo(double seconds, bool isShort);
}  // namespace Utility
