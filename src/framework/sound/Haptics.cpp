#include "framework/sound/Haptics.h"

#include "engine/core/DeviceInfo.h"

ENUM_NAMES(eHaptic)

void Haptics::Play(eHaptic haptic) {
  struct Pulse {
    float strength, seconds;
  };
  static constexpr Pulse PULSES[] = {
      {0.2f, 0.02f}, {0.5f, 0.08f}, {0.6f, 0.12f}, {0.8f, 0.2f},  // selection, success, warning, failure
      {0.3f, 0.03f}, {0.5f, 0.04f}, {0.9f, 0.06f}, {1, 0.02f},   {0.4f, 0.06f},  // light, medium, heavy, rigid, soft
  };
  if (size_t(haptic) < std::size(PULSES)) DeviceInfo::Vibrate(PULSES[size_t(haptic)].strength, PULSES[size_t(haptic)].seconds);
}
