// Texture.h: a picture as the graphics driver has it. Its lowest row comes first, and its colors are multiplied by alpha.
//
// A texture is sent to the driver when it is first drawn. The driver may lose it later, or has to give it up when memory is
// short: then it is sent again with the next drawing. Only the main thread may draw and end textures.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/types/Fields.h"

// What a texture shows beyond its edges.
enum class eWrap : uint8_t { Clamp, Repeat, Mirror };

class Texture : public Resource {
 public:
  // These four may be called on a worker, so that no frame waits until the picture is decoded.
  // A PNG or JPEG. If the bytes are neither, there is no texture, but a line in the log.
  static Res<Texture> FromImage(std::string_view bytes, const std::string& name = "");
  static Res<Texture> FromFile(const std::string& path);
  // Four bytes a pixel, as picture files have them: highest row first, and not multiplied by alpha.
  static Res<Texture> FromPixels(const uint8_t* rgba, int width, int height);
  // ASTC blocks without a header: 16 bytes for 8 x 8 pixels.
  static Res<Texture> FromAstc(std::string_view blocks, int width, int height, const std::string& name = "");
  // A texture that things are drawn into: see Batch::Begin.
  static Res<Texture> Target(int width, int height);

  ~Texture() override { LetGo(); }

  int Width() const { return width; }
  int Height() const { return height; }
  Vec2 Size() const { return {float(width), float(height)}; }
  Vec2 TexelSize() const { return {1.0f / float(width), 1.0f / float(height)}; }
  eWrap Wrap() const { return wrap; }
  void SetWrap(eWrap wrap);

  // The pixels as the texture has them, four bytes each. Empty if they can't be read.
  virtual std::vector<uint8_t> Read() const { return {}; }
  // The same as a picture file; empty likewise.
  std::string ToPng() const;

  // ---- For the files of the renderer

  // The driver's name of the texture, which gets the pixels now if it doesn't have them. 0 without a driver.
  uint32_t Use() const;
  // The driver's name of the frame buffer that draws into this texture. 0 without a driver, and for textures that are no
  // targets.
  virtual uint32_t UseAsTarget() const { return 0; }
  bool IsInDriver() const { return driverName != 0; }
  // Takes it from the driver, until it is used again.
  void LetGo() const;
  // Changes whenever the picture does, and no two textures ever have the same stamp. 0 without a driver.
  uint64_t Stamp() const { return Use() ? stamp : 0; }
  // Something is drawn into the texture.
  void RenewStamp() const;

  // ---- For TextureMemory

  double UsedAt() const { return usedAt; }  // by Clock::RealTime
  virtual size_t BytesInDriver() const = 0;
  // False if only the driver has the picture, so that it would be lost.
  virtual bool CanBeLetGo() const { return true; }

 protected:
  Texture(int width, int height) : width(width), height(height) {}
  // Makes a texture in the driver, with all pixels, and gives its name.
  virtual uint32_t SendToDriver() const = 0;
  // The driver has fewer pixels than the screen can show by now.
  virtual bool IsTooCoarse() const { return false; }

 private:
  void ApplyWrap() const;

  const int width, height;
  eWrap wrap = eWrap::Clamp;

  // What the driver has of it. Drawing a texture doesn't change its picture, so these may change in a constant one.
  mutable uint32_t driverName = 0;
  mutable int session = 0;  // the graphics context to which that name belongs
  mutable double usedAt = 0;
  mutable uint64_t stamp = 0;
};
