/*
 * Keeps pictures as pixels in main memory and copies them to the graphics driver when they are
 * first needed. The making functions only fill `pixels` or note a file; Use does the upload, and
 * does it again once the graphics context has changed or IsTooCoarse asks for it. Uploaded
 * textures stand in one shared list, from which LetGo removes them. A step in the Destroy phase
 * looks through that list now and then and drops what has not been used lately. Targets have no
 * copy in main memory, so that step leaves them alone.
 */
#include "engine/render/Texture.h"

#include <GLES3/gl3.h>
#include <malloc.h>

#include <cstring>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/data/Files.h"
#include "engine/render/Device.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/Halve.h"
#include "engine/render/MipSizes.h"
#include "engine/render/PageMemory.h"
#include "engine/render/Picture.h"

namespace {
// All textures that the driver has.
std::vector<const Texture*>& TexturesInDriver() {
  static auto* textures = new std::vector<const Texture*>();  // never deleted: textures may end after everything else
  return *textures;
}

bool isMemoryToReturn = false;  // A texture was taken from the driver since the last look.

// Works only on every 120th frame. The limit is 192 << 20 = 201,326,592 bytes, and below it even
// textures unused for long stay.
void FreeMemory() {
  constexpr int FRAMES_BETWEEN = 120;
  constexpr size_t MOST_BYTES = size_t(192) << 20;
  constexpr double UNUSED_SECONDS = 20;
  if (Engine::FrameCount() % FRAMES_BETWEEN != 0) return;
  Texture::LetGoUnused(MOST_BYTES, UNUSED_SECONDS);
  if (!isMemoryToReturn) return;
  isMemoryToReturn = false;
  Worker::Run([] { malloc_trim(0); });  // else the heap keeps it for later
}
Engine::Step freeMemory(ePhase::Destroy, &FreeMemory);

GLint ModeOf(eWrap wrap) {
  switch (wrap) {
    case eWrap::Clamp: return GL_CLAMP_TO_EDGE;
    case eWrap::Repeat: return GL_REPEAT;
    case eWrap::Mirror: return GL_MIRRORED_REPEAT;
  }
  return GL_CLAMP_TO_EDGE;
}

// The program reads distances as white with the distance for alpha.
void ShowAsAlpha() {
  // Swizzles are kept in the texture object that is bound, so setting them once for each upload is
  // enough.
  for (GLenum color : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B})
    glTexParameteri(GL_TEXTURE_2D, color, GL_ONE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_SWIZZLE_A, GL_RED);
}
}  // namespace

// ---- Making them

Res<Texture> Texture::FromImage(std::string_view bytes, const std::string& name) {
  Picture picture;
  if (!picture.Decode(bytes)) {
    Log::Warning("Not a picture: " + name);
    return nullptr;
  }
  Res<Texture> texture = FromPixels(picture.rgba.data(), picture.width, picture.height);
  texture->name = name;
  return texture;
}

Res<Texture> Texture::FromFile(const std::string& path) { return FromImage(Files::Read(path).value_or(""), path); }

// Puts all sizes into one buffer, the largest first. For 4 x 2 pixels the second size begins at
// byte 4 * 2 * 4 = 32. SendToDriver walks through the buffer in the same order.
Res<Texture> Texture::FromPixels(const uint8_t* rgba, int width, int height) {
  auto texture = std::make_shared<Texture>(width, height, eFormat::Colors);
  const MipSizes sizes{width, height, 0, MipCount(width, height)};
  texture->pixels.resize(sizes.Bytes());
  uint8_t* to = texture->pixels.data();
  ConvertForDriver(rgba, width, height, to);
  for (int size = 1; size < sizes.end; size++) {
    const std::vector<uint8_t> half = Halve(to, sizes.Width(size - 1), sizes.Height(size - 1));
    // Moves on only after Halve has read the larger size, which still began at `to`.
    to += sizes.Bytes(size - 1);
    std::ranges::copy(half, to);
  }
  return texture;
}

// The blocks are unpacked here, so the texture takes four bytes a pixel in the driver like any
// other picture.
Res<Texture> Texture::FromAstc(std::string_view blocks, int width, int height, const std::string& name) {
  Picture picture;
  if (!picture.DecodeAstc(blocks, width, height)) {
    Log::Warning("Not an ASTC picture of " + std::to_string(width) + " x " + std::to_string(height) + ": " + name);
    return nullptr;
  }
  Res<Texture> texture = FromPixels(picture.rgba.data(), width, height);
  texture->name = name;
  return texture;
}

