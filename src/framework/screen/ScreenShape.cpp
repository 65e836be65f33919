/*
 * Judges the screen by the current frame size, which is read anew at each call.
 */
#include "framework/screen/ScreenShape.h"

#include "engine/screen/Device.h"

namespace SharedHelper {

Vec2 GetGameResolution() {
  Int2 size = Device::FrameSize();
  return {float(size.x), float(size.y)};
}
bool isPortrait() { return ratioPortrait() > 1; }
float ratioLandscape() { return GetGameResolution().x / GetGameResolution().y; }
float ratioPortrait() { return GetGameResolution().y / GetGameResolution().x; }

// At least 1, however the device is held: 1080 x 1920 and 1920 x 1080 both give 1.78.
static float LongSideByShortSide() { return std::max(ratioPortrait(), ratioLandscape()); }
bool isIpad() { return LongSideByShortSide() <= 1.7f; }
// The limit is about 1.88, so a 16:9 screen isn't large.
bool isPhoneLarge() { return LongSideByShortSide() > 16.9f / 9; }
bool isPadLarge() { return LongSideByShortSide() > 15.1f / 9; }
bool isDeviceLarge() { return isIpad() ? isPadLarge() : isPhoneLarge(); }

}  // namespace SharedHelper
