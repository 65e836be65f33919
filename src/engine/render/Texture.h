// Texture.h: a picture as the graphics driver has it. Its lowest row comes first, and its colors are multiplied by alpha.
//
// A texture is sent to the driver when it is first drawn. The driver may lose it later, or has to give it up when memory is
// short: then it is sent again with the next drawing. Only the main thread may draw and end textures.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

// What a texture shows beyond its edges.
enum class eWrap : uint8_t { Clamp, Repeat, Mirror };

class Texture : public Resource {
 public:
  enum class eFormat : uint8_t { Colors, Distances, Target };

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
  // Letters, drawn as distances from their edges: one byte a pixel (GlyphMaker.h). Empty until SetPart fills it, or from a
  // file.
  static Res<Texture> Distances(int width, int height);
  static Res<Texture> DistancesFromFile(const std::string& file, int width, int height);

  ~Texture() override;

  int Width() const { return width; }
  int Height() const { return height; }
  Vec2 Size() const { return {float(width), float(height)}; }
  Vec2 TexelSize() const { return {1.0f / float(width), 1.0f / float(height)}; }
  eWrap Wrap() const { return wrap; }
  void SetWrap(eWrap wrap);
  // Replaces some pixels. `part` has as many bytes a pixel as the texture.
  void SetPart(Int2 place, Int2 size, const uint8_t* part);

  // The pixels as the texture has them, four bytes each. Empty for distances, and without a driver.
  virtual std::vector<uint8_t> Read() const;
  // The same as a picture file; empty likewise.
  std::string ToPng() const;

  // Textures that were not drawn for some seconds are taken from the driver, until the rest needs no more than `mostBytes`.
  static void LetGoUnused(size_t mostBytes, double unusedSeconds);
  static void LetGoAll();

  // ---- For the files of the renderer

  // The driver's name of the texture, which gets the pixels now if it doesn't have them. 0 without a driver.
  uint32_t Use() const;
  // The driver's name of the frame buffer that draws into this texture. 0 without a driver.
  uint32_t UseAsTarget() const;
  bool IsInDriver() const { return glTexture != 0; }
  // Changes whenever the picture does, and no two textures ever have the same stamp. 0 without a driver.
  uint64_t Stamp() const;
  // Something is drawn into the texture.
  void RenewStamp() const;
  // A texture without pixels, which the functions above fill.
  Texture(int width, int height, eFormat format) : width(width), height(height), format(format) {}

 protected:
  // Makes a texture in the driver, with all pixels, and gives its name.
  virtual uint32_t SendToDriver() const;
  virtual size_t BytesInDriver() const;
  // The driver has fewer pixels than the screen can show by now.
  virtual bool IsTooCoarse() const { return false; }

 private:
  void LetGo() const;
  void ApplyWrap() const;
  size_t BytesPerPixel() const { return format == eFormat::Distances ? 1 : 4; }
  void SendDistances() const;

  const int width, height;
  const eFormat format;
  eWrap wrap = eWrap::Clamp;
  std::string file;             // of distances that have one
  std::vector<uint8_t> pixels;  // of all others but targets. Behind the picture follow its smaller sizes: see MipSizes

  // What the driver has of it. Drawing a texture doesn't change its picture, so these may change in a constant one.
  mutable uint32_t glTexture = 0, glFrame = 0, glStencil = 0;  // the driver's names. The last two belong to targets.
  mutable int session = 0;                                     // the graphics context that these names belong to
  mutable double usedAt = 0;                                   // by Clock::RealTime
  mutable uint64_t stamp = 0;
};
