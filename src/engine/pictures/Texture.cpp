/*
 * Gives pictures and drawing targets a name in the graphics driver when one is needed, and makes
 * it anew when it is gone. Texture::Use is the centre: unless the name belongs to the present
 * session, the subclass sends its pixels, then the wrap is set, the stamp renewed and the texture
 * entered in TextureMemory. LetGo undoes this. PictureTexture keeps its pixels in memory, so it
 * can be sent repeatedly; TargetTexture has them only in the driver, and adds a frame buffer with
 * a stencil.
 */
#include "engine/pictures/Texture.h"

#include <GLES3/gl3.h>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/pictures/Astc.h"
#include "engine/pictures/DriverTexture.h"
#include "engine/pictures/Halve.h"
#include "engine/pictures/TextureMemory.h"
#include "engine/screen/Device.h"
#include "engine/screen/DeviceSession.h"

// ---- In the driver

uint32_t Texture::Use() const {
  usedAt = Clock::RealTime();
  const bool isThere = driverName && session == DeviceSession();
  if (isThere && !IsTooCoarse()) return driverName;
  if (!Device::OpenHidden()) return 0;
  // Must come before `session` is set, since LetGo compares the old one to decide whether to
  // delete the old name. It also takes the texture off the list, so that Add below doesn't enter
  // it twice.
  LetGo();
  session = DeviceSession();
  driverName = SendToDriver();
  ApplyWrap();
  RenewStamp();
  TextureMemory::Add(this);
  return driverName;
}

void Texture::LetGo() const {
  if (!driverName) return;
  // Only the pointer is compared there, so this also works from ~Texture, when the subclass is
  // already gone.
  TextureMemory::Remove(this);
  const bool isDriverTheSame = session == DeviceSession();  // Another one never knew this name.
  if (isDriverTheSame) DriverTexture::Delete(driverName);
  driverName = 0;
}

void Texture::RenewStamp() const {
  // One count for all textures, whose first stamp is 1, so 0 is left for having no driver.
  static uint64_t last = 0;
  stamp = ++last;
}

void Texture::SetWrap(eWrap to) {
  wrap = to;
  if (!driverName || session != DeviceSession()) return;
  ApplyWrap();
  RenewStamp();
}

void Texture::ApplyWrap() const {
  GLint mode = GL_CLAMP_TO_EDGE;
  if (wrap == eWrap::Repeat) mode = GL_REPEAT;
  if (wrap == eWrap::Mirror) mode = GL_MIRRORED_REPEAT;
  DriverTexture::Use(driverName);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, mode);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, mode);
}

std::string Texture::ToPng() const {
  const std::vector<uint8_t> pixels = Read();
  return pixels.empty() ? "" : ConvertFromDriver(pixels, width, height).EncodePng();
}

// ---- Pictures in memory

namespace {
class PictureTexture : public Texture {
 public:
  PictureTexture(const uint8_t* rgba, int width, int height)
      : Texture(width, height), sizes{width, height, 0, MipCount(width, height)}, pixels(sizes.Bytes()) {
    uint8_t* to = pixels.data();
    ConvertForDriver(rgba, width, height, to);
    for (int size = 1; size < sizes.end; size++) {
      // Reads the size before, so `to` may move on only afterwards. Size 1 of an 8 x 4 picture is
      // made from the first 8 * 4 * 4 = 128 bytes and put right behind them.
      const std::vector<uint8_t> half = Halve(to, sizes.Width(size - 1), sizes.Height(size - 1));
      to += sizes.Bytes(size - 1);
      std::ranges::copy(half, to);
    }
  }

  std::vector<uint8_t> Read() const override { return {pixels.begin(), pixels.begin() + ptrdiff_t(sizes.Bytes(0))}; }
  size_t BytesInDriver() const override { return pixels.size(); }

 protected:
  uint32_t SendToDriver() const override {
    const uint32_t texture = DriverTexture::NewPicture(sizes);
    const uint8_t* from = pixels.data();
    for (int size = 0; size < sizes.end; size++) {
      DriverTexture::SetRows(size, 0, sizes.Width(size), sizes.Height(size), from);
      from += sizes.Bytes(size);
    }
    return texture;
  }

