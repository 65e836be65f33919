// Texture.h: pixels for drawing. Row 0 is the lowest one, colours are multiplied by alpha.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"

enum class eWrap : uint8_t { Clamp, Repeat, Mirror };

class Texture : public Resource {
 public:
  // These four may be called on a worker, which then does all the work: the frame that first draws the picture only sends it.
  // PNG or JPEG; none and a log line when the bytes are neither.
  static Res<Texture> FromImage(std::string_view bytes, const std::string& name = "");
  static Res<Texture> FromFile(const std::string& path);
  // Four bytes a pixel, not multiplied by alpha, highest row first, as pictures usually come.
  static Res<Texture> FromPixels(const uint8_t* rgba, int width, int height);
  // Blocks of 8 x 8 pixels with 16 bytes each, without a header.
  static Res<Texture> FromAstc(std::string_view blocks, int width, int height, const std::string& name = "");
  // A page of the atlas, which is read at its first use.
  static Res<Texture> FromPage(const std::string& file, int width, int height);
  // To be drawn into.
  static Res<Texture> Target(int width, int height);
  // One byte a pixel, empty; parts are filled in with SetPart.
  static Res<Texture> Distances(int width, int height);
  static Res<Texture> DistancePage(const std::string& file, int width, int height);
  ~Texture() override;

  int Width() const { return width; }
  int Height() const { return height; }
  Vec2 Size() const { return {float(width), float(height)}; }
  Vec2 TexelSize() const { return {1.0f / float(width), 1.0f / float(height)}; }
  eWrap Wrap() const { return wrap; }
  void SetWrap(eWrap wrap);
  void SetPart(Int2 place, Int2 size, const uint8_t* pixels);
  // Pixels as they are, lowest row first; empty when there is no driver.
  std::vector<uint8_t> Read() const;
  // Takes pictures from the driver that have not been drawn for so long, while they all need more than these bytes. Drawing
  // one brings it back.
  static void LetGoUnused(size_t most, double seconds);
  // All of them, also those that are on their way.
  static void LetGoAll();
  std::string ToPng() const;

  // For the batch: the driver's names. The first use sends the pixels to it.
  uint32_t Use() const;
  uint32_t UseAsTarget() const;

 private:
  enum class eFormat : uint8_t { Colors, Distances, Target };
  void Upload() const;
  void LetGo() const;
  size_t Bytes() const { return size_t(width) * size_t(height) * (format == eFormat::Distances ? 1 : 4) * 4 / 3; }
  void ApplyWrap() const;

  int width = 0, height = 0;
  eFormat format = eFormat::Colors;
  eWrap wrap = eWrap::Clamp;
  std::string file;
  std::vector<uint8_t> pixels;  // of pictures that have no file of their own, with their smaller sizes behind them
  mutable uint32_t glTexture = 0, glFrame = 0, glStencil = 0;
  mutable double usedAt = 0;
  mutable int session = 0;  // of the device that these names belong to
};
