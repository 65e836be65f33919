// DistanceTexture.h: a texture of distances, which say for each pixel how far it is from the edge of a shape, such as a
// letter. So edges are sharp at every size: see Vertex::edge. It has one byte a pixel, with the lowest row first.
#pragma once
#include "engine/pictures/Texture.h"

class DistanceTexture : public Texture {
 public:
  // Empty until SetPart fills it.
  DistanceTexture(int width, int height);
  // The file holds nothing but the pixels.
  DistanceTexture(const std::string& file, int width, int height);

  // Replaces some pixels. Textures from files can't be changed.
  void SetPart(Int2 place, Int2 size, const uint8_t* distances);
  size_t BytesInDriver() const override { return size_t(Width()) * size_t(Height()); }

 protected:
  uint32_t SendToDriver() const override;

 private:
  const std::string file;         // or else:
  std::vector<uint8_t> distances;
};