Res<Texture> Texture::Target(int width, int height) { return std::make_shared<Texture>(width, height, eFormat::Target); }

Res<Texture> Texture::Distances(int width, int height) {
  auto texture = std::make_shared<Texture>(width, height, eFormat::Distances);
  texture->pixels.resize(size_t(width) * size_t(height));
  return texture;
}

// Nothing is read yet: `pixels` stays empty, and SendDistances maps the file at each upload.
Res<Texture> Texture::DistancesFromFile(const std::string& file, int width, int height) {
  auto texture = std::make_shared<Texture>(width, height, eFormat::Distances);
  texture->name = file;
  texture->file = file;
  return texture;
}

// ---- In the driver

uint32_t Texture::Use() const {
  usedAt = Clock::RealTime();
  const bool isThere = glTexture && session == DeviceSession();
  if (isThere && !IsTooCoarse()) return glTexture;
  if (!Device::OpenHidden()) return 0;
  // Must come before `session` is set: LetGo compares the old session to know whether the old
  // names may be deleted. Otherwise it would delete names in the new context that may belong to
  // other textures.
  LetGo();
  session = DeviceSession();
  glTexture = SendToDriver();
  glBindTexture(GL_TEXTURE_2D, glTexture);
  ApplyWrap();
  RenewStamp();
  TexturesInDriver().push_back(this);
  return glTexture;
}

uint32_t Texture::SendToDriver() const {
  GLuint name = 0;
  glGenTextures(1, &name);
  glBindTexture(GL_TEXTURE_2D, name);
  // Rows lie close together. With the usual alignment of 4, a row of 5 one-byte pixels would be
  // read as 8 bytes.
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  // Only Colors are stored with smaller sizes to choose from.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, format == eFormat::Colors ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
  if (format == eFormat::Distances) {
    SendDistances();
  } else if (format == eFormat::Target) {
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
  } else {
    const MipSizes sizes{width, height, 0, MipCount(width, height)};
    glTexStorage2D(GL_TEXTURE_2D, sizes.end, GL_RGBA8, width, height);
    const uint8_t* from = pixels.data();
    for (int size = 0; size < sizes.end; size++) {
      glTexSubImage2D(GL_TEXTURE_2D, size, 0, 0, sizes.Width(size), sizes.Height(size), GL_RGBA, GL_UNSIGNED_BYTE, from);
      from += sizes.Bytes(size);
    }
  }
  return name;
}

void Texture::SendDistances() const {
  const MappedFile mapped(file);
  const bool isFileWhole = mapped.Size() >= size_t(width) * size_t(height);
  // SendToDriver still returns its name after this, so Use doesn't try again, and log the error
  // again, with each drawing.
  if (!file.empty() && !isFileWhole) return Log::Error("A picture page is missing or cut off: " + file);
  glTexStorage2D(GL_TEXTURE_2D, 1, GL_R8, width, height);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, height, GL_RED, GL_UNSIGNED_BYTE, file.empty() ? pixels.data() : mapped.Data());
  ShowAsAlpha();
}

uint32_t Texture::UseAsTarget() const {
  // Use comes first because it may drop everything from an earlier context, `glFrame` included. A
  // frame buffer found after it belongs to the present one.
  if (!Use()) return 0;
  if (glFrame) return glFrame;
  glGenRenderbuffers(1, &glStencil);
  glBindRenderbuffer(GL_RENDERBUFFER, glStencil);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH24_STENCIL8, width, height);
  glGenFramebuffers(1, &glFrame);
  glBindFramebuffer(GL_FRAMEBUFFER, glFrame);
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, glTexture, 0);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_STENCIL_ATTACHMENT, GL_RENDERBUFFER, glStencil);
  return glFrame;
}

// The list holds plain pointers, so a texture must leave it before it ends.
Texture::~Texture() { LetGo(); }

void Texture::LetGo() const {
  if (!glTexture) return;
  isMemoryToReturn = true;
  std::erase(TexturesInDriver(), this);
  const bool isDriverTheSame = session == DeviceSession();  // Another one never knew these names.
  if (isDriverTheSame) {
    glDeleteTextures(1, &glTexture);
    if (glFrame) glDeleteFramebuffers(1, &glFrame);
    if (glStencil) glDeleteRenderbuffers(1, &glStencil);
  }
  glTexture = glFrame = glStencil = 0;
}

