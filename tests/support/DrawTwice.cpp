#include "support/DrawTwice.h"

#include "engine/core/Text.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/render/Device.h"
#include "engine/render/Texture.h"
#include "support/Bed.h"

void DrawTwice() {
  constexpr int EVERY = 7, ROUNDING = 3;  // of the driver
  static int frames = 0;
  Camera::DrawAll();
  if (frames++ % EVERY != 0) return;
  std::vector<uint8_t> seen = Device::Frame()->Read();
  Batch::ForgetFrame();
  Camera::DrawAll();
  std::vector<uint8_t> whole = Device::Frame()->Read();
  size_t width = size_t(Device::Frame()->Width());
  for (size_t i = 0; i < whole.size(); i++)
    if (std::abs(seen[i] - whole[i]) > ROUNDING)
      throw BedError(Text::Format("frame {0} isn't drawn anew at {1}, {2}", frames, i / 4 % width, i / 4 / width));
}
