#include "framework/sound/Haptics.h"

#include "engine/core/DeviceInfo.h"

ENUM_NAMES(eHaptic)

void Haptics::Play(eHaptic haptic) {
  struct Pulse {
    float strength, seconds;
  };
  // In the order of eHaptic.
  static constexpr Pulse PULSES[] = {
      {0.2f, 0.02f},  // selection
      {0.5f, 0.08f},  // success
      {0.6f, 0.12f},  // warning
      {0.8f, 0.2f},   // failure
      {0.3f, 0.03f},  // light impact
      {0.5f, 0.04f},  // medium impact
      {0.9f, 0.06f},  // heavy impact
      {1, 0.02f},     // rigid impact
      {0.4f, 0.06f},  // soft impact
  };
  const bool isFelt = size_t(haptic) < std::size(PULSES);  // false for eHaptic::None
  if (!isFelt) return;
  const Pulse& pulse = PULSES[size_t(haptic)];
  DeviceInfo::Vibrate(pulse.strength, pulse.seconds);
}