size_t Texture::BytesInDriver() const {
  const size_t whole = size_t(width) * size_t(height) * BytesPerPixel();
  // Each smaller size has a quarter of the pixels: 1 + 1/4 + 1/16 + … comes to 4/3. Colors of 1024
  // x 1024 count as 5,592,405 bytes. Formats with a single size are reckoned the same way, hence
  // too high.
  return whole * 4 / 3;  // with the smaller sizes
}

void Texture::LetGoUnused(size_t mostBytes, double unusedSeconds) {
  size_t sum = 0;
  for (const Texture* texture : TexturesInDriver()) sum += texture->BytesInDriver();
  // Goes through a copy, because LetGo erases from the list itself. The order is that of the
  // uploads, not of the last use.
  for (const Texture* texture : std::vector(TexturesInDriver())) {
    if (sum <= mostBytes) return;
    const bool isOnlyInDriver = texture->format == eFormat::Target;  // What was drawn into a target would be lost.
    const bool isInUse = Clock::RealTime() - texture->usedAt < unusedSeconds;
    if (isOnlyInDriver || isInUse) continue;
    sum -= texture->BytesInDriver();
    texture->LetGo();
  }
}

// At a limit of -1 seconds even a texture used just now, 0 seconds ago, is not in use. Targets
// stay all the same.
void Texture::LetGoAll() { LetGoUnused(0, -1); }

// Asking counts as a use and may upload the texture, which renews the stamp before it is returned.
uint64_t Texture::Stamp() const { return Use() ? stamp : 0; }

void Texture::RenewStamp() const {
  // One counter for all textures. It starts at 1, which leaves 0 to mean that there is no driver.
  static uint64_t last = 0;
  stamp = ++last;
}

// ---- Changes

void Texture::SetWrap(eWrap to) {
  if (wrap == to) return;
  wrap = to;
  // Use applies the new mode with the next upload.
  if (!glTexture || session != DeviceSession()) return;
  glBindTexture(GL_TEXTURE_2D, glTexture);
  ApplyWrap();
  RenewStamp();
}

void Texture::ApplyWrap() const {
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, ModeOf(wrap));
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, ModeOf(wrap));
}

void Texture::SetPart(Int2 place, Int2 size, const uint8_t* part) {
  if (!pixels.empty()) {
    const size_t rowBytes = size_t(size.x) * BytesPerPixel();
    for (int y = 0; y < size.y; y++) {
      // In a texture 100 wide, row 1 of a part at (10, 2) begins at pixel (2 + 1) * 100 + 10 =
      // 310, which is byte 1240 for Colors.
      const size_t firstPixel = size_t(place.y + y) * size_t(width) + size_t(place.x);
      std::memcpy(&pixels[firstPixel * BytesPerPixel()], part + size_t(y) * rowBytes, rowBytes);
    }
  }
  if (!glTexture || session != DeviceSession()) return;
  glBindTexture(GL_TEXTURE_2D, glTexture);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  const GLenum colors = format == eFormat::Distances ? GL_RED : GL_RGBA;
  glTexSubImage2D(GL_TEXTURE_2D, 0, place.x, place.y, size.x, size.y, colors, GL_UNSIGNED_BYTE, part);
  RenewStamp();
}

// ---- Reading

std::vector<uint8_t> Texture::Read() const {
  const size_t bytes = size_t(width) * size_t(height) * 4;
  if (format == eFormat::Distances) return {};
  // The largest size lies at the front, so the first `bytes` are the whole picture without its
  // smaller sizes.
  if (format == eFormat::Colors) return {pixels.begin(), pixels.begin() + ptrdiff_t(bytes)};
  const GLuint frameName = UseAsTarget();
  if (!frameName) return {};
  std::vector<uint8_t> read(bytes);
  // UseAsTarget binds the frame buffer only when it makes it, so it has to be bound here. It stays
  // bound afterwards.
  glBindFramebuffer(GL_FRAMEBUFFER, frameName);
  glPixelStorei(GL_PACK_ALIGNMENT, 1);
  glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, read.data());
  return read;
}

std::string Texture::ToPng() const {
  const std::vector<uint8_t> read = Read();
  return read.empty() ? "" : Picture::FromDriver(read, width, height).EncodePng();
}