 private:
  // Stays declared before `pixels`, which takes its length from it when the members are
  // initialized.
  const MipSizes sizes;
  std::vector<uint8_t> pixels;  // of all sizes, the whole picture first
};
}  // namespace

Res<Texture> Texture::FromPixels(const uint8_t* rgba, int width, int height) {
  return Res<Texture>(std::make_shared<PictureTexture>(rgba, width, height));
}

Res<Texture> Texture::FromFile(const std::string& path) { return FromImage(Files::Read(path).value_or(""), path); }

Res<Texture> Texture::FromImage(std::string_view bytes, const std::string& name) {
  try {
    const Picture picture = Picture::Decode(bytes);
    Res<Texture> texture = FromPixels(picture.rgba.data(), picture.width, picture.height);
    texture->name = name;
    return texture;
  } catch (const std::runtime_error& error) {
    Log::Warning("the picture \"" + name + "\" can't be read: " + error.what());
    return nullptr;
  }
}

Res<Texture> Texture::FromAstc(std::string_view blocks, int width, int height, const std::string& name) {
  // The driver gets plain pixels, not blocks: 8 x 8 of them come as 16 bytes and take 256 once
  // decoded.
  const std::optional<Picture> picture = Astc::Decode(blocks, width, height);
  if (!picture) {
    Log::Warning("Not an ASTC picture of " + std::to_string(width) + " x " + std::to_string(height) + ": " + name);
    return nullptr;
  }
  Res<Texture> texture = FromPixels(picture->rgba.data(), width, height);
  texture->name = name;
  return texture;
}

// ---- Targets

namespace {
class TargetTexture : public Texture {
 public:
  TargetTexture(int width, int height) : Texture(width, height) {}
  ~TargetTexture() override { DeleteFrame(); }

  uint32_t UseAsTarget() const override {
    const GLuint texture = Use();
    if (!texture) return 0;
    const bool isFrameThere = frame && frameSession == DeviceSession();
    if (!isFrameThere) MakeFrame(texture);
    return frame;
  }

  std::vector<uint8_t> Read() const override {
    if (!UseAsTarget()) return {};
    std::vector<uint8_t> read(size_t(Width()) * size_t(Height()) * 4);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    // Rows must lie without gaps, as `read` has no room for any. With an alignment of 8, a row of
    // 3 pixels would take 16 bytes instead of 12.
    glPixelStorei(GL_PACK_ALIGNMENT, 1);
    glReadPixels(0, 0, Width(), Height(), GL_RGBA, GL_UNSIGNED_BYTE, read.data());
    return read;
  }

  size_t BytesInDriver() const override { return size_t(Width()) * size_t(Height()) * 8; }  // half of them for the stencil
  // Targets still count towards the sum in LetGoUnused, so pictures have to make room for them.
  // The frame buffer also relies on this: it stays attached to the texture name it was made with,
  // and is remade only for a new session.
  bool CanBeLetGo() const override { return false; }

 protected:
  uint32_t SendToDriver() const override { return DriverTexture::NewTarget(Width(), Height()); }

 private:
  void MakeFrame(GLuint texture) const {
    frameSession = DeviceSession();
    glGenRenderbuffers(1, &stencil);
    glBindRenderbuffer(GL_RENDERBUFFER, stencil);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, Width(), Height());
    glGenFramebuffers(1, &frame);
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, stencil);
  }
  void DeleteFrame() const {
    // In another session the same numbers may name other things, so names from a former one are
    // just dropped.
    if (!frame || frameSession != DeviceSession()) return;
    glDeleteFramebuffers(1, &frame);
    glDeleteRenderbuffers(1, &stencil);
  }

  // The driver's names. Like that of the texture they are made when they are first used.
  mutable GLuint frame = 0, stencil = 0;
  mutable int frameSession = 0;  // the graphics context to which they belong
};
}  // namespace

Res<Texture> Texture::Target(int width, int height) { return Res<Texture>(std::make_shared<TargetTexture>(width, height)); }
