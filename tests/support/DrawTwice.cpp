// DrawTwice.cpp: compares each redrawn frame with one that is drawn as a whole.
#include "support/DrawTwice.h"

#include <GLES3/gl3.h>

#include "engine/core/Text.h"
#include "engine/pictures/Texture.h"
#include "engine/render/Batch.h"
#include "engine/render/Camera.h"
#include "engine/screen/Device.h"
#include "support/Bed.h"

// Some drivers lose all textures while the computer sleeps. This does the same.
static void LosePictures() {
  constexpr GLuint MOST = 2000;
  constexpr GLint MIPS = 12;
  GLuint frame;
  glGenFramebuffers(1, &frame);
  glBindFramebuffer(GL_FRAMEBUFFER, frame);
  glClearColor(1, 0, 1, 1);
  for (GLuint name = 1; name < MOST; name++)
    for (GLint mip = 0; mip < MIPS && glIsTexture(name); mip++) {
      glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, mip);
      if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) break;
      glClear(GL_COLOR_BUFFER_BIT);
    }
  glDeleteFramebuffers(1, &frame);
}

void DrawTwice() {
  constexpr int EVERY = 7;     // Frames from one check to the next.
  constexpr int SLEEPS = 210;  // Frames from one loss of all textures to the next.
  constexpr int ROUNDING = 3;  // How much a color may differ, from 0 to 255.
  static int frames = 0;
  Camera::DrawAll();
  if (frames++ % EVERY != 0) return;
  std::vector<uint8_t> seen = Device::Frame()->Read();
  if (frames % SLEEPS == 1) LosePictures(), Device::SendAnew();
  else Batch::ForgetFrame();
  Camera::DrawAll();
  std::vector<uint8_t> whole = Device::Frame()->Read();
  size_t width = size_t(Device::Frame()->Width());
  for (size_t i = 0; i < whole.size(); i++)
    if (std::abs(seen[i] - whole[i]) > ROUNDING)
      throw BedError(Text::Format("frame {0} isn't drawn anew at {1}, {2}", frames, i / 4 % width, i / 4 / width));
}
