// HexColor.h: reads colours as designers write them.
#pragma once
#include <string>

#include "engine/core/Math.h"

namespace SharedHelper {
// "#FF8800", or the same without "#". A text that is no colour gives white.
Color GetColorByHex(const std::string& hexColor);
// The same colour with this alpha.
Color GetColorByHex(const std::string& hexColor, float a);
}  // namespace SharedHelper
